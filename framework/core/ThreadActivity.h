#pragma once

#include <mutex>
#include <vector>

#include "framework/core/ITimestampGenerator.h"
#include "framework/core/ThreadPoolThreadInfo.h"

namespace framework {

/// Whether a pooled thread works or waits, and since when.
class ThreadActivity {
public:
    ThreadActivity(const ITimestampGenerator& timestampGenerator, bool storeStatusChange);

    void SetState(ThreadStatus status);
    /// Fills in what it knows.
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
