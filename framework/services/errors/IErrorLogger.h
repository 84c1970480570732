#pragma once

#include <string>
#include <string_view>

#include "framework/core/ICustomService.h"
#include "framework/core/LogData.h"

namespace framework {

/// Reports errors to the developers. Can be used on any thread.
class IErrorLogger : public ICustomService {
public:
    /// Adds this value to all later error records. It is sent to the crash-reporting service, but not to the
    /// game's server.
    virtual void SetUserData(const std::string& key, const std::string& value) = 0;
    /// Whether the error is known to be harmless, so that it isn't reported.
    virtual bool IsErrorNeglected(std::string_view error) = 0;
    /// Reports a line of the log if it is a warning or worse. Leaves out harmless errors and, by default,
    /// those that have already been reported in this run.
    virtual void SaveIssue(const LogData& line) = 0;
};

}  // namespace framework
