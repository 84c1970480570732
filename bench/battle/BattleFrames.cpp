// Measures how long the main thread works in a frame of the battle screen while the dice roll, scores change
// and fighters of both sides strike (no more than 6 ms), and how long a player waits for that screen to open
// (no more than 300 ms).

#include <cstdio>

#include "bench/Timing.h"
#include "client/battle/scene/BattleHero.h"
#include "client/core/GuildBattle.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Log.h"
#include "engine/stage/Camera.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using namespace std::chrono;

constexpr int VISITS = 9;
constexpr int ROLLS = 12;
constexpr int FRAMES_OF_ROLL = 150;
constexpr int FRAMES_BETWEEN_SCORES = 20;
constexpr std::array THREE_SWORDS = {1, 1, 1};
constexpr std::int64_t MATES[] = {1003, 1005, 1010};
constexpr std::int64_t RIVALS[] = {1101, 1104, 1109};

class BattleFrames : public GameOnDevice {
protected:
    BattleFrames() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") { screen = {1080, 2340}; }

    /// Runs a frame and returns how long the main thread worked. Leaves out the drawing itself, which
    /// graphics devices do at the same time.
    double StepTime() {
        const double start = CpuMilliseconds();
        driver->Step();
        const double time = CpuMilliseconds() - start;
        FinishDrawing();
        return time;
    }
    void FinishDrawing() {
        auto& display = driver->Get<engine::Display>();
        if (driver->Sees("Battle/Scene"))
            FinishDrawing(driver->Find<engine::Camera>("Battle/Scene/World/Camera").Target());
        FinishDrawing(nullptr);
        display.SetTarget(nullptr);
    }
    void FinishDrawing(const engine::TexturePtr& target) {
        auto& display = driver->Get<engine::Display>();
        display.SetTarget(target);
        display.Finish();
    }

    /// Whether the battle screen is completely visible, with all its fighters in their own looks.
    bool IsDrawn() {
        if (!driver->Sees("Dice/Roll") || driver->Find<engine::CanvasGroup>("Panels/Battle").Alpha() < 1)
            return false;
        int fighters = 0;
        for (const BattleHero* const hero : driver->Find("Battle/Scene").GetAllInChildren<BattleHero>()) {
            if (hero->FighterId() == 0) continue;
            ++fighters;
            const engine::Node& place = hero->Owner();
            if (place.GetInChildren<HeroRenderer>()->IsLoading() ||
                !place.Get<HeroOffScreenDisabler>()->GetTarget()->IsActive())
                return false;
        }
        return fighters > 0;
    }
    /// Opens the battle screen in real time, as a player does, and returns how many milliseconds that took.
    double Enter() {
        driver->Find("Fight/Go");
        const double time = Milliseconds([this] {
            driver->Tap("Fight/Go");
            for (auto next = steady_clock::now(); !IsDrawn(); std::this_thread::sleep_until(next)) {
                next += duration_cast<steady_clock::duration>(duration<float>(engine::Driver::FRAME_SECONDS));
                driver->Step();
            }
        });
        driver->Wait(1);
        return time;
    }
    void Leave() {
        driver->Tap("BottomMenu/Home");
        driver->Wait(1);
    }

    /// Gives points to several fighters of both sides at once.
    void Score() {
        const GuildBattle battle = GuildBattle::Find();
        server.With([&](server::World& world) {
            for (const auto& side : {MATES, RIVALS})
                for (std::size_t i = 0; i < std::size(MATES); ++i)
                    world.AddScore(battle.battle->id, battle.line, side[i], 20);
        });
    }
};

TEST_F(BattleFrames, MeasuresFramesAndOpening) {
    engine::log::SetEcho(false);
    Start();
    EnterHome();
    Enter();
    std::vector<double> visits;
    for (int i = 0; i < VISITS; ++i) {
        Leave();
        visits.push_back(Enter());
    }
    std::printf("from the tap to the battle screen: median %4.0f ms, worst %4.0f ms\n", Median(visits),
                std::ranges::max(visits));

    std::vector<double> frames;
    for (int roll = 0; roll < ROLLS; ++roll) {
        server.With([](server::World& world) { world.luck.dice.push_back(THREE_SWORDS); });
        driver->Tap("Dice/Roll");
        for (int i = 0; i < FRAMES_OF_ROLL; ++i) {
            if (i % FRAMES_BETWEEN_SCORES == 0) Score();
            frames.push_back(StepTime());
            // Give the server time to send the scores, because it runs in real time.
            std::this_thread::sleep_for(milliseconds(5));
        }
        driver->Wait(1);
    }
    driver->SavePicture(std::filesystem::path(testing::TempDir()) / "battle-frames.png");
    std::ranges::sort(frames);
    std::printf("dice roll and fighters strike: median frame %5.2f ms, 99%% below %5.2f ms, worst %5.2f ms\n",
                frames[frames.size() / 2], frames[frames.size() * 99 / 100], frames.back());
}

}  // namespace
}  // namespace client
