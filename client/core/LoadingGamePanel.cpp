/*
 * Runs the start of the game as a routine while the panel is enabled. `Load` waits for the
 * server's settings and then for the assets, before `StartTheGame` logs in. Independently of that,
 * a critical game state schedules a restart. `OnDisable` stops both routines, so that neither goes
 * on behind another screen.
 */
#include "client/core/LoadingGamePanel.h"

#include "client/core/GameServices.h"
#include "framework/assets/AssetsLoader.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

/// By then all that wakes with the first scene is there.
constexpr int FRAMES_BEFORE_START = 2;
constexpr float SECONDS_BEFORE_NEXT_TRY = 5;

}  // namespace

void LoadingGamePanel::OnEvent(const game::model::GameStateEventData& event) {
    auto* const runner = GameServices::CoroutineRunner();
    if (event.state != game::model::GameState::Critical || !runner) return;
    // Replaces a try that is still pending: critical states at seconds 0 and 3 lead to a single
    // restart at second 8.
    runner->Stop(_nextTry);
    _nextTry = runner->ScheduleWithSeconds(
        [] {
            if (auto* const game = GameServices::Gameplay()) game->gameActions.Restart();
        },
        SECONDS_BEFORE_NEXT_TRY);
}

void LoadingGamePanel::OnEnable() {
    Listen(this);
    if (auto* const runner = GameServices::CoroutineRunner()) _start = runner->Run(Load(), this);
}

void LoadingGamePanel::OnDisable() {
    StopListening(this);
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    // Two restarts at once must not log in twice.
    runner->Stop(_start);
    runner->Stop(_nextTry);
}

engine::Routine LoadingGamePanel::Load() {
    co_await engine::Frames(FRAMES_BEFORE_START);
    auto* const game = GameServices::Gameplay();
    if (!game) co_return;
    if (!GameServices::Data()->staticGameSettings) {
        // Shared with the callback, which may be called after `OnDisable` has stopped this routine
        // and destroyed its variables.
        const auto hasAnswer = std::make_shared<bool>(false);
        // The callback ignores its argument, so any answer ends the wait.
        game->gameActions.GetStartupConfig([hasAnswer](bool) { *hasAnswer = true; });
        // Has a name because GCC 12 destroys the captures of one that has none twice.
        const auto isAnswered = [hasAnswer] { return *hasAnswer; };
        co_await engine::Until(isAnswered);
    }
    if (auto* const assets = GameServices::GetService<framework::AssetsLoader>()) co_await assets->Install();
    StartTheGame();
}

void LoadingGamePanel::StartTheGame() {
    const auto& maintenance = GameServices::Data()->maintenanceOn;
    // A missing node or a value of 0 lets the game start. Otherwise the routine ends here without
    // logging in.
    if (maintenance && maintenance->Value() > 0) return;
    GameServices::Gameplay()->gameActions.Start();
}

}  // namespace client
