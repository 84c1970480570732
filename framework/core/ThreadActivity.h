#pragma once

#include <mutex>
#include <vector>

#include "framework/core/ITimestampGenerator.h"
#include "framework/core/ThreadPoolThreadInfo.h"

namespace framework {

/// Whether a pooled thread is working or waiting, and since when.
class ThreadActivity {
public:
    ThreadActivity(const ITimestampGenerator& timestampGenerator, bool storeStatusChange);

    void SetState(ThreadStatus status);
    /// Sets the status, the running time and the history in `info`.
    void Describe(ThreadPoolThreadInfo& info) const;

private:
    const ITimestampGenerator& _timestampGenerator;
    const bool _storeStatusChange;
    mutable std::mutex _sync;
    ThreadStatus _status = ThreadStatus::Unknown;
    double _since = 0;
    std::vector<ThreadStatusChange> _history;
};

}  // namespace framework
