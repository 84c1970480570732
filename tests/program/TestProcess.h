#pragma once

#include <sys/types.h>
#include <unistd.h>

#include <string>
#include <vector>

namespace tests {

/// Runs a disabled test of this program in a separate process. The destructor kills the process if it is
/// still running.
class TestProcess {
public:
    /// `variables`, such as "TZ=PST8", are added to the process's environment. `output` is the file
    /// descriptor that it prints to.
    TestProcess(const std::string& test, std::vector<std::string> variables, int output = STDOUT_FILENO);
    ~TestProcess() { Kill(); }
    TestProcess(const TestProcess&) = delete;
    TestProcess& operator=(const TestProcess&) = delete;

    /// Waits until the process has ended, and returns whether its test has passed.
    bool WaitForSuccess();
    /// Kills the process. False if it had already ended.
    bool Kill();

private:
    int WaitForEnd();

    pid_t _process = 0;
};

}  // namespace tests
