/*
 * Turns blocking events into the state of a switch. An event that blocks takes effect at once,
 * while one that unblocks only clears a flag, which the next Update reads to set the switch back
 * to 0. Update also decides whether the waiting sign is active.
 */
#include "client/notices/MessageBlocker.h"

#include "client/core/PanelsManager.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"

namespace client {

void MessageBlocker::Describe(engine::Descriptor<MessageBlocker>& d) {
    d.RequiredFields<&MessageBlocker::_blocker, &MessageBlocker::_waiting>();
    d.Methods<&MessageBlocker::OnTapped>();
}

void MessageBlocker::OnTapped() {
    if (auto* const log = framework::Services::Log())
        log->Info("[MESSAGE_BLOCKER] user input blocked, reason: " + _reason);
}

void MessageBlocker::OnEvent(const game::model::MessageEventData& event) {
    _reason = event.reason;
    _isBlocking = event.block;
    // Waiting for the next Update would leave a moment in which taps still get through.
    if (event.block) _blocker->SetState(1);
    if (auto* const log = framework::Services::Log())
        log->Info(framework::SafeFormat("[MESSAGE_BLOCKER] changed blocking state to: {0}\nreason: {1}",
                                        event.block, _reason));
}

void MessageBlocker::Update() {
    if (!_isBlocking) _blocker->SetState(0);
    // Don't cover the loading screen, which shows the progress itself.
    _waiting->SetActive(!PanelsManager::GetShowedPanel<GamePanel>(PanelType::Loading));
}

}  // namespace client
