#pragma once

#include <sys/types.h>
#include <unistd.h>

#include <string>
#include <vector>

namespace tests {

/// A disabled test of this program in a process of its own, which runs at most as long as this lives.
class TestProcess {
public:
    /// The variables, such as "TZ=PST8", go into its environment; what it prints goes to `output`.
    TestProcess(const std::string& test, std::vector<std::string> variables, int output = STDOUT_FILENO);
    ~TestProcess() { Kill(); }
    TestProcess(const TestProcess&) = delete;
    TestProcess& operator=(const TestProcess&) = delete;

    /// Waits until it has ended by itself.
    bool HasEndedWell();
    /// False when it had ended before.
    bool Kill();

private:
    int WaitForEnd();

    pid_t _process = 0;
};

}  // namespace tests
