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

/// What others provide for the game on this device: its store, notifications, sign-ins and the like. The
/// engine knows each by its interface while this lives.
class OutsideServices {
public:
    /// The folder is where they keep what is theirs, apart from the game's own files.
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
