#include "client/developers/ServerLabel.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

void ServerLabel::OnEnable() {
    if (const auto* const localData = GameServices::LocalData()) Show(localData->serverType.Get());
}

}  // namespace client
