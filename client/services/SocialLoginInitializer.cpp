/*
 * Creates the platform sign-in with this component as its storage, and removes the service
 * together with the component.
 */
#include "client/services/SocialLoginInitializer.h"

#include "client/core/GameServices.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "framework/services/social/SocialLoginInitializer.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

framework::LocalDataSetting<std::optional<std::string>>* SocialLoginInitializer::SocialLoginUserId() {
    auto* const localData = GameServices::LocalData();
    // Points into the local data itself, and is null while there is none.
    return localData ? &localData->socialLoginUserId : nullptr;
}

void SocialLoginInitializer::Awake() {
    // Without the namespace, the name would mean this class.
    framework::SocialLoginInitializer::Create(this);
}

void SocialLoginInitializer::OnDestroy() {
    GameServices::RemoveService<framework::ISocialLoginManager>();
}

}  // namespace client
