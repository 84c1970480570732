/*
 * Keeps a thread's latest status together with the time it was set. One lock guards both, so
 * Describe reports a matching pair.
 */
#include "framework/core/ThreadActivity.h"

namespace framework {

ThreadActivity::ThreadActivity(const ITimestampGenerator& timestampGenerator, bool storeStatusChange)
    : _timestampGenerator(timestampGenerator), _storeStatusChange(storeStatusChange) {}

void ThreadActivity::SetState(ThreadStatus status) {
    const std::lock_guard lock(_sync);
    _status = status;
    // The time restarts even if the status stays the same, so the running time counts from the
    // latest call.
    _since = _timestampGenerator.GetMillisecondsFromStartupDouble();
    if (_storeStatusChange) _history.push_back({_since, status});
}

void ThreadActivity::Describe(ThreadPoolThreadInfo& info) const {
    const std::lock_guard lock(_sync);
    info.status = _status;
    if (_status == ThreadStatus::Running)
        info.runningTimeMilliseconds = _timestampGenerator.GetMillisecondsFromStartupDouble() - _since;
    info.statusChangeHistory = _history;
}

}  // namespace framework
