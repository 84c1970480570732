#pragma once

#include <string>
#include <string_view>

#include "framework/core/ICustomService.h"
#include "framework/core/LogData.h"

namespace framework {

/// Turns what goes wrong into reports for the developers. For any thread.
class IErrorLogger : public ICustomService {
public:
    /// Goes along with later reports.
    virtual void SetUserData(const std::string& key, const std::string& value) = 0;
    /// Whether such an error is known to be harmless.
    virtual bool IsErrorNeglected(std::string_view error) = 0;
    /// Reports a line of the log, if it is a warning or worse and the first of its kind.
    virtual void SaveIssue(const LogData& line) = 0;
};

}  // namespace framework
