/*
 * Lets work pause, and lets other threads wake or cancel it. Both Wait functions lead to Sleep,
 * which returns false once a shutdown is requested. Each step also leaves a debug text that tells
 * what the work did last.
 */
#include "framework/core/ThreadRun.h"

#include "framework/core/Format.h"

namespace framework {

bool ThreadRun::Wait(std::string_view debugInfo) {
    return Sleep("Wait() : " + std::string(debugInfo), std::nullopt);
}

bool ThreadRun::Wait(int milliseconds, std::string_view debugInfo) {
    std::string text = SafeFormat("{0}({1}) : {2}", "Wait", milliseconds, debugInfo);
    // Waits of zero or less return at once, without using up a pending Resume.
    if (milliseconds >= 1) return Sleep(std::move(text), std::chrono::milliseconds(milliseconds));
    SetDebugInfo(std::move(text) + " => neglected because of negative wait time");
    return !IsShutdown();
}

void ThreadRun::Resume(std::string_view debugInfo) {
    const std::lock_guard lock(_sync);
    _lastDebugInfo.assign("Resume() : ").append(debugInfo);
    // The flag stays set until a Sleep uses it up, so a Resume that comes before the wait isn't
    // lost. Several in a row count as one.
    _isResumed = true;
    _resumed.notify_one();
}

void ThreadRun::Shutdown() {
    // The stop request must come first: a Sleep woken before it could see no shutdown and return
    // true.
    _cancellation.request_stop();
    Resume("shutdown");
}

void ThreadRun::NetworkRequestWait() {
    _isWaitingForNetwork = true;
    SetDebugInfo("NetworkRequestWait()");
    _activity->SetState(ThreadStatus::Waiting);
}

void ThreadRun::NetworkRequestResume() {
    _isWaitingForNetwork = false;
    SetDebugInfo("NetworkRequestResume()");
    _activity->SetState(ThreadStatus::Running);
}

std::string ThreadRun::LastDebugInfo() const {
    const std::lock_guard lock(_sync);
    return _lastDebugInfo;
}

bool ThreadRun::Sleep(std::string debugInfo, std::optional<std::chrono::milliseconds> limit) {
    std::unique_lock lock(_sync);
    _lastDebugInfo = std::move(debugInfo);
    if (IsShutdown()) {
        _lastDebugInfo += " => neglected because of shutdown";
        return false;
    }
    _activity->SetState(ThreadStatus::Waiting);
    const auto isResumed = [this] { return _isResumed; };
    if (limit) {
        _resumed.wait_for(lock, *limit, isResumed);
    } else {
        _resumed.wait(lock, isResumed);
    }
    // A wait that runs out of time ends like a resumed one and returns true, so callers can't tell
    // the two apart.
    _isResumed = false;
    if (IsShutdown()) return false;
    _activity->SetState(ThreadStatus::Running);
    return true;
}

void ThreadRun::SetDebugInfo(std::string debugInfo) {
    const std::lock_guard lock(_sync);
    _lastDebugInfo = std::move(debugInfo);
}

}  // namespace framework
