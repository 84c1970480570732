#include "client/notices/MessageBlocker.h"

#include "framework/core/Format.h"
#include "framework/core/Logger.h"

namespace client {

void MessageBlocker::Describe(engine::Descriptor<MessageBlocker>& d) {
    d.RequiredFields<&MessageBlocker::_blocker>();
    d.Methods<&MessageBlocker::OnTapped>();
}

void MessageBlocker::OnTapped() {
    if (auto* const log = framework::Services::Log())
        log->Info("[MESSAGE_BLOCKER] user input blocked, reason: " + _reason);
}

void MessageBlocker::OnEvent(const game::model::MessageEventData& event) {
    _reason = event.reason;
    _blocker->SetState(event.block ? 1 : 0);
    if (auto* const log = framework::Services::Log())
        log->Info(framework::SafeFormat("[MESSAGE_BLOCKER] changed blocking state to: {0}\nreason: {1}",
                                        event.block, _reason));
}

}  // namespace client
