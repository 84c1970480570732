#pragma once

#include <string>
#include <vector>

namespace framework {

enum class ThreadStatus { Unknown = 0, Running = 1, Waiting = 2 };

struct ThreadStatusChange {
    /// Milliseconds since the services were created.
    double timestamp;
    ThreadStatus status;
};

/// Information about a pooled thread, for developer tools.
struct ThreadPoolThreadInfo {
    int threadNumber = 0;
    std::string threadName;
    /// The name of the current work, or of the last one.
    std::string currentActionName;
    bool isShutdown = false;
    ThreadStatus status = ThreadStatus::Unknown;
    /// The time since the thread last waited; 0 while it is waiting.
    double runningTimeMilliseconds = 0;
    std::string lastDebugInfo;
    bool isWaitingForNetwork = false;
    /// Only recorded if the thread pool was created with `storeStatusChange`.
    std::vector<ThreadStatusChange> statusChangeHistory;
};

}  // namespace framework
