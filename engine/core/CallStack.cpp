#include "engine/core/CallStack.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <unordered_map>

#include "engine/core/Object.h"

namespace engine {
namespace {

/// Removes the parameter list, which makes names long and says little.
std::string WithoutParameters(std::string function) {
    std::size_t at = function.rfind(')');
    for (int depth = 0; at != std::string::npos; --at) {
        if (function[at] == ')') ++depth;
        if (function[at] == '(' && --depth == 0) break;
        if (at == 0) return function;
    }
    return function.substr(0, at);
}

/// Describes a call, such as "engine::Engine::Step (tarnwick+0x1f3a)". The offset in brackets can be looked
/// up in the program's debug information.
std::string LookUpCall(const void* returnAddress) {
    // Looks up the byte before the return address, because the address itself may already belong to the next
    // function.
    const char* const call = static_cast<const char*>(returnAddress) - 1;
    Dl_info info{};
    if (!dladdr(call, &info) || !info.dli_fname) return "?";
    std::array<char, 32> offset{};
    std::snprintf(offset.data(), offset.size(), "+0x%zx",
                  static_cast<std::size_t>(call - static_cast<const char*>(info.dli_fbase)));
    const std::string place = std::filesystem::path(info.dli_fname).filename().string() + offset.data();
    return info.dli_sname ? WithoutParameters(Demangle(info.dli_sname)) + " (" + place + ")" : place;
}

/// Caches the descriptions, because looking up an address searches all symbols of the program.
std::string DescribeCall(const void* returnAddress) {
    static std::mutex mutex;
    // Never destroyed, because threads may log until the program ends.
    static auto& known = *new std::unordered_map<const void*, std::string>();
    const std::lock_guard lock(mutex);
    std::string& description = known[returnAddress];
    if (description.empty()) description = LookUpCall(returnAddress);
    return description;
}

}  // namespace

CallStack CallStack::Capture() {
    constexpr int DEPTH = 32;
    std::array<void*, DEPTH> addresses{};
    const int count = backtrace(addresses.data(), DEPTH);
    CallStack stack;
    // Leaves out this function itself.
    if (count > 1) stack._addresses.assign(addresses.begin() + 1, addresses.begin() + count);
    return stack;
}

std::string CallStack::ToText() const {
    std::string text;
    for (const void* address : _addresses) text.append(DescribeCall(address)).append("\n");
    return text;
}

}  // namespace engine
