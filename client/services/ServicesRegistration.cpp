#include "client/services/ServicesRegistration.h"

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
    types.Add<AudioManager, TapSounds>();
    types.Add<framework::PlayAudio>();
    types.AddAssets<AudioSettings>();
    types.Add<SocialLoginInitializer>();
    types.Add<BugReporterInitializer, framework::BugReporterScreen>();
    types.Add<AnalyticsInitializer, DeepLinksManager, GamePerformanceManager>();
    types.AddAssets<framework::IpStackSettings>();
    types.Add<ErrorLoggerInitializer>();
    types.AddAssets<framework::ErrorLoggerSettings>();
    types.Add<PaymentBlocker, StoreInitializer>();
    types.AddAssets<framework::StoreSettings, platform::HostStoreSettings>();
    types.Add<NotificationsInitializer>();
    types.AddAssets<framework::NotificationsSettings>();
    types.AddAssets<framework::AppsFlyerSettings>();
}

}  // namespace client
