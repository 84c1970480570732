/*
 * Enters the types behind the client's services in the engine's type registry, in one function
 * that the caller runs with its own registry. Components and settings take separate paths, the
 * first through Add and the second through AddAssets.
 */
#include "client/core/Registration.h"

#include "client/services/AnalyticsInitializer.h"
#include "client/services/AudioManager.h"
#include "client/services/BugReporterInitializer.h"
#include "client/services/DeepLinksManager.h"
#include "client/services/ErrorLoggerInitializer.h"
#include "client/services/GamePerformanceManager.h"
#include "client/services/NotificationsInitializer.h"
#include "client/services/PaymentBlocker.h"
#include "client/services/SocialLoginInitializer.h"
#include "client/services/StoreInitializer.h"
#include "client/services/TapSounds.h"
#include "engine/data/TypeRegistry.h"
#include "framework/services/analytics/AppsFlyerSettings.h"
#include "framework/services/audio/PlayAudio.h"
#include "framework/services/location/IpStackSettings.h"
#include "platform/store/HostStoreSettings.h"

namespace client {

void RegisterServices(engine::TypeRegistry& types) {
    types.Add<AnalyticsInitializer, AudioManager, BugReporterInitializer, DeepLinksManager,
              ErrorLoggerInitializer, GamePerformanceManager, NotificationsInitializer, PaymentBlocker,
              SocialLoginInitializer, StoreInitializer, TapSounds>();
    // These types come from the framework, but are registered here together with the client's own.
    types.Add<framework::BugReporterScreen, framework::PlayAudio>();
    // A settings type belongs in this call rather than in Add. The list mixes types of the client,
    // the framework and the platform layer.
    types.AddAssets<AudioSettings, framework::AppsFlyerSettings, framework::ErrorLoggerSettings,
                    framework::IpStackSettings, framework::NotificationsSettings, framework::StoreSettings,
                    platform::HostStoreSettings>();
}

}  // namespace client
