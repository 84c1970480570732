/*
 * Stores the consent on the device, closes the panel and then calls the callback from its
 * configuration. Without local data, nothing happens and the panel stays open.
 */
#include "client/start/PrivacyPolicyPanel.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

void PrivacyPolicyPanel::Describe(engine::Descriptor<PrivacyPolicyPanel>& d) {
    d.Base<GamePanel>();
    d.Methods<&PrivacyPolicyPanel::Accepted>();
}

void PrivacyPolicyPanel::Accepted() {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    localData->privacyPolicyAccepted.Set(true);
    ForceClose();
    if (_onAccepted) _onAccepted();
}

}  // namespace client
