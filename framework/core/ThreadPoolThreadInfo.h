#pragma once

#include <string>
#include <vector>

namespace framework {

enum class ThreadStatus { Unknown = 0, Running = 1, Waiting = 2 };

struct ThreadStatusChange {
    /// In milliseconds since the start.
    double timestamp;
    ThreadStatus status;
};

/// What tools show of a pooled thread.
struct ThreadPoolThreadInfo {
    int threadNumber = 0;
    std::string threadName;
    /// What it does, or did last.
    std::string currentActionName;
    bool isShutdown = false;
    ThreadStatus status = ThreadStatus::Unknown;
    /// Since it last waited; 0 while it waits.
    double runningTimeMilliseconds = 0;
    std::string lastDebugInfo;
    bool isWaitingForNetwork = false;
    /// Kept only where the pool is asked to.
    std::vector<ThreadStatusChange> statusChangeHistory;
};

}  // namespace framework
