/*
 * Runs a fixed table of start-up steps in a routine, one per frame, and holds the login back until
 * the last step has run. `Initialize` stores the callback, starts listening and hooks into the
 * login before it starts the routine; `Finish` then releases whatever is waiting. The steps share
 * the service locator: one creates a service, a later one looks it up. Apart from this, login
 * events make the attribution service hand over its id, which goes to the server if it isn't
 * listed there yet.
 */
#include "client/services/AnalyticsInitializer.h"

#include "client/core/GameServices.h"
#include "client/services/GamePerformanceManager.h"
#include "client/services/NotificationsInitializer.h"
#include "client/services/StoreInitializer.h"
#include "framework/core/Bind.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/Analytics.h"
#include "framework/services/analytics/AppsFlyerService.h"
#include "framework/services/analytics/GameAnalyticsService.h"
#include "framework/services/notifications/INotificationTokenHandler.h"
#include "framework/services/push/FirebaseCore.h"
#include "framework/services/social/FacebookFactory.h"
#include "framework/services/social/IFacebook.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/rules/DeepLinks.h"

namespace client {
namespace {

constexpr const char* RECORDING = "analytics_init";

framework::ServiceLocator& Locator() {
    return *framework::Services::Core();
}

bool ServerKnows(const std::string& attributionId) {
    // Without loaded data the answer is false, so the id is sent rather than held back.
    const auto* const ids = GameServices::Data(&game::model::Root::appsflyerIds);
    return ids && std::ranges::find(ids->Value(), attributionId) != ids->Value().end();
}

void SendAttributionId(const std::string& id) {
    auto* const game = GameServices::Gameplay();
    if (game && !ServerKnows(id)) game->serverActions.SendAppsFlyerData(id, {});
}

}  // namespace

// The order matters: each service is created before the step that initializes it, and `Finish` has
// to stay last because it releases the login. The first entry has no method and only logs its
// label.
const AnalyticsInitializer::Step AnalyticsInitializer::STEPS[] = {
    {"started", nullptr},
    {"vorlith analytics create", &AnalyticsInitializer::CreateAnalytics},
    {"apps flyer create", &AnalyticsInitializer::CreateAttribution},
    {"game analytics create", &AnalyticsInitializer::CreateGameAnalytics},
    {"store setup", &AnalyticsInitializer::SetUpStore},
    {"firebase create", &AnalyticsInitializer::CreatePushMessaging},
    {"firebase init", &AnalyticsInitializer::InitializePushMessaging},
    {"notifications init", &AnalyticsInitializer::SetUpNotifications},
    {"notifications ask for token", &AnalyticsInitializer::AskForToken},
    {"facebook create", &AnalyticsInitializer::CreateSocialNetwork},
    {"facebook init", &AnalyticsInitializer::InitializeSocialNetwork},
    {"vorlith analytics init", &AnalyticsInitializer::InitializeAnalytics},
    {"finished", &AnalyticsInitializer::Finish},
};

void AnalyticsInitializer::Describe(engine::Descriptor<AnalyticsInitializer>& d) {
    d.Fields<&AnalyticsInitializer::_performanceManager, &AnalyticsInitializer::_storeInitializer,
             &AnalyticsInitializer::_notificationsInitializer>();
}

AnalyticsInitializer::AnalyticsInitializer() = default;

AnalyticsInitializer::~AnalyticsInitializer() = default;

void AnalyticsInitializer::Initialize(std::function<void()> onFinishedOnce) {
    // Reads the old flag and sets it in one go, so a second call neither starts another routine
    // nor adds another login hook.
    if (std::exchange(_initialized, true)) return onFinishedOnce();
    _onFinishedInitializationOnce = std::move(onFinishedOnce);
    _logger = Locator().Logger().GetWrapper("INIT");
    Listen(this);
    // A login that comes before the last step is stored in `_logIn`, and `Finish` calls it later.
    // Once `_isFinished` is set, a login passes straight through.
    if (auto* const game = GameServices::Gameplay())
        game->serverActions.AddBeforeLogin(framework::Bind(this, [this](game::Callback logIn) {
            if (_isFinished) return logIn();
            _logIn = std::move(logIn);
        }));
    StartRoutine(StartServices());
}

void AnalyticsInitializer::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::PlayerLoggedIn) SendAccountData();
}

engine::Routine AnalyticsInitializer::StartServices() {
    for (const Step& step : STEPS) {
        // The address comparison is false only for the first entry, so the routine waits before
        // every step except that one: 13 entries give 12 waits.
        if (&step != STEPS) co_await engine::NextFrame();
        // Logged before the step runs, so that an exception in the log follows the label of the
        // step that threw it.
        Log(step.label);
        // A service that can't start must not hold up the game.
        try {
            if (step.run) (this->*step.run)();
        } catch (...) {
            // The loop goes on after an exception, so `Finish` is still reached and a waiting
            // login isn't stuck.
            _logger->Exception(std::current_exception());
        }
    }
}

void AnalyticsInitializer::Log(const char* label) {
    _logger->Info(label);
}

void AnalyticsInitializer::CreateAnalytics() {
    // This recording spans several frames. `Finish` ends it under the same name, so both have to
    // use `RECORDING`.
    if (_performanceManager)
        _performanceManager->StartRecording(RECORDING, GamePerformanceManager::Stage::Analytics);
    framework::Analytics::Create(Locator());
}

void AnalyticsInitializer::CreateAttribution() {
    framework::AppsFlyerService::Create(Locator());
}

void AnalyticsInitializer::CreateGameAnalytics() {
    framework::GameAnalyticsService::Create(Locator());
}

void AnalyticsInitializer::SetUpStore() {
    if (_storeInitializer) _storeInitializer->Setup();
}

void AnalyticsInitializer::CreatePushMessaging() {
    framework::FirebaseCore::Create(Locator());
    Log("firebase dynamic links");
    // The handler is set in the create step, before the later step calls `Initialize`, so it is
    // already in place when the service begins its work.
    GameServices::GetService<framework::FirebaseCore>()->SetOnDynamicLinkReceived(
        framework::Bind<&AnalyticsInitializer::OnDynamicLink>(this));
}

void AnalyticsInitializer::InitializePushMessaging() {
    // The create step may have thrown, and the routine goes on after that. The service can
    // therefore be missing here, and the step then does nothing.
    if (auto* const push = GameServices::GetService<framework::FirebaseCore>()) push->Initialize();
}

void AnalyticsInitializer::SetUpNotifications() {
    if (_notificationsInitializer) _notificationsInitializer->Setup();
}

void AnalyticsInitializer::AskForToken() {
    if (auto* const tokens = GameServices::GetService<framework::INotificationTokenHandler>())
        tokens->AskForToken();
}

void AnalyticsInitializer::CreateSocialNetwork() {
    framework::FacebookFactory::Create();
}

void AnalyticsInitializer::InitializeSocialNetwork() {
    if (auto* const network = GameServices::GetService<framework::IFacebook>()) network->Initialize();
}

void AnalyticsInitializer::InitializeAnalytics() {
    if (auto* const analytics = GameServices::GetService<framework::Analytics>()) analytics->Initialize();
}

void AnalyticsInitializer::Finish() {
    if (_performanceManager) _performanceManager->FinishRecording(RECORDING);
    // Set before the callbacks run, so that a login started by one of them isn't stored but
    // continues at once.
    _isFinished = true;
    // The exchange empties the member before the call, so the stored function can't run twice. The
    // start callback comes before the held login.
    if (const auto goOn = std::exchange(_onFinishedInitializationOnce, nullptr)) goOn();
    if (const auto logIn = std::exchange(_logIn, nullptr)) logIn();
}

void AnalyticsInitializer::OnDynamicLink(const std::string& link) {
    if (auto* const links = GameServices::GetService<game::DeepLinks>()) links->Add("firebase", link);
}

void AnalyticsInitializer::SendAccountData() {
    // `SendAttributionId` is passed as the callback that receives the id. It leaves out ids that
    // the server's data already contains, so repeated logins don't send a listed id again.
    if (auto* const attribution = GameServices::GetService<framework::AppsFlyerService>())
        attribution->SendAccountData(SendAttributionId);
}

}  // namespace client
