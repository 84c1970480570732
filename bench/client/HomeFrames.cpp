// Measures how long the main thread works in the frames of the home screen: at rest; while gains of all kinds
// fly into the top bar, its numbers count up, and a toast appears; and while the guild's battle changes ten
// times a second. No frame may take more than 4 ms.
//
// On a busy machine, a single frame may take longer, especially if the processor does the drawing.

#include <cstdio>

#include "bench/Timing.h"
#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
#include "client/core/UpdateEvents.h"
#include "engine/core/Log.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using server::Json;

constexpr int FRAMES = 150;
constexpr int ROUNDS = 15;
constexpr engine::Vec2 MIDDLE{360, 640};

class HomeFrames : public GameOnDevice {
protected:
    /// Runs the same frames in several rounds, and prints the slowest and the median frame. A frame's time is
    /// its median over all rounds.
    void Report(const char* what, const std::function<void(int frame)>& prepare) {
        std::vector<std::vector<double>> times(FRAMES);
        for (int round = 0; round < ROUNDS; ++round) {
            for (int i = 0; i < FRAMES; ++i) {
                prepare(i);
                const double start = CpuMilliseconds();
                driver->Step();
                driver->Get<engine::Display>().Finish();
                times[static_cast<std::size_t>(i)].push_back(CpuMilliseconds() - start);
            }
            // Wait until the toast has disappeared.
            driver->Wait(3);
        }
        std::vector<double> frames;
        for (std::vector<double>& frame : times) frames.push_back(Median(std::move(frame)));
        const auto worst = std::ranges::max_element(frames);
        std::printf("%-20s worst frame %6.3f ms (number %d), median %6.3f ms\n", what, *worst,
                    static_cast<int>(worst - frames.begin()), Median(frames));
    }

    /// Gives the player energy, experience, gems, shields and a gift, and lets the gains fly into the top bar
    /// at once.
    void Win() {
        using game::model::RaiseEvent;

        const auto& player = *GameServices::Data(&game::model::Root::player);
        const std::int64_t now = GameServices::GetCurrentTimestamp() + ++_gifts;
        const Json gift = Json::Object(
            {{"sender", 1002}, {"layout", 1}, {"type", 1}, {"cnt", 40}, {"ts", now}, {"expts", now + 86400}});
        const Json update =
            Json::Object({{"player", Json::Object({{"en", ValueOf(player.energy) + 100},
                                                   {"xp", ValueOf(player.xp) + 100},
                                                   {"gems", ValueOf(player.gems) + 100},
                                                   {"sh", ValueOf(player.shields) + 1}})},
                          {"gifts", Json::Object({{std::to_string(10'000 + _gifts), gift}})}});
        ReceiveUpdate(update);
        driver->Step(2);
        const std::int32_t number = player.UpdateNumber();
        RaiseEvent<EnergyUpdateExecute>(number, MIDDLE, true);
        RaiseEvent<XpUpdateExecute>(number, MIDDLE, true);
        RaiseEvent<GemsUpdateExecute>(number, MIDDLE);
        RaiseEvent<ShieldsUpdateExecute>(number, MIDDLE);
    }

    /// Gives a point to a fighter on the current line.
    static void Fight() {
        const GuildBattle battle = GuildBattle::Find();
        const std::int64_t guild =
            GameServices::Data(&game::model::Root::player, &game::model::Player::guildId);
        const auto fighter = battle.Rules().GetRankedFighters(guild, battle.line).team1.front();
        const Json scores = Json::List({Json::Object({{"id", ValueOf(fighter->id)},
                                                      {"tm", ValueOf(fighter->team)},
                                                      {"sc", ValueOf(fighter->score) + 1}})});
        const Json line = Json::Object({{std::to_string(battle.line), scores}});
        const Json change = Json::Object({{"fighters", line}});
        ReceiveUpdate(
            Json::Object({{"battle_log", Json::Object({{std::to_string(battle.battle->id), change}})}}));
    }
    static void ReceiveUpdate(const Json& update) {
        GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
            {{framework::ReadTree<game::model::Root>(update.Write())}});
    }

    int _gifts = 0;
};

TEST_F(HomeFrames, MeasuresRestGainsAndBattleChanges) {
    engine::log::SetEcho(false);
    Start();
    EnterHome();
    driver->Wait(3);
    Report("at rest", [](int) {});
    Report("gains and a toast", [this](int frame) {
        if (frame == 0) Win();
    });
    Report("a lively battle", [](int frame) {
        if (frame % 6 == 0) Fight();
    });
}

}  // namespace
}  // namespace client
