#pragma once

#include <span>
#include <string>

namespace tests {

/// What the environment holds while a program's tests run. Nothing may change it later: threads read it.
///
///     const tests::TestVariable ZONE("TZ", "IST-5:30");  // outside of all functions
struct TestVariable {
    TestVariable(std::string name, std::string value);

    /// Before the first thread. Arguments of the form NAME=value have the last word.
    static void SetAll(std::span<char* const> arguments);

    const std::string value;
};

}  // namespace tests
