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

/// What screens reach the game through. Each answer is null, and each call does nothing, as long as the
/// service in question isn't there.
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
/// One of its nodes, `Data(&Root::player)`, or what a leaf of it holds: `Data(&Root::player,
/// &Player::guildId)` is 0 as long as the player or the guild isn't known.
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
/// The state tree or one of its nodes, for changing it. Screens normally leave that to `Gameplay`. The
/// exceptions call this function, such as a screen that clears a response after showing it.
game::model::Root* Writable();
template <class TNode>
TNode* Writable(std::shared_ptr<TNode> game::model::Root::*node) {
    game::model::Root* const data = Writable();
    return data ? (data->*node).get() : nullptr;
}
/// The requests.
game::Gameplay* Gameplay();
game::LocalDataManager* LocalData();
framework::ILocalization* Localization();
framework::ICoroutineRunner* CoroutineRunner();
framework::TutorialManager* TutorialManager();
bool IsAnyTutorialActive();
/// The server's time, by which all timers run; the device's as long as the server hasn't told it.
std::int64_t GetCurrentTimestamp();
/// Calls when that time has come, up to two seconds later, and never within this call.
engine::RoutineHandle CallAt(std::int64_t timestamp, std::function<void()> action);

/// The game is sold in two variants, which differ in how heroes look and in a few screens.
enum class GameCodeName { Tarnwick = 0, TheDrovik = 1 };
GameCodeName GameName();

}  // namespace GameServices
}  // namespace client
