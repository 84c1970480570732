/*
 * Checks that a figure takes its sprites from one library per part, and that a library, a label or
 * a single sprite can be replaced while the rest stays. The fixture writes the libraries and the
 * template as JSON files and supplies plain coloured squares for the sprite names in them. A test
 * instantiates the template and looks at the colours where the body and the eyes are.
 */
#include "engine/stage/Figure.h"

#include "engine/stage/SpriteResolver.h"
#include "tests/engine/stage/WorldFixture.h"

namespace engine {
namespace {

class FigureTest : public WorldFixture {
protected:
    FigureTest() {
        resources->AddLoader<Sprite>([this](Resources&, const std::string& name) -> FinishLoading<Sprite> {
            // The name must begin with one of the colours. For others, the empty function tells
            // that this loader has nothing to offer.
            if (name.find("red") != 0 && name.find("green") != 0 && name.find("blue") != 0) return {};
            const Color32 color{std::uint8_t(name[0] == 'r' ? 255 : 0),
                                std::uint8_t(name[0] == 'g' ? 255 : 0),
                                std::uint8_t(name[0] == 'b' ? 255 : 0)};
            // The name is copied because this function outlives the call that passed the
            // reference.
            return [this, name, color] {
                return MakeSprite(display.CreateTexture(Pixels(20, 20, color), name));
            };
        });
        Write("armor.json", R"({"asset": "SpriteLibrary", "part": "armor",
            "sprites": {"body": {"plain": {"sprite": "red", "pivot": [0.5, 0]}}}})");
        Write("eyes.json", R"({"asset": "SpriteLibrary", "part": "eyes",
            "sprites": {"eyes": {"normal": "green", "happy": "blue"}}})");
        Write("armor2.json",
              R"({"asset": "SpriteLibrary", "part": "armor", "sprites": {"body": {"plain": "blue"}}})");
        Write("figure.json", R"({"Figure": {"libraries": ["armor", "eyes"]}, "children": [
            {"name": "Body", "WorldSprite": {}, "SpriteResolver": {"category": "body", "label": "plain"}, "children": [
                {"name": "Eyes", "rect": {"position": [0, 50]}, "WorldSprite": {},
                 "SpriteResolver": {"category": "eyes", "label": "normal"}}]}]})");
    }
};

TEST_F(FigureTest, SpritesOfEachPartCanBeReplacedSeparately) {
    Node& node = Instantiate(*resources->Load<Template>("figure"));
    ASSERT_EQ(TakeMessages(), "");
    Figure& figure = *node.Get<Figure>();
    Draw();
    EXPECT_EQ(At({0, 18}), Color32(255, 0, 0)) << "the pivot is at the lower edge";
    EXPECT_EQ(At({0, 50}), Color32(0, 255, 0));
    // The body stands on its pivot and covers y from 0 to 20. The eyes are centred on 50 and cover
    // 40 to 60, so together they are 60 high.
    EXPECT_EQ(figure.Bounds(), (Rect{{-10, 0}, {20, 60}}));

    figure.SetLibrary(resources->Load<SpriteLibrary>("armor2"));
    SpriteResolver& eyes = *node.Find("Body/Eyes")->Get<SpriteResolver>();
    Draw();
    // The new library sets no pivot, so the body is centred again and reaches down to -10.
    EXPECT_EQ(At({0, -5}), Color32(0, 0, 255));
    EXPECT_EQ(At({0, 50}), Color32(0, 255, 0)) << "the eyes must not change";
    eyes.Set("eyes", "happy");
    Draw();
    EXPECT_EQ(At({0, 50}), Color32(0, 0, 255));
    eyes.Set("eyes", "sleepy");
    Draw();
    EXPECT_EQ(At({0, 50}), Color32(0, 255, 0)) << "a missing label shows the first sprite";

    figure.Override("eyes", "sleepy", white);
    Draw();
    EXPECT_EQ(At({0, 50}), Color32(255, 255, 255));
    // A null sprite removes the override. The label is still "sleepy", so the first sprite of the
    // category, "normal", returns.
    figure.Override("eyes", "sleepy", nullptr);
    Draw();
    EXPECT_EQ(At({0, 50}), Color32(0, 255, 0));
}

}  // namespace
}  // namespace engine
