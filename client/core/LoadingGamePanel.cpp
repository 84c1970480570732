#include "client/core/LoadingGamePanel.h"

#include "client/core/GameServices.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

/// By then all that wakes with the first scene is there.
constexpr int FRAMES_BEFORE_START = 2;

}  // namespace

void LoadingGamePanel::OnEnable() {
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    _start = runner->ScheduleWithFrames(FRAMES_BEFORE_START, [] {
        auto* const game = GameServices::Gameplay();
        if (!game) return;
        if (GameServices::Data()->staticGameSettings) return StartTheGame();
        game->gameActions.GetStartupConfig([](bool) { StartTheGame(); });
    });
}

void LoadingGamePanel::OnDisable() {
    // Two restarts at once must not log in twice.
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_start);
}

void LoadingGamePanel::StartTheGame() {
    const auto& maintenance = GameServices::Data()->maintenanceOn;
    if (maintenance && maintenance->Value() > 0) return;
    GameServices::Gameplay()->gameActions.Start();
}

}  // namespace client
