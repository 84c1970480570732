/*
 * Adds the components of the game's start to the engine's type registry in one call. The list
 * holds component types only, so the free function that opens the store page has no entry,
 * although UpdateAvailablePanel uses it.
 */
#include "client/core/Registration.h"

#include "client/start/AppTracking.h"
#include "client/start/GameUpdateRequiredPanel.h"
#include "client/start/LoadingGamePanel.h"
#include "client/start/MaintenanceUpcoming.h"
#include "client/start/PrivacyPolicyPanel.h"
#include "client/start/ReloadInfo.h"
#include "client/start/ServerMaintenancePanel.h"
#include "client/start/SocialLoginPanel.h"
#include "client/start/UpdateAvailablePanel.h"
#include "client/start/UpdateChecker.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterStart(engine::TypeRegistry& types) {
    types.Add<AppTracking, GameUpdateRequiredPanel, LoadingGamePanel, MaintenanceUpcoming, PrivacyPolicyPanel,
              ReloadInfo, ServerMaintenancePanel, SocialLoginPanel, UpdateAvailablePanel, UpdateChecker>();
}

}  // namespace client
