/*
 * Checks particle effects and trails by counting live particles and looking at the drawn pixels.
 * AddEffect() turns a list of JSON fields into a running effect, and Draw() with a duration moves
 * it forward. The expected values follow from the elapsed time, so the lengths of the frames are
 * part of the tests.
 */
#include "engine/stage/Particles.h"

#include "engine/stage/Trail.h"
#include "tests/engine/stage/WorldFixture.h"

namespace engine {
namespace {

class ParticlesTest : public WorldFixture {
protected:
    // Takes the fields without the braces around them. The file name is the same for all effects,
    // so a later call overwrites the file and loads it after Restart().
    Particles& AddEffect(std::string_view fields, Node* parent = nullptr) {
        Write("effect.json", R"({"Particles": {)" + std::string(fields) + "}}");
        Restart();
        return *Instantiate(*resources->Load<Template>("effect"), parent).Get<Particles>();
    }

    // Adds up the red channel alone, in units of full red: a white or red pixel counts as 1, a
    // green or blue one as 0.
    int Brightness() const {
        int sum = 0;
        for (const Color32& c : picture.data) sum += c.r;
        return sum / 255;
    }
};

TEST_F(ParticlesTest, BurstsShowTheirColoursInTheWorldAndInCanvases) {
    Particles& inWorld = AddEffect(
        R"("bursts": [[0, 5]], "speed": 0, "size": 40, "startColor": "#FF0000", "colorOverLife": ["#FFFFFF", "#000000"])");
    inWorld.Owner().SetLocalPosition({-100, 0});
    Particles& inCanvas = AddEffect(
        R"("bursts": [[0, 5]], "speed": 0, "size": 40, "startColor": "#00FF00", "seed": 1)", &canvas);
    inCanvas.Owner().SetLocalPosition({100, 0});
    Draw(0.01);
    EXPECT_EQ(inWorld.Count(), 5);
    EXPECT_NEAR(At({-100, 0}).r, 255, 5);
    // With speed 0, the five particles lie on top of each other and form a square that reaches 20
    // units from its centre.
    EXPECT_EQ(At({100, 15}), Color32(0, 255, 0));
    EXPECT_EQ(At({100, 25}), Color32(0, 0, 0));
    Draw(0.49);
    // Half of the particle's life of one second has passed, so the colour is halfway from white to
    // black. At 1.01 seconds, the particles are gone.
    EXPECT_NEAR(At({-100, 0}).r, 128, 4);
    Draw(0.51);
    EXPECT_EQ(inWorld.Count(), 0);
    EXPECT_EQ(Brightness(), 0);

    inCanvas.SetStartColor({{0, 0, 1}, Color{1, 0, 1}});
    inCanvas.Play();
    Draw(0.01);
    Draw(0.01);
    EXPECT_EQ(At({100, 0}).b, 255);
    // Colours between the two limits have full blue and differ only in red, which the seed
    // decides.
    EXPECT_LT(At({100, 0}).r, 255);
    inCanvas.Clear();
    Draw();
    EXPECT_EQ(At({100, 0}), Color32(0, 0, 0));
}

TEST_F(ParticlesTest, RateDoesNotDependOnFrameLengthAndRealTimeIgnoresTimeScale) {
    Particles& scaled = AddEffect(R"("rate": 100, "loops": true, "duration": 0.3)");
    Particles& real = AddEffect(R"("rate": 100, "loops": true, "realTime": true)");
    Draw(0.503);
    EXPECT_NEAR(scaled.Count(), 50, 1);
    // This adds about 2 seconds. With 100 particles per second that live for one second, about 100
    // exist at a time.
    for (int i = 0; i < 40; ++i) Draw(0.0501);
    EXPECT_NEAR(scaled.Count(), 100, 2) << "as many are emitted as disappear";

    engine.GetClock().SetTimeScale(0);
    scaled.Stop();
    real.Stop();
    // Scaled time stands still, so its particles stay. In real time, 2 seconds outlast the life of
    // those already emitted, and Stop() prevents new ones.
    Draw(2);
    EXPECT_NEAR(scaled.Count(), 100, 2);
    EXPECT_EQ(real.Count(), 0);
}

TEST_F(ParticlesTest, SameSeedGivesTheSamePictureAndTrailsAreDrawn) {
    constexpr std::string_view FOUNTAIN =
        R"("bursts": [[0, 5]], "shape": "cone", "speed": [300, 400], "gravity": 600, "size": 8, "lifetime": 3, "seed": 7)";
    AddEffect(FOUNTAIN);
    Draw();
    Draw(0.5);
    const Pixels first = picture;
    // Hides the effect that was created last, so that the next picture shows only its successor.
    engine.GetScene().Root(engine.GetScene().RootCount() - 1).SetActive(false);
    AddEffect(FOUNTAIN);
    Draw();
    Draw(0.25);
    Draw(0.25);
    EXPECT_EQ(first.data, picture.data) << "must not depend on the frame rate";
    const int withoutTrails = Brightness();
    // Five squares of 8 by 8 pixels. The tolerance leaves room for partly covered pixels and
    // overlaps.
    EXPECT_NEAR(withoutTrails, 5 * 64, 40);

    engine.GetScene().Root(engine.GetScene().RootCount() - 1).SetActive(false);
    AddEffect(std::string(FOUNTAIN) + R"(, "trailSeconds": 0.3, "trailColors": ["#FFFFFF", "#FFFFFF00"])");
    Draw();
    Draw(0.5);
    EXPECT_GT(Brightness(), withoutTrails * 3 / 2);
}

TEST_F(ParticlesTest, TrailFollowsAMovingNodeAndDisappears) {
    Node& node = engine.GetScene().Create("comet");
    node.Add<Trail>().SetColors(Gradient({{0, {1, 0, 0}}}, {}));
    for (int i = 0; i < 10; ++i) {
        // The node moves from 0 to 90, so the trail passes 80 and has nothing to draw left of its
        // start.
        node.SetLocalPosition({static_cast<float>(i) * 10, 0});
        Draw(0.01);
    }
    EXPECT_EQ(At({80, 0}), Color32(255, 0, 0));
    EXPECT_EQ(At({-5, 0}), Color32(0, 0, 0));
    Draw(1);
    EXPECT_EQ(At({80, 0}), Color32(0, 0, 0));
}

}  // namespace
}  // namespace engine
