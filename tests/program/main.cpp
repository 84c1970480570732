/*
 * Hands the arguments after the program name to `TestVariable` before GoogleTest removes its own
 * flags.
 */
#include <gtest/gtest.h>

#include "tests/program/ExpectedExceptions.h"
#include "tests/program/TestVariable.h"

int main(int count, char** arguments) {
    tests::TestVariable::SetAll({arguments + 1, arguments + count});
    testing::InitGoogleTest(&count, arguments);
    tests::FailAtUnexpectedExceptions();
    return RUN_ALL_TESTS();
}
