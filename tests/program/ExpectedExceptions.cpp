/*
 * Makes a test fail when the engine logs an exception that the test hasn't announced. Listeners
 * for all threads compare the message with the test and text stored by ExpectExceptions, under a
 * mutex.
 */
#include "tests/program/ExpectedExceptions.h"

#include <gtest/gtest.h>

#include <mutex>

#include "engine/core/Log.h"

namespace tests {
namespace {

std::mutex mutex;
const testing::TestInfo* expectingTest = nullptr;
std::string expectedPart;

const testing::TestInfo* CurrentTest() {
    return testing::UnitTest::GetInstance()->current_test_info();
}

bool IsExpected(const std::string& text) {
    const std::lock_guard lock(mutex);
    // An expectation lapses with its test, and an empty part matches every text. The null check
    // matters between tests, when CurrentTest is null too.
    return expectingTest && expectingTest == CurrentTest() && text.find(expectedPart) != std::string::npos;
}

void FailIfUnexpected(const engine::log::Message& message) {
    if (message.kind == engine::LogKind::Exception && !IsExpected(message.text))
        ADD_FAILURE() << "an exception was caught: " << message.text << '\n' << message.context;
}

}  // namespace

void FailAtUnexpectedExceptions() {
    engine::log::AddMainThreadListener(FailIfUnexpected);
    engine::log::AddOtherThreadsListener(FailIfUnexpected);
}

void ExpectExceptions(std::string part) {
    const std::lock_guard lock(mutex);
    expectingTest = CurrentTest();
    expectedPart = std::move(part);
}

}  // namespace tests
