#include "client/app/OutsideServices.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"

namespace client {

using platform::HostAccounts;

OutsideServices::OutsideServices(engine::Engine& engine, const std::filesystem::path& folder)
    : crashReporter(engine),
      notifications(engine, folder),
      push(engine, folder),
      socialNetwork(engine, folder, HostAccounts::OfThisComputer().social),
      gamesSignIn(engine, HostAccounts::OfThisComputer().games),
      store(engine, folder,
            engine.Get<engine::Resources>().Load<platform::HostStoreSettings>("settings/host_store")),
      tracking(engine, folder),
      tuner(engine) {}

}  // namespace client
