#include <set>

#include "client/app/PanelPictures.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/ui/VorlithButton.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerChests.h"
#include "tests/client/PlayerAtHome.h"
#include "tests/driver/Reach.h"

namespace client {
namespace {

using enum PanelType;
using Stack = std::vector<PanelType>;

/// Screens that can be the lowest one, with nothing below to go back to.
const std::set FIRST_SCREENS = {Main, ChooseGuildPanel, ChooseGuildPanelV2, GuildAssign, GuildKicked};
/// Screens that can't be left: the game continues by itself, or can't be played.
const std::set WAITING_SCREENS = {Loading, GameUpdateRequired, ServerMaintenance};
/// Panels that the back key doesn't close, because the player has to answer them or tap through them.
const std::set QUESTIONS = {BossEventCritAttack, ChangePlayerName,          CritAttack,      GiftSend,
                            GuildMasterChatTips, GuildMasterPinMessageTips, GuildMasterTips, PrivacyPolicy,
                            SocialLogin};
/// Panels that show something only once, such as rewards that the player has already received.
const std::set PRESENTATIONS = {BossEventCritAttack, ChestOpeningPanel, CritAttack, LevelUp, RewardsPopup};

class WaysOutTest : public PlayerAtHome {
protected:
    WaysOutTest()
        : PlayerAtHome({.seed = 3, .now = 1'767'225'600, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
        Start();
        EnterHome();
    }

    static PanelsManager& Manager() { return *GameServices::GetService<PanelsManager>(); }
    static Stack Open() { return Manager().BackStack(); }
    static bool IsOpen(PanelType type) { return std::ranges::count(Open(), type) > 0; }

    /// Like `Settle`, but waits only for responses and panels, and in large steps, because these tests open
    /// every panel.
    void UntilPanelsRest(Where where = Where::current()) {
        const auto isQuiet = [] {
            return !Manager().IsLoadingPanel() && GameServices::Gameplay()->RequestsInProgressCount() == 0;
        };
        for (int i = 0; i < 3; ++i) {
            Until(isQuiet, where, "responses and panels");
            driver->Step(1, 0.3f);
        }
    }
    void Tap(const std::string& target) {
        driver->Tap(*driver->FindAll(target).at(0));
        UntilPanelsRest();
    }
    void GoBack() {
        driver->PressBack();
        UntilPanelsRest();
    }
    template <class... TConfig>
    void Show(PanelType type, TConfig... config) {
        PanelsManager::Show(type, std::move(config)...);
        UntilPanelsRest();
    }

    /// Opens each panel for which `isWanted` returns true, in the state of its first `PanelPicture`, and
    /// calls `check`. Starts at the home screen each time.
    void WithEachPanel(const std::function<bool(PanelType)>& isWanted,
                       const std::function<void(PanelType)>& check) {
        const RunFrame runFrame = [this](float seconds) { driver->Step(1, seconds); };
        std::set<PanelType> seen;
        for (const PanelPicture& picture : PanelPictures()) {
            if (!isWanted(picture.type) || !seen.insert(picture.type).second) continue;
            SCOPED_TRACE(picture.Name());
            GoHome(runFrame);
            client::Open(picture, runFrame);
            UntilPanelsRest();
            check(picture.type);
        }
    }
    /// Returns a button that has one of these names and that a finger can reach. Null if there is none.
    engine::Node* FindButton(const std::set<std::string>& names) {
        for (auto* const button :
             driver->Find("Canvas/Panels").GetAllInChildren<framework::VorlithButton>()) {
            engine::Node& node = button->Owner();
            if (names.contains(node.Name()) &&
                engine::FindObstacle(node, engine::MiddleOnScreen(node), engine::TouchKind::Tap).empty())
                return &node;
        }
        return nullptr;
    }
    static bool CanBeLeft(PanelType type) {
        return !FIRST_SCREENS.contains(type) && !WAITING_SCREENS.contains(type) && !QUESTIONS.contains(type);
    }
};

TEST_F(WaysOutTest, BackKeyLeavesEveryPanel) {
    WithEachPanel(CanBeLeft, [this](PanelType type) {
        GoBack();
        EXPECT_FALSE(IsOpen(type));
        EXPECT_TRUE(IsOpen(Main));
    });
}

TEST_F(WaysOutTest, EveryPanelHasAButtonToLeaveIt) {
    WithEachPanel(CanBeLeft, [this](PanelType type) {
        engine::Node* way = FindButton({"Back", "Close", "Home", "No"});
        if (!way) way = FindButton({"Collect", "End", "Go"});
        if (!way) return ADD_FAILURE() << "no button closes the panel";
        driver->Tap(*way);
        UntilPanelsRest();
        EXPECT_FALSE(IsOpen(type));
    });
}

TEST_F(WaysOutTest, TopBarOpensTheShopUnlessRewardsAreShown) {
    const auto isPlayed = [](PanelType type) { return CanBeLeft(type) || PRESENTATIONS.contains(type); };
    WithEachPanel(isPlayed, [this](PanelType type) {
        if (!Manager().FindCurrentPanel(type)->Settings().showsTopMenu) return;
        const Stack before = Open();
        const bool presents = PRESENTATIONS.contains(type);
        for (const char* const part : {"Avatar", "MoreEnergy", "MoreGems"}) {
            if (!presents && part != std::string_view("MoreGems")) continue;
            driver->TapAt(engine::MiddleOnScreen(driver->Find(std::string("TopBar/Bar/") + part)));
            UntilPanelsRest();
        }
        EXPECT_EQ(Open().back(), presents ? before.back() : Shop);
    });
}

TEST_F(WaysOutTest, BackKeyReturnsToTheFirstScreen) {
    for (const PanelType first : FIRST_SCREENS) {
        SCOPED_TRACE(engine::EnumName(first));
        Manager().ForceCloseAllPanels();
        Show(first);
        Show(HeroHistory, HeroHistoryPanelConfig{1002});
        GoBack();
        EXPECT_EQ(Open().at(0), first);
        EXPECT_TRUE(IsShown(first));
    }
}

TEST_F(WaysOutTest, KickedPlayerCanOpenScreensThatNeedNoGuild) {
    Happen("kick");
    Until([] { return IsShown(GuildKicked); });
    UntilPanelsRest();
    Show(HeroHistory, HeroHistoryPanelConfig{1002});
    SimulateUpdate(R"({"player": {"en": 77}})");
    UntilPanelsRest();
    // Wait for another response. If the update caused a restart, that would have happened before the response
    // arrives.
    GameServices::Gameplay()->guildActions.GetGifts();
    UntilPanelsRest();
    EXPECT_EQ(Open(), (Stack{GuildKicked, HeroHistory}));

    // The gift's popup also shows the top bar. The shop button there must do nothing, because the shop would
    // lead to a home screen without a guild.
    SimulateUpdate(R"({"deep_energy": 5})");
    UntilPanelsRest();
    driver->TapAt(engine::MiddleOnScreen(driver->Find("TopBar/Bar/MoreGems")));
    UntilPanelsRest();
    EXPECT_EQ(Open(), (Stack{GuildKicked, HeroHistory, RewardsPopup}));
    GoBack();
    GoBack();
    EXPECT_EQ(Open(), Stack{GuildKicked});
    EXPECT_FALSE(driver->Sees("Panels/TopBar"));

    Tap("GuildKicked/Settings");
    EXPECT_EQ(Open(), (Stack{GuildKicked, PanelType::Settings}));
    GoBack();
    EXPECT_EQ(Open(), Stack{GuildKicked});
}

TEST_F(WaysOutTest, GoingBackRestoresTheEarlierContentOfAPopup) {
    const std::string name = "GuildPreview/Content/About/Name";
    Show(GuildPreview, GuildPreviewPanelConfig{.guildId = 18, .showJoinButton = true});
    Tap("Entrance/Join");
    Tap("Way/Current/Banner/Tap");
    EXPECT_EQ(driver->Text(name), "Night Owls");
    GoBack();
    GoBack();
    EXPECT_EQ(driver->Text(name), "Kettle Brigade");
    EXPECT_TRUE(driver->Sees("Entrance/Join"));
    GoBack();

    Show(HeroPreview, HeroPreviewPanelConfig{.heroId = 1002});
    Tap("HeroPreview/Window/Content/GuildBanner/Tap");
    Show(HeroPreview, HeroPreviewPanelConfig{.heroId = 1005});
    // Close the top two popups quickly, the second while the first is still fading out.
    for (int i = 0; i < 2; ++i) driver->PressBack();
    UntilPanelsRest();
    ASSERT_TRUE(driver->Sees("HeroPreview/Window"));
    EXPECT_EQ(driver->Text("HeroPreview/Window/Content/Name"), "Mira");
    Tap("HeroPreview/Window/Close");
    EXPECT_EQ(Open(), Stack{Main});
}

TEST_F(WaysOutTest, ShowingAScreenAgainClosesThePopupsOnTopOfIt) {
    Tap("BottomMenu/Shop");
    EXPECT_FALSE(driver->Sees("Energy/Grid/Energy/Price"));
    Show(HeroPreview, HeroPreviewPanelConfig{.heroId = 1005});
    Show(ChestPreviewPanel, ChestPreviewPanelConfig{GameServices::Gameplay()->PlayerChests().Get().back()});
    Tap("Bar/MoreEnergy");
    EXPECT_EQ(Open(), (Stack{Main, Shop}));
    EXPECT_TRUE(driver->Sees("Energy/Grid/Energy/Price"));
}

TEST_F(WaysOutTest, SecondGiftWaitsUntilTheFirstIsClosed) {
    for (const char* const energy : {"17", "23"}) {
        SimulateUpdate(std::string(R"({"deep_energy": )") + energy + "}");
        UntilPanelsRest();
    }
    for (const char* const energy : {"17", "23"}) {
        driver->Wait(1);
        EXPECT_TRUE(driver->Sees(energy));
        GoBack();
    }
    EXPECT_EQ(Open(), Stack{Main});
}

TEST_F(WaysOutTest, ClaimsRefusedByTheServerAreRepeatedAtHome) {
    server.OverrideResponse("logged/player/collectgift",
                            {.error = "not now", .times = server::GameServer::ALWAYS});
    constexpr std::int64_t LAYOUTS[] = {7, 7, 8, 9, 10, 11, 12, 13};
    for (const std::int64_t layout : LAYOUTS) Happen("gift", layout);
    const auto claimAll = [&] {
        // Request the gifts, because they may not have arrived yet.
        GameServices::Gameplay()->guildActions.GetGifts();
        for (std::size_t i = 0; i <= std::size(LAYOUTS); ++i) {
            UntilPanelsRest();
            UntilPanelsRest();
            if (Open().size() > 1) GoBack();
        }
        EXPECT_EQ(Open(), Stack{Main});
    };
    claimAll();
    EXPECT_EQ(CollectedGifts().size(), std::size(LAYOUTS));

    server.RespondNormally();
    Show(Shop);
    GoBack();
    claimAll();
    EXPECT_EQ(CollectedGifts().size(), 2 * std::size(LAYOUTS));
}

}  // namespace
}  // namespace client
