/*
 * Raises the blocker when a soft reload starts and lowers it along one of two paths. Normally the
 * end of the reload subscribes to the next login, and that login starts a routine which waits for
 * the pending requests. A critical error, a hard reload, maintenance or a required update lowers
 * it at once instead. The blocker's switch also tells the later steps whether there is anything to
 * lower.
 */
#include "client/start/ReloadInfo.h"

#include "client/core/PanelsManager.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"

namespace client {

using game::model::GameState;
using game::model::PlayerLoggedInEventData;

void ReloadInfo::Describe(engine::Descriptor<ReloadInfo>& d) {
    d.RequiredFields<&ReloadInfo::_blocker>();
    d.Fields<&ReloadInfo::_checkDelayFrames>();
}

void ReloadInfo::OnEvent(const game::model::GameStateEventData& event) {
    switch (event.state) {
        case GameState::SoftReloadStarted:
            return Enable();
        case GameState::SoftReloadFinished:
            // A login before this point doesn't start the waiting, because the subscription begins
            // only here.
            if (_blocker->State() != 0) GameServices::Subscribe<PlayerLoggedInEventData>(this);
            return;
        case GameState::Critical:
            return Disable("critical");
        case GameState::HardReloadFinished:
            return Disable("hard reload");
        // These states have their own screens, and no login follows them.
        case GameState::Maintenance:
            return Disable("maintenance");
        case GameState::UpdateRequired:
            return Disable("update required");
        default:
            return;
    }
}

void ReloadInfo::OnEvent(const PlayerLoggedInEventData&) {
    GameServices::Unsubscribe<PlayerLoggedInEventData>(this);
    if (_blocker->State() != 0) _waiting = StartRoutine(DisableWhenAnswered());
}

void ReloadInfo::Awake() {
    Listen(this);
}

void ReloadInfo::Enable() {
    // The routine of an earlier reload may still be waiting and would lower the blocker in the
    // middle of this one.
    StopRoutine(_waiting);
    // Don't cover the loading screen, which shows the progress itself.
    if (PanelsManager::GetShowedPanel<GamePanel>(PanelType::Loading)) return;
    framework::Services::Log()->Info("reload info: enable");
    _blocker->SetState(1);
}

void ReloadInfo::Disable(std::string_view reason) {
    StopRoutine(_waiting);
    framework::Services::Log()->Info(framework::SafeFormat("reload info: disable ({0})", reason));
    _blocker->SetState(0);
}

engine::Routine ReloadInfo::DisableWhenAnswered() {
    const auto* const game = GameServices::Gameplay();
    // Pausing before the first check gives the login's follow-up requests time to be sent. With a
    // delay of 10, the checks come after 10 frames, 20 frames and so on.
    do co_await engine::Frames(_checkDelayFrames);
    while (game && game->RequestsInProgressCount() > 0);
    framework::Services::Log()->Info("reload info: disable");
    _blocker->SetState(0);
}

}  // namespace client
