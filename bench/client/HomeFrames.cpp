// What the main thread works in the frames of the first screen: at rest, and while gains of all kinds fly
// into the top bar, its numbers count and a toast comes and goes. No frame may take more than 4 ms.

#include <cstdio>

#include "bench/Timing.h"
#include "client/core/GameServices.h"
#include "client/core/UpdateEvents.h"
#include "engine/core/Log.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

constexpr int FRAMES = 150;
constexpr int ROUNDS = 15;
constexpr engine::Vec2 MIDDLE{360, 640};

class HomeFrames : public GameOnDevice {
protected:
    /// Of each frame the middle one of all rounds counts.
    void Report(const char* what, const std::function<void()>& begin) {
        std::vector<std::vector<double>> times(FRAMES);
        for (int round = 0; round < ROUNDS; ++round) {
            begin();
            for (std::vector<double>& frame : times) {
                const double start = CpuMilliseconds();
                driver->Step();
                driver->Get<engine::Display>().Finish();
                frame.push_back(CpuMilliseconds() - start);
            }
            // Until the toast has gone.
            driver->Wait(3);
        }
        std::vector<double> frames;
        for (std::vector<double>& frame : times) frames.push_back(Median(std::move(frame)));
        const auto worst = std::ranges::max_element(frames);
        std::printf("%-20s worst frame %6.3f ms (number %d), middle one %6.3f ms\n", what, *worst,
                    static_cast<int>(worst - frames.begin()), Median(frames));
    }

    /// The server tells of more of everything and of a gift, and a screen lets it fly at once.
    void Win() {
        using game::model::RaiseEvent;
        using server::Json;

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
        GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
            {{framework::ReadTree<game::model::Root>(update.Write())}});
        driver->Step(2);
        const std::int32_t number = player.UpdateNumber();
        RaiseEvent<EnergyUpdateExecute>(number, MIDDLE, true);
        RaiseEvent<XpUpdateExecute>(number, MIDDLE, true);
        RaiseEvent<GemsUpdateExecute>(number, MIDDLE);
        RaiseEvent<ShieldsUpdateExecute>(number, MIDDLE);
    }

    int _gifts = 0;
};

TEST_F(HomeFrames, TakeTheirTime) {
    engine::log::SetEcho(false);
    Start();
    Until([this] { return driver->Sees("TopBar"); });
    driver->Wait(3);
    Report("at rest", [] {});
    Report("gains and a toast", [this] { Win(); });
}

}  // namespace
}  // namespace client
