/*
 * Plays a whole season against the test server, from its opening popup through daily rewards, the
 * ranking and the pass to the final rewards and the start of the next season. Time passes in small
 * steps in which the player scores for the guild, and the server's clock and the device's clock
 * move together. After each stretch the tests answer the popups that are due and compare their
 * names and order. A second test checks that a guild's name that arrives late doesn't end up in
 * the wrong popup.
 */
#include "client/core/PopupOpenerManager.h"
#include "client/season/ranking/PlayerSeasonRankingSlot.h"
#include "game/actions/Gameplay.h"
#include "game/model/Gifts.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"
#include "tests/client/PlayerAtHome.h"

namespace client {
namespace {

using game::model::Root;
using server::At;
using server::Number;

// The id of the player's guild on the server. The second test uses it as a plain 11.
constexpr std::int64_t NIGHT_OWLS = 11;
constexpr int DAY = 24;
// The state of the switch beside a guild in the ranking that stands for a rise to another
// division.
constexpr int PROMOTION = 2;

/// Plays a season to its end, as a player who wins every line for the guild.
class SeasonJourneyTest : public PlayerAtHome {
protected:
    SeasonJourneyTest()
        : PlayerAtHome({.seed = 3, .now = 1'767'225'600, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
    }

    /// Advances the clocks of the server and of the device together.
    void PassHours(int hours) {
        // Goes in steps of two hours, so that the player scores in the lines that come up on the
        // way. An odd number of hours would be rounded up: 3 would pass 4.
        for (; hours > 0; hours -= 2) {
            server.With([](server::World& world) {
                const auto [battle, line] = world.CurrentLine(NIGHT_OWLS);
                // A battle of 0 means that the guild has no line at the moment, so there is
                // nothing to score in.
                if (battle != 0) world.AddScore(battle, line, WREN, 1'000'000);
                world.Advance(2 * 3600);
            });
            // A response that is still pending would count as lost.
            UntilAnswered();
            driver->Step(1, 2 * 3600);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
    }
    void GoBack(std::string_view button) {
        driver->Tap(button);
        driver->Wait(1);
    }
    /// Collects the reward in the latest battle's report.
    void CollectReport() {
        WaitFor("Rewards/Reward");
        driver->Tap(*driver->FindAll("Rewards/Reward").front());
        WaitFor("BattleSummary/Window/Content/Claim");
        driver->Tap("BattleSummary/Window/Content/Claim");
        Until([this] { return !driver->Sees("BattleSummary/Window"); });
        driver->Wait(2);
    }
    // Reads the data anew on each call, since an update may replace it. Needs a player who is
    // logged in, because the pointers are followed without a check.
    static const game::model::PlayerSeasonPassData& Pass() {
        return *GameServices::Data(&Root::player)->seasonPassData;
    }
    /// Claims all visible rewards on one side of the pass and returns their number.
    int ClaimTiers(const char* side) {
        int claimed = 0;
        for (engine::Node* const tier : driver->FindAll("Rows/Tier")) {
            engine::Node* const claim = tier->Find(std::string(side) + "/Claim");
            // Skips tiers without a claimable reward and those outside the visible part of the
            // list, where a tap would miss. The list isn't scrolled, so the result can be smaller
            // than the number of claimable rewards.
            if (!claim->IsActive() || !engine::IsVisible(*claim)) continue;
            driver->Tap(*claim);
            driver->Wait(0.3f);
            ++claimed;
        }
        return claimed;
    }
};

TEST_F(SeasonJourneyTest, SeasonEndsWithItsRewardsAndTheNextOneBegins) {
    Start();
    // Makes the game forget that it has shown a season's introduction, so that it must open now.
    GameServices::LocalData()->seasonInfoShown.Set(0);
    Until([] { return IsShown(PanelType::Main); });
    EXPECT_EQ(AnswerAll(), Panels{"SeasonStartInfo"});

    for (int day = 1; day <= 2; ++day) {
        SCOPED_TRACE(day);
        PassHours(DAY);
        Until([] { return IsShown(PanelType::Main); });
        // Look for popups that are due, as happens when the player returns to the home screen. A new day
        // alone doesn't open any.
        driver->Find<PopupOpenerManager>("Panels/Main").StartOpening();
        Until([this] { return Popup() != PanelType::None; });
        Panels popups = AnswerAll();
        // Taken after the popups and before the report, so that the rise below can only come from
        // the report's reward.
        const std::int32_t points = ValueOf(Pass().points);
        CollectReport();
        EXPECT_GT(ValueOf(Pass().points), points);
        // Popups can also follow the report. They are added to the earlier ones, so that daily
        // rewards which open twice are noticed.
        std::ranges::copy(AnswerAll(), std::back_inserter(popups));
        EXPECT_EQ(std::ranges::count(popups, "DailyRewards"), 1);
    }
    // Gives the player enough points for tiers that are claimed further down.
    Happen("seasonpoints", 2000);

    // 21 * 24 - 2 = 502 hours, which stops shortly before the season's end. The 12 hours that are
    // passed later cross it.
    PassHours(21 * DAY - 2);
    AnswerAll();
    // A reward can be claimed. A tap on the guild's rank beside it must still open the season's panel.
    driver->Tap("Notes/Season/Season/Guild");
    WaitFor("SeasonPanel/Back");
    GoBack("SeasonPanel/Back");
    // While a reward waits, the note leads to the pass. Once the pass has been looked at, the same
    // tap leads to the season's panel.
    driver->Tap("Notes/Season/Season");
    WaitFor("SeasonPass/Back");
    GoBack("SeasonPass/Back");
    driver->Tap("Notes/Season/Season");
    WaitFor("Ranking/1");
    EXPECT_EQ(driver->Text("Ranking/1/Title/Name"), "Night Owls");
    EXPECT_EQ(driver->Find<framework::MultiSwitch>("Ranking/1/Place").State(), PROMOTION);

    driver->Tap("Ways/Pass");
    WaitFor("SeasonPass/Content/Tiers");
    EXPECT_GT(ClaimTiers("Normal"), 0);
    driver->Tap("Premium/Buy");
    WaitFor("SeasonPassBuy/Window/Content/Price");
    Until([this] { return driver->Text("SeasonPassBuy/Window/Content/Price") == "$9.99"; });
    driver->Tap("SeasonPassBuy/Window/Content/Price");
    WaitFor("Premium/Active");
    // The window must be gone before the premium rewards are tapped, because it lies above them.
    Until([this] { return !driver->Sees("SeasonPassBuy/Window"); });
    driver->Wait(3);
    EXPECT_GT(ClaimTiers("Premium"), 0);
    driver->Tap("Tabs/Ranking");
    WaitFor("PlayersRanking/List/Rows/Row");
    const auto places = driver->Find("PlayersRanking/List").GetAllInChildren<PlayerSeasonRankingSlot>();
    EXPECT_EQ(places.at(0)->Owner().Get<framework::MultiSwitch>()->State(), 1)
        << "the player is in first place";
    GoBack("SeasonPass/Back");
    GoBack("SeasonPanel/Back");
    EXPECT_EQ(AnswerAll(), Panels());

    PassHours(12);
    Until([this] { return Popup() != PanelType::None; });
    Panels popups = WithoutLevels(AnswerAll());
    // Removes the event's popup wherever it is in the sequence, so that the remaining ones can be
    // compared in their exact order.
    EXPECT_EQ(std::erase(popups, "EventInfo"), 1u) << "a boss event has begun in the season's last hours";
    EXPECT_EQ(popups, (Panels{"SeasonGuildReward", "SeasonIndividualReward", "SeasonGuildTrophy",
                              "SeasonIndividualTrophy", "SeasonRewardsPopup", "SeasonRewardsPopup",
                              "SeasonStartInfo"}));
    // A set drops duplicates, so it is smaller than the list if a gift was collected twice.
    const auto claimed = CollectedGifts();
    EXPECT_EQ(std::set(claimed.begin(), claimed.end()).size(), claimed.size())
        << "each reward is claimed once";
    ExpectCorrectTopBar();

    EXPECT_EQ(ValueOf(Pass().points), 0);
    EXPECT_FALSE(Pass().IsPremiumActive(GameServices::GetCurrentTimestamp()));
    driver->Tap("Notes/Season/Season");
    WaitFor("Next/Battle");
    EXPECT_EQ(driver->Text("About/Number"), "Season 8");
    EXPECT_EQ(driver->Text("About/Division"), "Division 1");
    for (const engine::Node* const row : driver->FindAll("Title/Feats/Done"))
        EXPECT_EQ(row->Get<engine::Label>()->Text(), "/ 0");
    driver->SavePicture(testing::TempDir() + "next_season.png");
    GoBack("SeasonPanel/Back");
    // The next season's introduction was among the popups above and must not open again a day
    // later.
    PassHours(DAY);
    EXPECT_EQ(std::ranges::count(AnswerAll(), "SeasonStartInfo"), 0);
}

TEST_F(SeasonJourneyTest, ResultsOfFormerGuildsShowTheirNames) {
    constexpr const char* GUILD = "Content/Guild";
    server.With([](server::World& world) {
        // The newest reward is shown first.
        for (const auto& [layout, guild] : {std::pair(9, 41), std::pair(7, 11), std::pair(7, 40)})
            world.AddGift(WREN, server::Json::Object({{"layout", layout}, {"guild_id", guild}, {"rank", 1}}));
    });
    // Must be set before the start, because the first popup asks for its guild's name as soon as
    // it opens.
    server.OverrideResponse("logged/guild/getotherguild", {.isHeld = true});
    Start();
    WaitForPopup(PanelType::SeasonGuildReward);
    EXPECT_EQ(driver->Text(GUILD), "");
    // Both popups are of the same type. Without comparing the openings, the wait could be
    // satisfied by the first one while it is still closing.
    const Opening first = OpeningOf(PanelType::SeasonGuildReward);
    Answer(PanelType::SeasonGuildReward);
    Until([first] { return OpeningOf(PanelType::SeasonGuildReward) != first; });
    WaitForPopup(PanelType::SeasonGuildReward);
    // The name of the player's own guild is shown although the response is still held back.
    EXPECT_EQ(driver->Text(GUILD), "Night Owls");
    server.RespondNormally();
    UntilAnswered();
    driver->Wait(0.5f);
    EXPECT_EQ(driver->Text(GUILD), "Night Owls") << "the response is about the previous popup's guild";
    Answer(PanelType::SeasonGuildReward);
    WaitForPopup(PanelType::SeasonGuildTrophy);
    Until([this] { return driver->Text(GUILD) == "Cinder Lane"; });
    EXPECT_TRUE(driver->Sees("Stage/Figure/Figure"));
}

}  // namespace
}  // namespace client
