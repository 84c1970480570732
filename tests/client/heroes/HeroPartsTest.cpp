/*
 * Tests hero components in small templates written as JSON, without the panels that normally
 * contain them. Open() saves the template, starts the game and returns an instance, whose nodes
 * the test then moves, hides or dresses. Loading takes several frames, so the tests poll
 * IsLoading() before they judge a look. The crew test also builds its own download folder, which
 * must be complete before the game starts.
 */
#include <set>

#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroLookChangedSounds.h"
#include "client/heroes/HeroOffScreenDisabler.h"
#include "client/heroes/HeroRenderer.h"
#include "client/heroes/PredefinedSkin.h"
#include "engine/render/BundleFile.h"
#include "framework/core/Crypto.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using RawLook = game::model::IPlayerSkin::RawData;

/// Tests small components, each in a template of its own.
class HeroPartsTest : public GameOnDevice {
protected:
    // The folder is a parameter so that a derived fixture can let the server offer other
    // downloads.
    explicit HeroPartsTest(const std::filesystem::path& downloads = DELIVERY_FOLDER "/server")
        : GameOnDevice(WREN, downloads) {}

    // The file has to be written before the template "parts" is loaded from it. Waiting for the
    // game's data and the player's name makes sure that components find both when they are
    // created.
    engine::Node& Open(const char* content) {
        Write("parts.json", content);
        Start();
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        return engine::Instantiate(driver->Get<engine::Resources>().Load<engine::Template>("parts")->Root());
    }
};

TEST_F(HeroPartsTest, OffScreenFiguresAreDeactivatedAndReturnOneByOne) {
    engine::Node& scene = Open(R"({"children": [
        {"name": "Camera", "Camera": {}},
        {
          "name": "One", "rect": {"size": [50, 50]},
          "HeroOffScreenDisabler": {
            "_collider": ".", "_targetMale": "Man", "_targetFemale": "Woman", "_camera": "/Camera", "_activateGroup": "team"
          },
          "children": [{"name": "Man"}, {"name": "Woman"}]
        },
        {
          "name": "Two", "rect": {"size": [50, 50]},
          "HeroOffScreenDisabler": {"_collider": ".", "_targetMale": "Man", "_camera": "/Camera", "_activateGroup": "team"},
          "children": [{"name": "Man"}]
        }
    ]})");
    engine::Node& one = *scene.Find("One");
    engine::Node& two = *scene.Find("Two");
    auto& disabler = *one.Get<HeroOffScreenDisabler>();
    // Counts only the first child of each figure, the man, so the result is 0, 1 or 2.
    const auto countActive = [&] { return one.Child(0).IsActive() + two.Child(0).IsActive(); };
    driver->Step();
    EXPECT_EQ(countActive(), 2);

    // Both figures leave the screen together and are switched off in a single step. On their
    // return they share the group "team", which lets one figure in per step: first 1, then 2.
    for (engine::Node* const figure : {&one, &two}) figure->SetLocalPosition({2000, 0, 0});
    driver->Step();
    EXPECT_EQ(countActive(), 0);
    for (engine::Node* const figure : {&one, &two}) figure->SetLocalPosition({});
    driver->Step();
    EXPECT_EQ(countActive(), 1);
    driver->Step();
    EXPECT_EQ(countActive(), 2);

    // The first figure stays off although it is on screen, even after two steps, while the second
    // isn't affected.
    disabler.ForceDisable();
    driver->Step(2);
    EXPECT_EQ(countActive(), 1);
    disabler.ClearForced();
    // With the other gender, the woman takes the man's place; two steps leave time for the group's
    // turn.
    disabler.SetGender(game::model::PlayerGender::Female);
    driver->Step(2);
    EXPECT_FALSE(one.Child(0).IsActive());
    EXPECT_TRUE(one.Child(1).IsActive());
}

TEST_F(HeroPartsTest, NewLookPlaysOneSound) {
    engine::Node& hero = Open(R"({"template": "widgets/hero", "parts": {"Male": {
        "HeroLookChangedSounds": {"_armorLoadedSound": ".:PlayAudio[0]", "_hairLoadedSound": ".:PlayAudio[1]"},
        "PlayAudio": [{"_emitters": [".:AudioEmitter[0]"]}, {"_emitters": [".:AudioEmitter[1]"]}],
        "AudioEmitter": [{"event": "whoosh"}, {"event": "whoosh"}]
    }}})");
    auto& figure = *hero.Get<HeroRenderer>();
    // Puts on a look, waits until it has loaded and returns how many different emitters have
    // played. An emitter that plays in several frames counts once, since the set holds addresses.
    const auto wear = [&](const RawLook& look) {
        figure.Setup(std::make_shared<PredefinedPlayerSkin>(look), nullptr, 0);
        const auto sounds = hero.GetAllInChildren<engine::AudioEmitter>();
        // Collect the sounds while the look is loading: one may have ended before the last part has loaded.
        std::set<const engine::AudioEmitter*> played;
        Until([&] {
            for (const auto* const sound : sounds)
                if (sound->IsPlaying()) played.insert(sound);
            return !figure.IsLoading();
        });
        // A sound that is still playing would otherwise be counted for the next look.
        for (auto* const sound : sounds) sound->Stop();
        return played.size();
    };
    EXPECT_EQ(wear({17, 178, 302, 13, 501, 601, 0}), 0u) << "the first look is silent";
    // Two parts change here, 178 to 206 and 501 to 509, but just one sound may be heard.
    EXPECT_EQ(wear({17, 206, 302, 13, 509, 601, 0}), 1u);
    EXPECT_EQ(wear({17, 206, 302, 13, 509, 605, 0}), 0u) << "weapons are silent";

    // Simulate leaving the wardrobe and opening it again.
    hero.SetActive(false);
    hero.SetActive(true);
    driver->Wait(0.5f);
    // Two parts change again, as in the audible case above, so the silence comes from the hero
    // having been hidden.
    EXPECT_EQ(wear({17, 178, 302, 13, 501, 605, 0}), 0u) << "the first change on another visit is silent";
    EXPECT_EQ(wear({17, 206, 302, 13, 501, 605, 0}), 1u);
}

/// In the game's second variant, the server has crew members in place of skin colours.
class CrewTest : public HeroPartsTest {
protected:
    // Downloads() is static, so it can be called before the base class is constructed. The bundle
    // is written here because the game starts only in Open().
    CrewTest() : HeroPartsTest(Downloads()) {
        productName = "The Drovik";
        engine::BundleFile file;
        file.objects = {"crew"};
        file.album = std::make_shared<std::string>();
        file.data.Set("crew", engine::Json::Parse(R"({
            "asset": "DrovikanRendererData", "generalView": "icons/hero", "battleMiniature": "icons/sword"
        })"));
        const std::string bytes = file.Write();
        // The name contains the MD5 hash of the bytes, so it has to be computed after the bundle
        // is written to memory.
        const std::string name = "a_skincolor_honey_m_" + framework::Crypto::GenerateMd5(bytes) + ".bundle";
        std::filesystem::create_directories(Downloads() / "100");
        std::ofstream(Downloads() / "100" / name, std::ios::binary) << bytes;
    }
    ~CrewTest() override { std::filesystem::remove_all(Downloads()); }

    static std::filesystem::path Downloads() {
        // The process id gives each process its own folder, so tests running in parallel don't
        // delete each other's bundle.
        return std::filesystem::path(testing::TempDir()) / ("crew-" + std::to_string(getpid()));
    }
};

TEST_F(CrewTest, SkinColourSelectsTheCrewMember) {
    // The first number picks the bundle: 17 leads to the one written by the fixture, while there
    // is none for 9999.
    constexpr RawLook HONEY{17, 0, 0, 0, 0, 0, 1};
    constexpr RawLook UNKNOWN{9999, 0, 0, 0, 0, 0, 0};
    engine::Node& scene = Open(R"({
        "DrovikanRenderer": {"_instance": "."},
        "DrovikanRendererInstance": {"_contextSwitch": ".", "_generalViewImage": "View", "_battleImage": "Battle"},
        "MultiSwitchGameObjectActive": {"_objects": ["View", "Battle"]},
        "children": [{"name": "View", "WorldSprite": {}}, {"name": "Battle", "WorldSprite": {}}]
    })");
    auto& renderer = *scene.Get<DrovikanRenderer>();
    renderer.Setup(PredefinedPlayerSkin(HONEY), DrovikanRendererInstance::RenderContext::BattleMiniature);
    // Loading must be reported right after Setup(); otherwise the wait below could end before
    // anything has loaded.
    EXPECT_TRUE(renderer.IsLoading());
    Until([&] { return !renderer.IsLoading(); });
    EXPECT_TRUE(renderer.AllElementsLoadedSuccessfully());
    EXPECT_EQ(scene.Find("View")->Get<engine::WorldSprite>()->GetSprite()->name, "icons/hero");
    EXPECT_EQ(scene.Find("Battle")->Get<engine::WorldSprite>()->GetSprite()->name, "icons/sword");
    // Both sprites are set from the bundle, but the context decides which of the two nodes is
    // active.
    EXPECT_TRUE(scene.Find("Battle")->IsActive());
    EXPECT_FALSE(scene.Find("View")->IsActive());

    renderer.Setup(PredefinedPlayerSkin(UNKNOWN), DrovikanRendererInstance::RenderContext::GeneralView);
    Until([&] { return !renderer.IsLoading(); });
    EXPECT_FALSE(renderer.AllElementsLoadedSuccessfully());
    // A failed load is reported, yet the view must not be left without a sprite.
    EXPECT_TRUE(scene.Find("View")->Get<engine::WorldSprite>()->GetSprite());
}

}  // namespace
}  // namespace client
