#pragma once

#include <span>
#include <string>

namespace tests {

/// Sets an environment variable for all tests of a program. It can't be changed later, because threads read
/// the environment.
///
///     const tests::TestVariable ZONE("TZ", "IST-5:30");  // outside of all functions
struct TestVariable {
    TestVariable(std::string name, std::string value);

    /// Sets all variables. Call this before the first thread starts. Arguments of the form NAME=value take
    /// precedence.
    static void SetAll(std::span<char* const> arguments);

    const std::string value;
};

}  // namespace tests
