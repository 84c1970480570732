#pragma once

#include <filesystem>

#include "platform/crashes/HostCrashReporter.h"
#include "platform/notifications/HostNotifications.h"
#include "platform/push/HostPush.h"
#include "platform/social/HostGamesSignIn.h"
#include "platform/social/HostSocialNetwork.h"
#include "platform/store/HostStore.h"
#include "platform/tracking/HostTracking.h"
#include "platform/tuner/HostTuner.h"

namespace client {

/// The outside services that this device offers to the game, such as the store, notifications and sign-ins.
/// While this object exists, the engine makes each of them available through its interface.
class OutsideServices {
public:
    /// The services keep their files in `folder`, separate from the game's.
    OutsideServices(engine::Engine& engine, const std::filesystem::path& folder,
                    const platform::HostAccounts& accounts = platform::HostAccounts::OfThisComputer());
    OutsideServices(const OutsideServices&) = delete;
    OutsideServices& operator=(const OutsideServices&) = delete;

    platform::HostCrashReporter crashReporter;
    platform::HostNotifications notifications;
    platform::HostPush push;
    platform::HostSocialNetwork socialNetwork;
    platform::HostGamesSignIn gamesSignIn;
    platform::HostStore store;
    platform::HostTracking tracking;
    platform::HostTuner tuner;
};

}  // namespace client
