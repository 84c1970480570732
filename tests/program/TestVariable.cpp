#include "tests/program/TestVariable.h"

#include <cstdlib>
#include <ctime>
#include <map>

namespace tests {
namespace {

std::map<std::string, std::string>& Variables() {
    // These defaults make tests independent of the desktop that they run on. The engine would set
    // EGL_PLATFORM itself, which isn't safe once there are other threads.
    static std::map<std::string, std::string> variables{{"LC_ALL", "C.UTF-8"},
                                                        {"TZ", "UTC0"},
                                                        {"TARNWICK_ACCOUNTS", ""},
                                                        {"DBUS_SESSION_BUS_ADDRESS", "disabled:"},
                                                        {"EGL_PLATFORM", "surfaceless"}};
    return variables;
}

}  // namespace

TestVariable::TestVariable(std::string name, std::string wanted) : value(std::move(wanted)) {
    Variables()[std::move(name)] = value;
}

void TestVariable::SetAll(std::span<char* const> arguments) {
    for (const std::string argument : arguments)
        if (const std::size_t sign = argument.find('='); sign != std::string::npos && argument[0] != '-')
            Variables()[argument.substr(0, sign)] = argument.substr(sign + 1);
    for (const auto& [name, text] : Variables()) setenv(name.c_str(), text.c_str(), 1);
    tzset();
}

}  // namespace tests
