/*
 * Runs a single test in a fresh copy of this program and collects its exit status. WaitForSuccess
 * and Kill both end in WaitForEnd, which sets `_process` to 0, so a child is waited for only once
 * and the destructor's Kill then does nothing.
 */
#include "tests/program/TestProcess.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <stdexcept>
#include <system_error>
#include <utility>

namespace tests {
namespace {

/// GoogleTest reports success if the filter matches no test, so check the name first.
bool IsKnown(const std::string& test) {
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int s = 0; s < all.total_test_suite_count(); ++s) {
        const testing::TestSuite& suite = *all.GetTestSuite(s);
        for (int t = 0; t < suite.total_test_count(); ++t)
            if (test == suite.name() + std::string(".") + suite.GetTestInfo(t)->name()) return true;
    }
    return false;
}

}  // namespace

TestProcess::TestProcess(const std::string& test, std::vector<std::string> variables, int output) {
    if (!IsKnown(test)) throw std::invalid_argument("there is no test " + test);
    std::vector<std::string> words = std::move(variables);
    // Variables travel as NAME=value arguments, the form that TestVariable::SetAll reads. One
    // shard in total keeps the test from being skipped if this process is itself a shard.
    words.insert(words.begin(), {"/proc/self/exe", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                                 "--gtest_filter=" + test, "GTEST_TOTAL_SHARDS=1", "GTEST_SHARD_INDEX=0"});
    std::vector<char*> arguments;
    // The pointers lead into `words`, which must not change from here on.
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
    const int problem = posix_spawn(&_process, arguments[0], &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (problem != 0) throw std::system_error(problem, std::generic_category(), test);
}

bool TestProcess::WaitForSuccess() {
    return _process != 0 && WaitForEnd() == 0;
}

bool TestProcess::Kill() {
    if (_process == 0) return false;
    // A child that has ended keeps its id until it is waited for, so the signal can't hit another
    // process.
    kill(_process, SIGKILL);
    const int status = WaitForEnd();
    return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
}

int TestProcess::WaitForEnd() {
    // Stays -1 if waiting fails, which doesn't count as success.
    int status = -1;
    waitpid(std::exchange(_process, 0), &status, 0);
    return status;
}

}  // namespace tests
