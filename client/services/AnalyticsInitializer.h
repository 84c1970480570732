#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace framework {
class ILogger;
}

namespace client {

class GamePerformanceManager;
class NotificationsInitializer;
class StoreInitializer;

/// Starts the outside services once in each run, one step per frame, so that no frame takes long. The game
/// continues to load in the meantime. The login waits until all services have started, because some of them
/// begin their work with it.
class AnalyticsInitializer final
    : public engine::Component,
      public framework::Listens<game::model::GameStateEventData, game::model::PlayerLoggedInEventData> {
public:
    static void Describe(engine::Descriptor<AnalyticsInitializer>& d);
    AnalyticsInitializer();
    ~AnalyticsInitializer() override;

    /// Calls `onFinishedOnce` when all services have started. Only the first call waits: later ones call
    /// `onFinishedOnce` immediately, even if some services haven't started yet.
    void Initialize(std::function<void()> onFinishedOnce);

    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::PlayerLoggedInEventData&) override { SendAccountData(); }

private:
    struct Step {
        const char* label;
        void (AnalyticsInitializer::*run)();
    };
    static const Step STEPS[];

    engine::Routine StartServices();
    void Log(const char* label);

    void CreateAnalytics();
    void CreateAttribution();
    void CreateGameAnalytics();
    void SetUpStore();
    void CreatePushMessaging();
    void InitializePushMessaging();
    void SetUpNotifications();
    void AskForToken();
    void CreateSocialNetwork();
    void InitializeSocialNetwork();
    void InitializeAnalytics();
    void Finish();

    void OnDynamicLink(const std::string& link);
    void SendAccountData();

    engine::Ref<GamePerformanceManager> _performanceManager;
    engine::Ref<StoreInitializer> _storeInitializer;
    engine::Ref<NotificationsInitializer> _notificationsInitializer;

    bool _initialized = false;
    bool _isFinished = false;
    std::function<void()> _onFinishedInitializationOnce;
    std::function<void()> _logIn;
    std::unique_ptr<framework::ILogger> _logger;
};

}  // namespace client
