/*
 * Lets pictures feed fake server updates to the game and postpone steps until a panel is ready.
 * Postponed steps run as routines that share one counted pointer, which shows when the last of
 * them has ended.
 */
#include "client/core/PanelPicture.h"

#include "framework/databinding/Root.h"
#include "game/actions/Gameplay.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Root.h"

namespace client {
namespace {

/// Each action that is still pending for a picture holds a copy, so the use count tells whether all are done.
const auto UNDONE = std::make_shared<int>();

engine::Routine DoWhenReady(PanelType type, std::function<void()> act, std::shared_ptr<int> /*undone*/) {
    const auto isReady = [type] {
        return PanelsManager::GetShowedPanel<GamePanel>(type) &&
               GameServices::Gameplay()->RequestsInProgressCount() == 0;
    };
    // Checks again after the extra second, because a new request may have started or the panel may
    // have gone in the meantime. The wait then starts over.
    do {
        co_await engine::Until(isReady);
        co_await engine::Seconds(1);
    } while (!isReady());
    act();
}

}  // namespace

std::string PanelPicture::Name() const {
    return std::string(engine::EnumName(type)) + (name.empty() ? "" : "-" + std::string(name));
}

void SimulateUpdate(const std::string& update) {
    GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
        {{framework::ReadTree<game::model::Root>(update)}});
}

void SimulateUpdate(const std::string& update, void (*then)()) {
    SimulateUpdate(update);
    GameServices::CoroutineRunner()->ScheduleWithFrames(5, then);
}

void WhenReady(PanelType type, std::function<void()> act) {
    GameServices::CoroutineRunner()->Run(DoWhenReady(type, std::move(act), UNDONE));
}

bool IsAllDone() {
    // The one remaining owner is `UNDONE` itself.
    return UNDONE.use_count() == 1;
}

}  // namespace client
