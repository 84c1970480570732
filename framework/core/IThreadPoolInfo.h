#pragma once

#include <vector>

#include "framework/core/ThreadPoolThreadInfo.h"

namespace framework {

/// Information about the pooled threads, for developer tools.
class IThreadPoolInfo {
public:
    virtual ~IThreadPoolInfo() = default;

    struct Threads {
        /// Idle threads. The first one is the next to be used.
        std::vector<ThreadPoolThreadInfo> free;
        std::vector<ThreadPoolThreadInfo> inUse;
    };
    virtual Threads GetThreadsInfo() const = 0;
};

}  // namespace framework
