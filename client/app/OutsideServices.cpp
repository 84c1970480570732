#include "client/app/OutsideServices.h"

namespace client {

using platform::HostAccounts;

OutsideServices::OutsideServices(engine::Engine& engine, const std::filesystem::path& folder)
    : crashReporter(engine),
      push(engine, folder),
      socialNetwork(engine, folder, HostAccounts::OfThisComputer().social),
      gamesSignIn(engine, HostAccounts::OfThisComputer().games) {}

}  // namespace client
