/*
 * Picks the store address for the device's platform from the game settings and passes it to the
 * system. Nothing happens without settings or the system service, or on platforms other than
 * Android and iOS.
 */
#include "client/start/StorePage.h"

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "framework/core/DeviceInfo.h"
#include "game/model/GameSettings.h"
#include "platform/system/ISystem.h"

namespace client {

void OpenStorePage() {
    using framework::DeviceInfo;
    using framework::Platform;
    const auto* const settings = GameServices::GetService<game::model::GameSettings>();
    auto* const system = engine::Engine::Current().Find<platform::ISystem>();
    if (!settings || !system) return;
    if (DeviceInfo::Platform == Platform::Android) system->OpenAddress(settings->androidStoreUrl);
    if (DeviceInfo::Platform == Platform::IOS) system->OpenAddress(settings->iosStoreUrl);
}

}  // namespace client
