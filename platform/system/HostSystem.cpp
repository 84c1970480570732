#include "platform/system/HostSystem.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <strings.h>
#include <unistd.h>

#include <algorithm>
#include <string_view>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/Display.h"

namespace platform {
namespace {

bool IsForBrowserOrMail(const std::string& address) {
    constexpr std::string_view BEGINNINGS[] = {"http://", "https://", "mailto:"};
    return std::ranges::any_of(BEGINNINGS, [&](std::string_view beginning) {
        return strncasecmp(address.c_str(), beginning.data(), beginning.size()) == 0;
    });
}

}  // namespace

HostSystem::HostSystem(engine::Engine& engine) : _engine(engine) {
    _engine.Provide<ISystem>(*this);
}

HostSystem::~HostSystem() {
    _engine.Withdraw<ISystem>();
}

bool HostSystem::OpenAddress(const std::string& address) {
    // The address may come from a downloaded file, and opening some kinds of addresses starts programs.
    if (!IsForBrowserOrMail(address)) {
        engine::log::Warning("Not opened, because it is neither a web nor a mail address: " + address);
        return false;
    }
    // A browser that is started here may outlive the game. It must not inherit the game's locks and
    // connections, since it would keep them open.
    close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
    auto* const display = _engine.Find<engine::Display>();
    return display && display->OpenAddress(address);
}

bool HostSystem::ShareText(const std::string& /*title*/, const std::string& /*text*/) {
    engine::log::Warning("This computer has no share sheet");
    return false;
}

void HostSystem::KeepScreenOn(bool keepsOn) {
    if (auto* const display = _engine.Find<engine::Display>()) display->KeepScreenOn(keepsOn);
}

void HostSystem::Quit() {
    _engine.Quit();
}

NetworkReachability HostSystem::GetReachability() const {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return NetworkReachability::NotReachable;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const bool isUp = (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING);
        const bool isInternet =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        if (isUp && isInternet && !(one->ifa_flags & IFF_LOOPBACK))
            return NetworkReachability::ReachableViaLocalAreaNetwork;
    }
    return NetworkReachability::NotReachable;
}

}  // namespace platform
