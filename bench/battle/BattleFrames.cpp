// What the main thread works in a frame while two full teams are on the battleground, one of them strikes and
// the other moves along (no more than 3 ms).

#include <cstdio>

#include "bench/Timing.h"
#include "client/battle/scene/BattleLocation.h"
#include "client/core/GameServices.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Log.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

constexpr int FRAMES = 120;
constexpr int ROUNDS = 3;

class BattleFrames : public GameOnDevice {
protected:
    BattleFrames() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") { screen = {1080, 2340}; }

    void Open() {
        Start();
        Until([this] { return driver->Sees("TopBar"); });
        driver->Find("Canvas").SetActive(false);
        engine::Node& stage = driver->GetScene().Create("Stage");
        stage.Add<engine::Canvas>();
        const auto original = driver->Get<engine::Resources>().Load<engine::Template>("battle/scene/line");
        engine::Instantiate(original->Root(), &stage).Get<BattleLocation>()->Setup(0);
    }

    /// A sixth of the players scores at a time.
    void Tell(int round, bool isInitial) {
        using Team = BattleHeroesEventData::Team;
        const auto team = [round](std::int64_t first) {
            Team fighters;
            for (std::int64_t i = 0; i < 5; ++i)
                fighters.push_back(
                    {.id = first + 5 * i, .currentScore = (i + round) % 6 == 0 ? 10 : 0, .lineOwner = true});
            return fighters;
        };
        Team own = team(1003);
        own.push_back({.id = WREN});
        framework::Services::Events()->Rise(
            std::make_shared<BattleHeroesEventData>(1, std::move(own), team(1101), isInitial, 0));
        framework::Services::Events()->Rise(
            std::make_shared<ScoreUpdatedEventData>(10, round % 2 == 0 ? 10 : 30));
    }

    /// Without the drawing itself, which graphics devices do beside the main thread.
    double StepTime() {
        const double start = CpuMilliseconds();
        driver->Step();
        const double time = CpuMilliseconds() - start;
        auto& display = driver->Get<engine::Display>();
        for (const engine::TexturePtr& target :
             {driver->Find<engine::Camera>("World/Camera").Target(), engine::TexturePtr()}) {
            display.SetTarget(target);
            display.Finish();
        }
        return time;
    }
};

TEST_F(BattleFrames, TakeTheirTime) {
    engine::log::SetEcho(false);
    Open();
    Tell(0, true);
    const auto heroes = driver->GetScene().FindAll<HeroRenderer>();
    Until([&heroes] { return std::ranges::none_of(heroes, &HeroRenderer::IsLoading); });
    driver->Wait(1);
    std::vector<std::vector<double>> times(FRAMES);
    for (int round = 0; round < ROUNDS; ++round) {
        Tell(round, false);
        for (std::vector<double>& frame : times) frame.push_back(StepTime());
    }
    driver->SavePicture(std::filesystem::path(testing::TempDir()) / "battle-frames.png");
    std::vector<double> frames;
    for (std::vector<double>& frame : times) frames.push_back(Median(std::move(frame)));
    std::printf("two teams fight: worst frame %6.3f ms, middle one %6.3f ms\n", std::ranges::max(frames),
                Median(frames));
}

}  // namespace
}  // namespace client
