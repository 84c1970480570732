#include "client/core/PanelPicture.h"

#include "client/core/GameServices.h"
#include "framework/databinding/Root.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Root.h"

namespace client {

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

}  // namespace client
