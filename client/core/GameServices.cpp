/*
 * Gives the client short ways to the game's services, the state tree and the current time. A
 * service can be missing, so callers must check the pointers for null, and they don't own them.
 * The functions here that build on a service then fall back to false, the local clock or an empty
 * handle.
 */
#include "client/core/GameServices.h"

#include "engine/core/Engine.h"
#include "framework/ui/TutorialManager.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/GameDataWarehouse.h"

namespace client::GameServices {

const game::model::Root* Data() {
    // The same tree, only const, so changes made through Writable are visible here as well.
    return Writable();
}

game::model::Root* Writable() {
    auto* const warehouse = GetService<game::model::GameDataWarehouse>();
    return warehouse ? &warehouse->Data() : nullptr;
}

game::Gameplay* Gameplay() {
    return GetService<game::Gameplay>();
}

game::LocalDataManager* LocalData() {
    return GetService<game::LocalDataManager>();
}

framework::ILocalization* Localization() {
    return GetService<framework::ILocalization>();
}

framework::ICoroutineRunner* CoroutineRunner() {
    return GetService<framework::ICoroutineRunner>();
}

framework::TutorialManager* TutorialManager() {
    return GetService<framework::TutorialManager>();
}

bool IsAnyTutorialActive() {
    const auto* const tutorials = GetService<framework::ITutorialStatus>();
    return tutorials && tutorials->IsAnyTutorialActive();
}

std::int64_t GetCurrentTimestamp() {
    const game::model::Root* const data = Data();
    // Until `serverTimestamp` exists, the local clock stands in, so the time can jump once it is
    // set.
    return data && data->serverTimestamp ? data->serverTimestamp->GetCurrentTimestamp()
                                         : game::model::ServerTimestamp::GetLocalTimestamp();
}

engine::RoutineHandle CallAt(std::int64_t timestamp, std::function<void()> action) {
    auto* const runner = CoroutineRunner();
    // Passes the function itself, not its result, so that the runner can ask for the time again
    // while it waits. Without a runner, `action` is dropped and never runs.
    return runner ? runner->ScheduleWithTimestamp(std::move(action), timestamp, GetCurrentTimestamp)
                  : engine::RoutineHandle();
}

GameCodeName GameName() {
    // Only the exact name matches. Any other, even one that differs just in case, gives the second
    // value.
    return engine::Engine::Current().Config().productName == "The Drovik" ? GameCodeName::TheDrovik
                                                                          : GameCodeName::Tarnwick;
}

}  // namespace client::GameServices
