#pragma once

#include "framework/core/LogIo.h"

namespace framework {

/// Keeps the folder of the log files small.
class LogFilesCleaner {
public:
    explicit LogFilesCleaner(LogIo& logIo) : _logIo(logIo) {}

    /// Removes the oldest until this many are left besides this run's. Answers how many it removed.
    int CleanUp(std::size_t keepLogsAmount);

private:
    LogIo& _logIo;
};

}  // namespace framework
