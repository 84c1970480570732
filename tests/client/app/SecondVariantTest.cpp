/*
 * Runs the game under its second product name and checks the screens that differ there: crews next
 * to the heroes, the guild's rank on the home screen, and guild panels without animated banners.
 * Tests change the server's world first if they need to, then start the game, wait until the
 * pictures have been loaded, save a picture and look for flaws. Unlike some other fixtures, this
 * one doesn't start the game itself, so a test can still choose the world and the screen size.
 */
#include <set>

#include "client/app/PanelPictures.h"
#include "client/banners/GuildBanner.h"
#include "client/banners/GuildBannerAnimated.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GuildBattle.h"
#include "client/core/PanelsManager.h"
#include "client/guild/DrovikRanking.h"
#include "client/heroes/DrovikanRenderer.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

/// The game's second variant.
class SecondVariantTest : public GameOnDevice {
protected:
    // The name is set before a test calls Start, so the game already begins with it.
    SecondVariantTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") { productName = "The Drovik"; }

    // True if at least one crew below the hero has an active member and all its elements loaded.
    // Without such a node it is false, so it can be polled before the hero appears.
    bool ShowsCrew(const std::string& hero) {
        return std::ranges::any_of(driver->FindAll(hero + "/Crew"), [](const engine::Node* node) {
            return node->Find("Member")->IsActive() &&
                   node->Get<DrovikanRenderer>()->AllElementsLoadedSuccessfully();
        });
    }

    void Check(const std::string& name) {
        driver->Wait(0.5f);
        // The height is part of the file name, so the two screen sizes don't overwrite each
        // other's pictures: "drovik-home-1280.png" and "drovik-home-2340.png".
        driver->SavePicture(testing::TempDir() + "drovik-" + name + "-" + std::to_string(screen.y) + ".png");
        // Comparing with an empty list, rather than checking for emptiness, prints the flaws when
        // the check fails.
        EXPECT_EQ(engine::FindFlaws(driver->Find("Canvas/Panels")), std::vector<std::string>());
    }
};

TEST_F(SecondVariantTest, ShowsGuildEmblemsCrewsAndTheGuildsRank) {
    // Remove the messages from the home screen.
    server.With([](server::World& world) {
        world.Change(world.Enter(WREN), server::Json::Parse(R"({"player": {"en_skir": 0}})"));
        world.Change(server::Json::Parse(R"({"guilds": {"11": {"pin_exp": 1}}})"), server::World::Everybody);
    });
    // The screen size is set before Start, so the game is started anew for each size.
    for (const Screen& size : {Screen{720, 1280}, Screen{1080, 2340}}) {
        screen = size;
        Start();
        driver->Step();
        EXPECT_TRUE(driver->Sees("Title/TheDrovik"));
        EnterHome();
        Until([this] { return driver->Sees("DrovikRanking/Place"); });
        Until([this] {
            const auto* const banner = driver->Find("DrovikRanking/Banner").GetInChildren<engine::Image>();
            // A sprite alone isn't enough: "banner/unknown" also counts as not loaded, so the wait
            // ends with the guild's own emblem.
            return banner->GetSprite() && banner->GetSprite()->name != "banner/unknown";
        });
        EXPECT_EQ(driver->Text("DrovikRanking/Name"), "Night Owls");
        EXPECT_TRUE(driver->Text("DrovikRanking/Place").starts_with("#"));
        Until([this] { return ShowsCrew("Fighters/Hero") && ShowsCrew("Fighters/Rival"); });
        Check("home");
        // Before a battle, the hero stands in the middle.
        Open(*std::ranges::find(HomePictures(), "Main-before-battle", &PanelPicture::Name),
             [this](float seconds) { driver->Step(1, seconds); });
        EXPECT_FALSE(driver->Sees("Fighters/Rival"));
        // The left edge of the ranking has to lie to the right of the hero's position.
        EXPECT_GT(driver->Find("DrovikRanking").WorldBounds().Min().x,
                  driver->Find("Fighters/Hero").WorldPosition().x);
        Check("home-before-battle");
        PanelsManager::Show(PanelType::Hero);
        Until([this] { return ShowsCrew("Hero/Content/Hero"); });
        Check("hero");
        PanelsManager::Show(PanelType::HeroEdit);
        Until([this] { return ShowsCrew("HeroEdit/Stage/Player/Frame"); });
        Check("wardrobe");
        driver->Tap("HeroEdit/Back");
        driver->Wait(0.5f);
        // Takes the id from the guild battle that the client itself finds, so the test doesn't
        // depend on a fixed number.
        PanelsManager::Show(PanelType::BattlePreview,
                            BattlePreviewPanelConfig{.battleId = GuildBattle::Find().battle->id});
        Until([this] { return driver->Sees("Hero1/Picture"); });
    }
}

TEST_F(SecondVariantTest, GuildPanelsFitLongDescriptionsAndShowNoClothBanners) {
    server.With([](server::World& world) {
        // The text has no quotes or backslashes, so it can be put into the JSON below as it is.
        // All guilds get it, so a panel shows a long description whichever guild it is about.
        const std::string words =
            "We guard the whole harbour while the old town sleeps. Roll daily, talk nicely and bring cocoa!";
        for (const auto& [id, guild] : server::At(world.Common(), {"guilds"}).Members())
            world.Change(
                server::Json::Parse(R"({"guilds": {")" + id + R"(": {"desc": ")" + words + R"("}}})"),
                server::World::Everybody);
    });
    const RunFrame runFrame = [this](float seconds) { driver->Step(1, seconds); };
    Start();
    std::set<PanelType> seen;
    for (const auto pictures : {GuildPictures(), FoundingPictures()}) {
        for (const PanelPicture& picture : pictures) {
            // The set spans both lists. A panel type with several pictures is therefore checked
            // once, with the first of them.
            if (!seen.insert(picture.type).second) continue;
            SCOPED_TRACE(picture.Name());
            GoHome(runFrame);
            Open(picture, runFrame);
            // Emblems and faces are drawn one after the other, so wait for them.
            driver->Step(90);
            driver->SavePicture(testing::TempDir() + "drovik-" + picture.Name() + ".png");
            auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(picture.type);
            EXPECT_EQ(engine::FindFlaws(panel.Owner()), std::vector<std::string>());
            // Searches everything below the canvas for panels, while the check for flaws looks at
            // the current panel alone.
            EXPECT_FALSE(driver->Find("Canvas/Panels").GetInChildren<GuildBannerAnimated>());
        }
    }
}

TEST_F(SecondVariantTest, GuildMastersMessageShowsACrewMember) {
    // The world stays as it was delivered here. The first test changes it to get rid of the
    // messages, but this one needs them.
    Start();
    EnterHome();
    Until([this] { return ShowsCrew("Message/View/Hero") && ShowsCrew("Message/View/Master/Hero"); });
    Check("message");
}

}  // namespace
}  // namespace client
