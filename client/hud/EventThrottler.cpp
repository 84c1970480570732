/*
 * Delays each action by a frame and keeps its handle under its owner and event type, so that a
 * later call in the same frame can stop and replace it.
 */
#include "client/hud/EventThrottler.h"

#include <map>
#include <typeindex>

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"

namespace client {

void EventThrottler::OncePerFrame(std::function<void()> action, const engine::Component& owner,
                                  const std::type_info& event) {
    // The calls that were scheduled in the frame `pendingSince`. Those of earlier frames can't be replaced
    // any more.
    static std::map<std::pair<const engine::Component*, std::type_index>, engine::RoutineHandle> pending;
    static int pendingSince = 0;
    const int frame = owner.GetEngine().GetClock().Frame();
    // Stores the current frame and compares the previous one, so the handles are dropped at the
    // first call in a new frame.
    if (std::exchange(pendingSince, frame) != frame) pending.clear();

    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    // A reference into the map: a new key starts with an empty handle, and the assignment below
    // stores the scheduled call for the next caller.
    engine::RoutineHandle& call = pending[{&owner, event}];
    if (call) {
        if (auto* const log = framework::Services::Log())
            log->Info(framework::SafeFormat("Throttling event {0}", engine::TypeName(event)));
        runner->Stop(call);
    }
    call = runner->ScheduleWithFrames(1, std::move(action));
}

}  // namespace client
