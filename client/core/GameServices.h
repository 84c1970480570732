#pragma once

#include "framework/core/EventsHub.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ILocalization.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {
class TutorialManager;
}

namespace game {
class Gameplay;
class LocalDataManager;
namespace model {
class Root;
}
}  // namespace game

namespace client {

/// What screens reach the game through. Each answer is null, and each call does nothing, as long as the
/// service in question isn't there.
namespace GameServices {

/// The locator, without the error that asking for a missing one gives.
inline framework::ServiceLocator* Locator() {
    return framework::Services::Initialized() ? framework::Services::Core() : nullptr;
}

template <class TService>
TService* GetService() {
    return framework::FindService<TService>();
}
template <class TService>
void AddService(std::type_identity_t<TService>* service) {
    if (auto* const locator = Locator()) locator->AddService<TService>(service);
}
template <class TService>
void RemoveService() {
    if (auto* const locator = Locator()) locator->RemoveService<TService>();
}

template <class TData, class TListener>
void Subscribe(TListener* listener) {
    if (auto* const locator = Locator()) locator->EventsHub().Subscribe<TData>(listener);
}
template <class TData, class TListener>
void Unsubscribe(TListener* listener) {
    if (auto* const locator = Locator()) locator->EventsHub().Unsubscribe<TData>(listener);
}

/// The state tree.
game::model::Root* Data();
/// The requests.
game::Gameplay* Gameplay();
game::LocalDataManager* LocalData();
framework::ILocalization* Localization();
framework::ICoroutineRunner* CoroutineRunner();
framework::TutorialManager* TutorialManager();
/// The server's time, by which all timers run; the device's as long as the server hasn't told it.
std::int64_t GetCurrentTimestamp();

/// The game is sold in two variants, which differ in how heroes look and in a few screens.
enum class GameCodeName { Tarnwick = 0, TheDrovik = 1 };
GameCodeName GameName();

}  // namespace GameServices
}  // namespace client
