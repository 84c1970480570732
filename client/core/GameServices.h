#pragma once

#include "framework/core/EventsHub.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/ILocalization.h"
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

/// How screens reach the game. If the service behind a function doesn't exist, the function returns null or
/// an empty value, or does nothing.
namespace GameServices {

template <class TService>
TService* GetService() {
    return framework::FindService<TService>();
}
template <class TService>
void AddService(std::type_identity_t<TService>* service) {
    framework::Services::Add(typeid(TService), service, service);
}
template <class TService>
void RemoveService() {
    framework::Services::Remove(typeid(TService));
}

template <class TData, class TListener>
void Subscribe(TListener* listener) {
    if (auto* const hub = framework::Services::Events()) hub->Subscribe<TData>(listener);
}
template <class TData, class TListener>
void Unsubscribe(TListener* listener) {
    if (auto* const hub = framework::Services::Events()) hub->Unsubscribe<TData>(listener);
}

/// The state tree, for reading.
const game::model::Root* Data();
/// A top-level node, as in `Data(&Root::player)`, or the value of one of its leaves: `Data(&Root::player,
/// &Player::guildId)`. Values are 0 or empty until the server has sent them. A node is null until the server
/// first sends it; a restart empties it, but doesn't make it null again.
template <class TNode>
const TNode* Data(std::shared_ptr<TNode> game::model::Root::*node) {
    const game::model::Root* const data = Data();
    return data ? (data->*node).get() : nullptr;
}
template <class TNode, class TLeaf>
auto Data(std::shared_ptr<TNode> game::model::Root::*node, TLeaf TNode::*leaf) {
    const TNode* const found = Data(node);
    return found ? ValueOf(found->*leaf) : decltype(ValueOf(found->*leaf))();
}
/// The state tree or one of its top-level nodes, for changing it. Screens normally leave that to `Gameplay`.
/// Exceptions are, for example, screens that clear a response after showing it.
game::model::Root* Writable();
template <class TNode>
TNode* Writable(std::shared_ptr<TNode> game::model::Root::*node) {
    game::model::Root* const data = Writable();
    return data ? (data->*node).get() : nullptr;
}
/// Everything that the player can do, most of which sends requests to the server.
game::Gameplay* Gameplay();
game::LocalDataManager* LocalData();
framework::ILocalization* Localization();
framework::ICoroutineRunner* CoroutineRunner();
framework::TutorialManager* TutorialManager();
bool IsAnyTutorialActive();
/// The server's time in seconds, on which the game's timers are based. The device's time until the server has
/// sent its own.
std::int64_t GetCurrentTimestamp();
/// Calls `action` when the server's time has reached `timestamp`, or up to two seconds later, but never
/// within this call.
engine::RoutineHandle CallAt(std::int64_t timestamp, std::function<void()> action);

/// The game is sold in two variants, which differ mainly in the appearance of heroes and guild banners, and
/// in a few screens.
enum class GameCodeName { Tarnwick = 0, TheDrovik = 1 };
GameCodeName GameName();

}  // namespace GameServices
}  // namespace client
