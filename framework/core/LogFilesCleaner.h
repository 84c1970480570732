#pragma once

#include "framework/core/LogIo.h"

namespace framework {

class LogFilesCleaner {
public:
    explicit LogFilesCleaner(LogIo& logIo) : _logIo(logIo) {}

    /// Deletes the oldest log files until `keepLogsAmount` are left, not counting the one of this run.
    /// Returns how many it has deleted.
    int CleanUp(std::size_t keepLogsAmount);

private:
    LogIo& _logIo;
};

}  // namespace framework
