/*
 * Builds the device's services on one engine, with a common folder for those that keep files.
 */
#include "client/app/OutsideServices.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"

namespace client {

// `engine` must already provide its resources, because the store's settings are loaded from them
// here.
OutsideServices::OutsideServices(engine::Engine& engine, const std::filesystem::path& folder,
                                 const platform::HostAccounts& accounts)
    : crashReporter(engine),
      notifications(engine, folder),
      push(engine, folder),
      socialNetwork(engine, folder, accounts.social),
      gamesSignIn(engine, accounts.games),
      store(engine, folder,
            engine.Get<engine::Resources>().Load<platform::HostStoreSettings>("settings/host_store")),
      tracking(engine, folder),
      tuner(engine) {}

}  // namespace client
