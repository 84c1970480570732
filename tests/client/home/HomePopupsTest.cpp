#include <set>

#include "client/core/PanelsManager.h"
#include "framework/core/StringUtils.h"
#include "framework/services/store/IStoreClient.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using server::Json;

constexpr std::int64_t DAY = 86400;

/// What greets the player at home, answered as players do.
class HomePopupsTest : public GameOnDevice {
protected:
    using Panels = std::vector<std::string_view>;

    HomePopupsTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void OnServer(const std::function<void(server::World& world, server::Player& wren)>& act) {
        server.With([&](server::World& world) { act(world, *world.FindPlayer(WREN)); });
    }
    /// Without a look back at what the player has seen before.
    void StartAnew() {
        Start();
        GameServices::LocalData()->seasonInfoShown.Set(0);
        GameServices::LocalData()->seenSeasonEventPopups.Set({});
        // Offers wait for the store.
        Until([] {
            auto* const store = GameServices::GetService<framework::IStoreClient>();
            return IsShown(PanelType::Main) && store && store->GetProduct("gems_100");
        });
    }
    void Give(std::initializer_list<std::int64_t> layouts) {
        OnServer([&](server::World& world, server::Player& wren) {
            for (const std::int64_t layout : layouts) world.Happen("gift", wren, layout);
        });
    }

    static bool IsShown(PanelType type) { return PanelsManager::GetShowedPanel<GamePanel>(type); }
    /// Tells one opening from the next one of the same popup.
    using Opening = std::shared_ptr<const framework::PanelConfig>;
    static Opening OpeningOf(PanelType popup) {
        return GameServices::GetService<PanelsManager>()->GetLastSettings(popup).first;
    }
    /// None while nothing lies over the home screen that has yet to be answered.
    PanelType Popup() const {
        const auto open = GameServices::GetService<PanelsManager>()->BackStack();
        if (!IsShown(PanelType::Main) || open.empty() || open.back() == PanelType::Main)
            return PanelType::None;
        return _answered.contains(OpeningOf(open.back())) ? PanelType::None : open.back();
    }
    void WaitFor(PanelType popup) {
        Until([&] { return Popup() == popup; }, 0.02f);
        // The buttons come last.
        driver->Wait(2);
    }
    void Answer(PanelType popup) {
        switch (popup) {
            case PanelType::BossEventReward:
            case PanelType::LevelUp:
                return driver->Tap("Content/Collect");
            case PanelType::DailyRewards:
                return driver->Tap("Week/Collect");
            case PanelType::EventInfo:
            case PanelType::FlashOfferPopup:
                return driver->Tap("Window/Close");
            case PanelType::SeasonRewardsPopup:
            case PanelType::GuildRankingPositionChangedPanel:
                return driver->PressBack();
            default:
                return driver->Tap("Content/Go");
        }
    }
    void AnswerNext() {
        const PanelType popup = Popup();
        driver->Wait(2);
        _answered.insert(OpeningOf(popup));
        Answer(popup);
    }
    /// Until nothing comes any more.
    Panels AnswerAll() {
        Panels answered;
        constexpr auto QUIET = std::chrono::milliseconds(700);
        auto lastNews = std::chrono::steady_clock::now();
        while (std::chrono::steady_clock::now() - lastNews < QUIET) {
            driver->Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            if (GameServices::GetService<PanelsManager>()->IsLoadingPanel())
                lastNews = std::chrono::steady_clock::now();
            const PanelType popup = Popup();
            if (popup == PanelType::None) continue;
            answered.push_back(engine::EnumName(popup));
            AnswerNext();
            driver->Wait(0.5f);
            lastNews = std::chrono::steady_clock::now();
        }
        EXPECT_TRUE(GameServices::GetService<PanelsManager>()->BackStack().size() <= 1)
            << "everything has closed";
        return answered;
    }
    void ExpectTrueCounters() {
        driver->Wait(3);
        const auto text = [](auto Player::*value) {
            return framework::StringUtils::FormatBigNumberWithSymbols(
                GameServices::Data(&Root::player, value));
        };
        EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), text(&Player::gems));
        EXPECT_TRUE(driver->Text("TopBar/Bar/Energy").starts_with(text(&Player::energy) + "/"));
    }
    std::vector<std::int64_t> Claimed() {
        std::vector<std::int64_t> gifts;
        for (const Json& request : SentRequests(server, "logged/player/collectgift"))
            gifts.push_back(server::Value(request, "gift_id"));
        return gifts;
    }

private:
    /// They may still be closing.
    std::set<Opening> _answered;
};

TEST_F(HomePopupsTest, AllThatWaitsComesOnceAndOneAfterAnother) {
    Give({13, 10, 9, 8, 7, 7});
    OnServer([](server::World& world, server::Player& wren) {
        world.Happen("newday", wren);
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
    });
    StartAnew();
    EXPECT_EQ(AnswerAll(), (Panels{"SeasonGuildReward", "SeasonGuildReward", "SeasonIndividualReward",
                                   "SeasonGuildTrophy", "SeasonIndividualTrophy", "BossEventReward",
                                   "SeasonStartInfo", "DailyRewards", "EventInfo", "FlashOfferPopup"}));
    const auto claimed = Claimed();
    EXPECT_EQ(claimed.size(), 6u);
    EXPECT_EQ(std::set(claimed.begin(), claimed.end()).size(), 6u);
    EXPECT_EQ(SentRequests(server, "logged/player/collectdailyreward").size(), 1u);
    ExpectTrueCounters();
}

TEST_F(HomePopupsTest, ANewLevelIsCelebratedBeforeTheNextPopupComes) {
    Give({13});
    OnServer([](server::World& world, server::Player& wren) {
        const std::int64_t next = server::Number(server::At(wren.own, {"player", "xp1"}));
        world.Change(wren, server::Nested({"player", "xp"}, next - 1));
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
        world.Happen("newday", wren);
    });
    Start();
    Panels answered = AnswerAll();
    // Who rises may pass somebody in the guild.
    std::erase(answered, "GuildRankingPositionChangedPanel");
    EXPECT_EQ(answered, (Panels{"BossEventReward", "DailyRewards", "LevelUp", "FlashOfferPopup"}));
    ExpectTrueCounters();
}

TEST_F(HomePopupsTest, AnEndedSeasonIsToldBeforeTheNewOneBegins) {
    Start();
    EXPECT_EQ(AnswerAll(), Panels());
    OnServer([](server::World& world, server::Player& wren) { world.Happen("seasonend", wren); });
    Until([this] { return Popup() != PanelType::None; }, 0.02f);
    const Panels answered = AnswerAll();
    EXPECT_EQ(answered.front(), "SeasonGuildReward");
    EXPECT_EQ(answered.back(), "SeasonStartInfo");
    ExpectTrueCounters();
}

TEST_F(HomePopupsTest, TheWayToTheBossIsNotBlockedByTheNextPopup) {
    OnServer([](server::World& world, server::Player& wren) {
        world.Change(wren, Json::Parse(R"({"offers": {"8": {"prm": 1}}})"));
    });
    StartAnew();
    WaitFor(PanelType::SeasonStartInfo);
    Answer(PanelType::SeasonStartInfo);
    WaitFor(PanelType::EventInfo);
    driver->Tap("Content/Go");
    Until([] { return IsShown(PanelType::BossEvent); });
    for (int i = 0; i < 200; ++i) {
        driver->Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_FALSE(IsShown(PanelType::FlashOfferPopup));
    PanelsManager::Show(PanelType::Main);
    EXPECT_EQ(AnswerAll(), Panels{"FlashOfferPopup"});
}

TEST_F(HomePopupsTest, ARefusedClaimLosesNothingAndAKilledGameRepeatsNothing) {
    Give({7});
    OnServer([](server::World& world, server::Player& wren) { world.Happen("newday", wren); });
    Start();
    server.React("logged/player/collectgift", {.error = "not now"});
    server.React("logged/player/collectdailyreward", {.error = "not now"});
    Panels answered = AnswerAll();
    std::ranges::sort(answered);
    EXPECT_EQ(answered, (Panels{"DailyRewards", "SeasonGuildReward", "SeasonGuildReward"}))
        << "the day's reward waits until the player comes home again";
    PanelsManager::Show(PanelType::HeroEdit);
    Until([] { return !IsShown(PanelType::Main); }, 0.02f);
    PanelsManager::Show(PanelType::Main);

    server.React("logged/player/collectdailyreward", {.isSilent = true});
    WaitFor(PanelType::DailyRewards);
    const std::int64_t before = GameServices::Data(&Root::player, &Player::xp);
    Answer(PanelType::DailyRewards);
    Until([this] { return SentRequests(server, "logged/player/collectdailyreward").size() == 2; });
    Start();
    EXPECT_EQ(AnswerAll(), Panels());
    EXPECT_EQ(GameServices::Data(&Root::player, &Player::xp), before + 300);
    EXPECT_EQ(Claimed().size(), 2u);
    ExpectTrueCounters();
}

TEST_F(HomePopupsTest, EachDayHasItsRewardOverTwoWeeksAndAfterADayMissed) {
    OnServer([](server::World& world, server::Player& wren) {
        world.Change(wren, Json::Parse(R"({"player": {"last_claimed_rew_day": 0}})"));
    });
    Start();
    EXPECT_EQ(AnswerAll(), Panels()) << "today's is taken";
    const auto lastDay = [] {
        return +GameServices::Data(&Root::player, &Player::lastClaimedDailyRewardDay);
    };
    for (int day = 1; day <= 9; ++day) {
        SCOPED_TRACE(day);
        OnServer([day](server::World& world, server::Player&) { world.Advance(day == 5 ? 2 * DAY : DAY); });
        PanelsManager::Show(PanelType::HeroEdit);
        Until([] { return !IsShown(PanelType::Main); }, 0.02f);
        GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
        Until([] { return !GameServices::Data(&Root::player, &Player::dailyRewardTaken); });
        PanelsManager::Show(PanelType::Main);
        while (Popup() != PanelType::DailyRewards) {
            driver->Step(1, 0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (Popup() != PanelType::None && Popup() != PanelType::DailyRewards) AnswerNext();
        }
        driver->Wait(2);
        const std::string card = "Days/Day" + std::to_string((day - 1) % 7 + 1);
        driver->Tap(day % 7 == 1 ? "Days/Day2" : "Days/Day1");
        driver->Wait(1);
        EXPECT_EQ(lastDay(), day - 1) << "it is another day's turn";
        driver->Tap(card);
        Until([] { return !IsShown(PanelType::DailyRewards); }, 0.02f);
        EXPECT_EQ(lastDay(), day);
        ExpectTrueCounters();
    }
}

}  // namespace
}  // namespace client
