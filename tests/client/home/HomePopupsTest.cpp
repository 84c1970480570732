/*
 * Checks which popups open by themselves on the home screen, in what order, and that each reward
 * is claimed once. A test prepares gifts, offers or a new day on the server, starts the game, and
 * lets AnswerAll() answer the popups and return their names in order. Preparations made before the
 * start are there at login, while later ones reach the client as updates or with the next
 * response. Some tests hold, refuse or swallow responses to see how the chain of popups copes.
 */
#include <set>

#include "client/core/PanelsManager.h"
#include "framework/services/store/IStoreClient.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/PlayerAtHome.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using server::Json;

// In seconds, the unit in which the server's world advances.
constexpr std::int64_t DAY = 86400;

/// Tests the popups that open on the home screen.
class HomePopupsTest : public PlayerAtHome {
protected:
    HomePopupsTest() : PlayerAtHome({.seed = 3, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {}

    void OnServer(const std::function<void(server::World& world, server::Player& wren)>& act) {
        server.With([&](server::World& world) { act(world, *world.FindPlayer(WREN)); });
    }
    void StartAtHome() {
        Start();
        WaitForHome();
    }
    /// Starts the game as if the player had seen none of the announcements yet.
    void StartWithUnseenPopups() {
        // The local data is reset after Start(), which provides the services, and before
        // WaitForHome() lets the game reach the screen where the popups open.
        Start();
        GameServices::LocalData()->seasonInfoShown.Set(0);
        GameServices::LocalData()->seenSeasonEventPopups.Set({});
        WaitForHome();
    }
    void WaitForHome(Where where = Where::current()) {
        // Wait for the store, too. Until it is ready, offers don't show their prices.
        const auto isReady = [] {
            auto* const store = GameServices::GetService<framework::IStoreClient>();
            return IsShown(PanelType::Main) && store && store->GetProduct("gems_100");
        };
        Until(isReady, where, "home and the store");
    }
    // Adds one gift per entry, so a repeated layout gives separate gifts: {7, 7} makes two.
    void Give(std::initializer_list<std::int64_t> layouts) {
        OnServer([&](server::World& world, server::Player& wren) {
            for (const std::int64_t layout : layouts) world.Happen("gift", wren, layout);
        });
    }
};

TEST_F(HomePopupsTest, PendingPopupsOpenOnceAndOneAfterAnother) {
    Give({13, 12, 12, 11, 11, 10, 9, 8, 7, 7});
    OnServer([](server::World& world, server::Player& wren) {
        world.Happen("newday", wren);
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
    });
    StartWithUnseenPopups();
    // The order depends on the kind of popup, not on when the gift was given: layout 13 was given
    // first, but its BossEventReward comes eighth. Ten gifts lead to only eight reward popups, so
    // some popups claim more than one gift.
    EXPECT_EQ(AnswerAll(),
              (Panels{"SeasonGuildReward", "SeasonGuildReward", "SeasonIndividualReward", "SeasonGuildTrophy",
                      "SeasonIndividualTrophy", "SeasonRewardsPopup", "SeasonRewardsPopup", "BossEventReward",
                      "SeasonStartInfo", "DailyRewards", "EventInfo", "FlashOfferPopup"}));
    const auto claimed = CollectedGifts();
    EXPECT_EQ(claimed.size(), 10u);
    // A set drops duplicates, so a size of 10 means that ten different gifts were claimed and none
    // twice.
    EXPECT_EQ(std::set(claimed.begin(), claimed.end()).size(), 10u);
    EXPECT_EQ(Sent("logged/player/collectdailyreward"), 1u);
    ExpectCorrectTopBar();
}

TEST_F(HomePopupsTest, LevelUpOpensBeforeTheNextPopup) {
    Give({13});
    OnServer([](server::World& world, server::Player& wren) {
        const std::int64_t next = server::Number(server::At(wren.own, {"player", "xp1"}));
        // Leaves the player one point short of the next level: if xp1 is 1000, xp becomes 999. The
        // daily reward then crosses the limit, which puts LevelUp between DailyRewards and the
        // offer.
        world.Change(wren, server::Nested({"player", "xp"}, next - 1));
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
        world.Happen("newday", wren);
    });
    StartAtHome();
    Panels answered = AnswerAll();
    // With a new level, the player may overtake a guild member.
    std::erase(answered, "GuildRankingPositionChangedPanel");
    EXPECT_EQ(answered, (Panels{"BossEventReward", "DailyRewards", "LevelUp", "FlashOfferPopup"}));
    ExpectCorrectTopBar();
}

TEST_F(HomePopupsTest, NextPopupOpensBeforeTheResponseAndIsNotCoveredByTheLevelUpPopup) {
    Give({13});
    OnServer([](server::World& world, server::Player& wren) {
        const std::int64_t level = server::Number(server::At(wren.own, {"player", "xp1"}));
        // The reward equals the whole limit of the level, so it's enough for a new level whatever
        // the player has already.
        world.AddGift(wren.id, Json::Object({{"layout", 7}, {"reward", Json::Object({{"xp", level}})}}));
    });
    StartAtHome();
    WaitForPopup(PanelType::SeasonGuildReward);
    // With the response held, the next popup can't be waiting for it. The new level becomes known
    // only after RespondNormally(), when BossEventReward is already open and must stay in front.
    server.OverrideResponse("", {.isHeld = true});
    Answer(PanelType::SeasonGuildReward);
    WaitForPopup(PanelType::BossEventReward);
    server.RespondNormally();
    Until([] { return GameServices::Data(&Root::levelUpRewards) != nullptr; });
    driver->Wait(1);
    EXPECT_EQ(Popup(), PanelType::BossEventReward);
    Panels answered = AnswerAll();
    std::erase(answered, "GuildRankingPositionChangedPanel");
    EXPECT_EQ(answered, (Panels{"BossEventReward", "LevelUp"}));
    ExpectCorrectTopBar();
}

TEST_F(HomePopupsTest, SeasonResultsAreShownBeforeTheNewSeason) {
    StartAtHome();
    EXPECT_EQ(AnswerAll(), Panels());
    OnServer([](server::World& world, server::Player& wren) { world.Happen("seasonend", wren); });
    // AnswerAll() returns an empty list when nothing is open, so the first popup has to be awaited
    // before it is called.
    Until([this] { return Popup() != PanelType::None; });
    EXPECT_EQ(WithoutLevels(AnswerAll()),
              (Panels{"SeasonGuildReward", "SeasonRewardsPopup", "SeasonRewardsPopup", "SeasonStartInfo"}));
    ExpectCorrectTopBar();
}

TEST_F(HomePopupsTest, NextPopupDoesNotCoverTheBossEvent) {
    OnServer([](server::World& world, server::Player& wren) {
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
    });
    StartWithUnseenPopups();
    WaitForPopup(PanelType::SeasonStartInfo);
    Answer(PanelType::SeasonStartInfo);
    WaitForPopup(PanelType::EventInfo);
    driver->Tap("Content/Go");
    Until([] { return IsShown(PanelType::BossEvent); });
    // Besides 200 steps of game time, this gives at least 0.4 seconds of real time, so that work
    // outside the game loop can finish and a late popup would show up.
    for (int i = 0; i < 200; ++i) {
        driver->Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_FALSE(IsShown(PanelType::FlashOfferPopup));
    PanelsManager::Show(PanelType::Main);
    EXPECT_EQ(AnswerAll(), Panels{"FlashOfferPopup"});
}

TEST_F(HomePopupsTest, RefusedClaimsAreOfferedAgainButSuccessfulOnesAreNot) {
    Give({7});
    OnServer([](server::World& world, server::Player& wren) { world.Happen("newday", wren); });
    StartAtHome();
    // Each refusal is used up by one claim. The gift can therefore be claimed normally on the
    // second visit, without resetting the server.
    server.OverrideResponse("logged/player/collectgift", {.error = "not now"});
    server.OverrideResponse("logged/player/collectdailyreward", {.error = "not now"});
    Panels answered = AnswerAll();
    std::ranges::sort(answered);
    EXPECT_EQ(answered, (Panels{"DailyRewards", "SeasonGuildReward"}))
        << "both are offered again only when the player returns";
    PanelsManager::Show(PanelType::HeroEdit);
    Until([] { return !IsShown(PanelType::Main); });
    PanelsManager::Show(PanelType::Main);

    server.OverrideResponse("logged/player/collectdailyreward", {.isSilent = true});
    WaitForPopup(PanelType::SeasonGuildReward);
    Answer(PanelType::SeasonGuildReward);
    WaitForPopup(PanelType::DailyRewards);
    // Touches are blocked while a claim is pending. Once they are free, the gift has been handled,
    // and the xp read next differs from the final value by the daily reward alone.
    Until([this] { return !IsTouchBlocked(); });
    const std::int64_t before = GameServices::Data(&Root::player, &Player::xp);
    Answer(PanelType::DailyRewards);
    // The first request was refused, and this second one gets no response. The server still
    // carries it out, so after a restart nothing is offered and the xp has grown by exactly 300.
    Until([this] { return Sent("logged/player/collectdailyreward") == 2; });
    StartAtHome();
    EXPECT_EQ(AnswerAll(), Panels());
    EXPECT_EQ(GameServices::Data(&Root::player, &Player::xp), before + 300);
    // Counts the requests, not the gifts: one was refused and one succeeded.
    EXPECT_EQ(CollectedGifts().size(), 2u);
    ExpectCorrectTopBar();
}

TEST_F(HomePopupsTest, DailyRewardsContinueAfterAWeekAndAfterAMissedDay) {
    OnServer([](server::World& world, server::Player& wren) {
        world.Change(wren, Json::Parse(R"({"player": {"last_claimed_rew_day": 0}})"));
    });
    StartAtHome();
    EXPECT_EQ(AnswerAll(), Panels()) << "today's reward has been collected";
    const auto lastDay = [] {
        return +GameServices::Data(&Root::player, &Player::lastClaimedDailyRewardDay);
    };
    const auto dayEnd = [] { return GameServices::Data(&Root::player, &Player::dailyReloadTimestamp); };
    for (int day = 1; day <= 9; ++day) {
        SCOPED_TRACE(day);
        // Day 5 comes after a gap of two days. The expected number still goes from 4 to 5, so a
        // missed day doesn't start the series again.
        OnServer([day](server::World& world, server::Player&) { world.Advance(day == 5 ? 2 * DAY : DAY); });
        PanelsManager::Show(PanelType::HeroEdit);
        Until([] { return !IsShown(PanelType::Main); });
        GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
        Until([] { return !GameServices::Data(&Root::player, &Player::dailyRewardTaken); });
        PanelsManager::Show(PanelType::Main);
        while (Popup() != PanelType::DailyRewards) {
            driver->Step(1, 0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (Popup() != PanelType::None && Popup() != PanelType::DailyRewards) AnswerNext();
        }
        driver->Wait(2);
        // The request for the previous reward may still block touches.
        Until([this] { return !IsTouchBlocked(); });
        if (day == 3) {
            // Moves the server to one second past the end of the day while the popup is open. The
            // reward of day 3 must still be there to claim after that.
            const std::int64_t midnight = dayEnd();
            OnServer(
                [=](server::World& world, server::Player&) { world.Advance(midnight - world.Now() + 1); });
            GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
            Until([&] { return dayEnd() > midnight; });
            driver->Wait(2);
            EXPECT_TRUE(driver->Sees("Next/Row/Timer/Face")) << "it counts down to the next day";
        }
        // Seven cards repeat: day 7 uses Day7, day 8 uses Day1 and day 9 uses Day2, while the
        // number of the last claimed day runs on to 9.
        const std::string card = "Days/Day" + std::to_string((day - 1) % 7 + 1);
        UntilAnswered();
        Until([this] { return !IsTouchBlocked(); });
        // Picks a card that isn't due: Day2 on days 1 and 8, when Day1 is due, and Day1 on the
        // others. Tapping it must claim nothing.
        driver->Tap(day % 7 == 1 ? "Days/Day2" : "Days/Day1");
        driver->Wait(1);
        EXPECT_EQ(lastDay(), day - 1) << "this isn't the reward of the current day";
        driver->Tap(card);
        Until([] { return !IsShown(PanelType::DailyRewards); });
        EXPECT_EQ(lastDay(), day);
        ExpectCorrectTopBar();
    }
}

}  // namespace
}  // namespace client
