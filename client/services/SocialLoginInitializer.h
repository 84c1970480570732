#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/services/social/ISocialLoginStorage.h"

namespace client {

/// Sets up the platform's sign-in, which stores the id of its user in the game's settings.
class SocialLoginInitializer final : public engine::Component, public framework::ISocialLoginStorage {
public:
    static void Describe(engine::Descriptor<SocialLoginInitializer>&) {}

    framework::LocalDataSetting<std::optional<std::string>>* SocialLoginUserId() override;

private:
    void Awake() override;
    void OnDestroy() override;
};

}  // namespace client
