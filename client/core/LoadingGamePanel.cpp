#include "client/core/LoadingGamePanel.h"

#include "client/core/GameServices.h"
#include "framework/assets/AssetsLoader.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

/// By then all that wakes with the first scene is there.
constexpr int FRAMES_BEFORE_START = 2;

}  // namespace

void LoadingGamePanel::OnEnable() {
    if (auto* const runner = GameServices::CoroutineRunner()) _start = runner->Run(Load(), this);
}

void LoadingGamePanel::OnDisable() {
    // Two restarts at once must not log in twice.
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(_start);
}

engine::Routine LoadingGamePanel::Load() {
    co_await engine::Frames(FRAMES_BEFORE_START);
    auto* const game = GameServices::Gameplay();
    if (!game) co_return;
    if (!GameServices::Data()->staticGameSettings) {
        const auto hasAnswer = std::make_shared<bool>(false);
        game->gameActions.GetStartupConfig([hasAnswer](bool) { *hasAnswer = true; });
        co_await engine::Until([hasAnswer] { return *hasAnswer; });
    }
    if (auto* const assets = GameServices::GetService<framework::AssetsLoader>()) co_await assets->Install();
    StartTheGame();
}

void LoadingGamePanel::StartTheGame() {
    const auto& maintenance = GameServices::Data()->maintenanceOn;
    if (maintenance && maintenance->Value() > 0) return;
    GameServices::Gameplay()->gameActions.Start();
}

}  // namespace client
