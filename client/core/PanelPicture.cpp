#include "client/core/PanelPicture.h"

#include "client/core/PanelsManager.h"
#include "framework/databinding/Root.h"
#include "game/actions/Gameplay.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Root.h"

namespace client {
namespace {

engine::Routine DoWhenReady(PanelType type, std::function<void()> act) {
    while (!PanelsManager::GetShowedPanel<GamePanel>(type) ||
           GameServices::Gameplay()->RequestsInProgressCount() > 0)
        co_await engine::NextFrame();
    co_await engine::Seconds(1);
    act();
}

}  // namespace

std::string PanelPicture::Name() const {
    return std::string(engine::EnumName(type)) + (name.empty() ? "" : "-" + std::string(name));
}

void TellGame(const std::string& update) {
    GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
        {{framework::ReadTree<game::model::Root>(update)}});
}

void TellGame(const std::string& update, void (*then)()) {
    TellGame(update);
    GameServices::CoroutineRunner()->ScheduleWithFrames(5, then);
}

void WhenReady(PanelType type, std::function<void()> act) {
    GameServices::CoroutineRunner()->Run(DoWhenReady(type, std::move(act)));
}

}  // namespace client
