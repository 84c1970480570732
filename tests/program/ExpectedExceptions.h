#pragma once

#include <string>

namespace tests {

/// The engine catches what the game throws and goes on. From now on that fails the test which is running ...
void FailAtUnexpectedExceptions();
/// ... unless it has called this: for those whose text contains `part`, up to the end of its fixture.
void ExpectExceptions(std::string part = "");

}  // namespace tests
