#pragma once

#include <vector>

#include "framework/core/ThreadPoolThreadInfo.h"

namespace framework {

/// Lets tools look at the pooled threads.
class IThreadPoolInfo {
public:
    virtual ~IThreadPoolInfo() = default;

    struct Threads {
        /// The one that is used next comes first.
        std::vector<ThreadPoolThreadInfo> free;
        std::vector<ThreadPoolThreadInfo> inUse;
    };
    virtual Threads GetThreadsInfo() const = 0;
};

}  // namespace framework
