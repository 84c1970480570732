/*
 * Writes the name of the current server type to the label. Without local data, the old text stays.
 */
#include "client/developers/ServerLabel.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

void ServerLabel::Refresh() {
    if (const auto* const localData = GameServices::LocalData())
        _label->SetText(std::string(engine::EnumName(localData->serverType.Get())));
}

}  // namespace client
