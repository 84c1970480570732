#pragma once

#include <string>

namespace tests {

/// The engine catches and logs exceptions of the game. After this call, each of them makes the running test
/// fail unless the test has called `ExpectExceptions`.
void FailAtUnexpectedExceptions();
/// Accepts exceptions whose text contains `part` until the current test has ended, including the teardown of
/// its fixture.
void ExpectExceptions(std::string part = "");

}  // namespace tests
