#include "client/start/LoadingGamePanel.h"

#include <algorithm>

#include "client/core/IGameLoadingTimer.h"
#include "client/core/PanelsManager.h"
#include "client/start/PrivacyPolicyPanel.h"
#include "engine/core/Engine.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/Bind.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Logger.h"
#include "framework/services/location/GeoLocalization.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"

namespace client {
namespace {

using framework::DeviceInfo;
using game::model::ServerType;

/// After this number of frames, all objects of the first scene are awake.
constexpr int FRAMES_BEFORE_START = 2;
/// How many frames the screen gets to show its progress before the installation keeps the disk busy.
constexpr int FRAMES_BEFORE_INSTALLING = 2;
constexpr float SECONDS_BEFORE_NEXT_TRY = 5;
/// How long the server must refuse requests before the player may sign in again. If it refuses them for a
/// shorter time, it may just be busy.
constexpr double SECONDS_BEFORE_SIGN_IN = 60;
/// The usual time from one refusal to the next, in seconds, and the longest one on a bad connection. After a
/// longer time the count starts again, because there may have been no connection.
constexpr double USUAL_TRY = 10;
constexpr double LONGEST_TRY = 30;

/// The value of the loading bar at the beginning of each step.
namespace progress {
constexpr float START = 0.06f;
constexpr float SETTINGS = 0.2f;
constexpr float INSTALLING = 0.4f;
constexpr float LOGIN = 0.75f;
constexpr float LOGGED_IN = 1;
}  // namespace progress

/// A callback for which a routine can wait with `co_await`. It can still be called after the routine has
/// ended.
class Answer {
public:
    void operator()() const { *_hasCome = true; }
    bool KeepWaiting() const { return !*_hasCome; }

private:
    std::shared_ptr<bool> _hasCome = std::make_shared<bool>(false);
};

void LogStep(std::string_view text) {
    if (auto* const log = framework::Services::Log()) log->Info(text);
}

}  // namespace

void LoadingGamePanel::Describe(engine::Descriptor<LoadingGamePanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&LoadingGamePanel::_chooseServer, &LoadingGamePanel::_progress>();
    d.Fields<&LoadingGamePanel::_appTracking>();
    d.Methods<&LoadingGamePanel::ServerChosen>();
}

void LoadingGamePanel::ServerChosen(ServerType serverType) {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    _chooseServer->SetState(0);
    localData->serverType.Set(DeviceInfo::IsProdBuild ? ServerType::Prod : serverType);
    localData->changeServer.Set(false);
    if (auto* const game = GameServices::Gameplay()) game->gameActions.ResetNetworkSettings();
    BeginLoading();
}

void LoadingGamePanel::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::PlayerLoggedIn) ForgetRefusals();
    const auto* const game = GameServices::Gameplay();
    // While the player is signing in, the sign-in screen handles failures itself.
    if (event.state != game::model::GameState::Critical || !game || IsSigningIn()) return;
    StopRoutine(_nextTry);
    CountRefusal();
    if (MaySignIn() && game->playerActions.RefusedLogins() > 0)
        return PanelsManager::ShowWhenReady(PanelType::SocialLogin);
    _nextTry = StartRoutine(TryAgain());
}

void LoadingGamePanel::OnEvent(const game::model::Player&) {
    ShowProgress(progress::LOGGED_IN);
}

void LoadingGamePanel::OnEnable() {
    Listen(this);
    _performanceMeasurementFinished = false;
    if (auto* const timer = GameServices::GetService<IGameLoadingTimer>()) timer->BeginGameLoading();
    _progress->SetupValue(0, false);
    _chooseServer->SetState(MustChooseServer());
    if (!MustChooseServer()) BeginLoading();
}

void LoadingGamePanel::OnDisable() {
    StopListening(this);
    FinishPerformanceMeasurements();
    // Stop these, so that two restarts in a row don't log in twice.
    StopRoutine(_loading);
    StopRoutine(_nextTry);
}

void LoadingGamePanel::OnApplicationPause(bool /*isPaused*/) {
    // Start counting refusals again after a pause. But once the player may sign in, keep the count: the
    // sign-in's own window may have paused the game, and the player must get back to the sign-in afterwards.
    if (!MaySignIn()) ForgetRefusals();
}

bool LoadingGamePanel::MustChooseServer() {
    const auto* const localData = GameServices::LocalData();
    return !DeviceInfo::IsProdBuild && localData && !localData->HasToken() && localData->changeServer.Get();
}

void LoadingGamePanel::BeginLoading() {
    _loading = StartRoutine(Load());
}

engine::Routine LoadingGamePanel::Load() {
    ShowProgress(progress::START);
    co_await engine::Frames(FRAMES_BEFORE_START);

    LogStep("checking app transparency settings");
    AppTracking* const tracking = FindAppTracking();
    if (!tracking) {
        framework::Services::Log()->Error("cannot find app tracking!");
        co_return;
    }
    const Answer servicesStarted;
    tracking->ExecuteAfterUserResponse(servicesStarted);

    LogStep("checking privacy policy settings");
    const auto* const localData = GameServices::LocalData();
    if (!localData) {
        framework::Services::Log()->Error("cannot load the game, local data manager is null");
        co_return;
    }
    if (!localData->privacyPolicyAccepted.Get()) {
        // The time that the player takes to read isn't loading time.
        FinishPerformanceMeasurements();
        const Answer consent;
        PanelsManager::ShowWhenReady(PanelType::PrivacyPolicy,
                                     framework::MakeConfig(PrivacyPolicyPanelConfig{.onAccepted = consent}));
        co_await consent;
    }
    // This service sees the device's IP address, so it isn't used before the player has agreed.
    if (auto* const country = GameServices::GetService<framework::GeoLocalization>()) country->Get();

    const auto* const settings = GameServices::Data(&game::model::Root::staticGameSettings);
    if (!settings || settings->isCleared) {
        LogStep("getting startup game config");
        ShowProgress(progress::SETTINGS);
        const Answer config;
        GameServices::Gameplay()->gameActions.GetStartupConfig([config](bool) { config(); });
        co_await config;
    }

    LogStep("installing assets");
    ShowProgress(progress::INSTALLING);
    co_await engine::Frames(FRAMES_BEFORE_INSTALLING);
    if (auto* const assets = GameServices::GetService<framework::AssetsLoader>()) {
        const auto onProgress = framework::Bind(this, [this](float share) {
            ShowProgress(progress::INSTALLING + share * (progress::LOGIN - progress::INSTALLING));
        });
        co_await assets->Install(onProgress);
    }
    // A login waits for the services by itself, but the sign-in screen needs them before the login.
    if (!localData->HasToken()) co_await servicesStarted;
    StartTheGame();
}

AppTracking* LoadingGamePanel::FindAppTracking() {
    if (!_appTracking) _appTracking = GetEngine().GetScene().FindFirst<AppTracking>();
    return _appTracking.Get();
}

void LoadingGamePanel::StartTheGame() {
    LogStep("starting the game");
    const auto* const maintenance = GameServices::Data(&game::model::Root::maintenanceOn);
    if (maintenance && maintenance->Value() > 0) return;
    ShowProgress(progress::LOGIN);
    const auto* const localData = GameServices::LocalData();
    if (!localData || !localData->HasToken()) return PanelsManager::ShowWhenReady(PanelType::SocialLogin);
    GameServices::Gameplay()->gameActions.Start();
}

bool LoadingGamePanel::IsCovered() const {
    const auto* const panels = GameServices::GetService<PanelsManager>();
    return panels && !panels->BackStack().empty() && panels->BackStack().back() != Type();
}

bool LoadingGamePanel::IsSigningIn() {
    const auto* const panels = GameServices::GetService<PanelsManager>();
    return panels && panels->IsOpen(PanelType::SocialLogin);
}

bool LoadingGamePanel::MaySignIn() const {
    return _refusedSeconds >= SECONDS_BEFORE_SIGN_IN;
}

void LoadingGamePanel::CountRefusal() {
    const double now = GetEngine().GetClock().RealTime();
    const double passed = now - _lastRefusal.value_or(now);
    if (passed > LONGEST_TRY && !MaySignIn())
        ForgetRefusals();
    else
        _refusedSeconds += std::min(passed, USUAL_TRY);
    _lastRefusal = now;
}

void LoadingGamePanel::ForgetRefusals() {
    _refusedSeconds = 0;
    _lastRefusal.reset();
}

engine::Routine LoadingGamePanel::TryAgain() {
    co_await engine::Seconds(SECONDS_BEFORE_NEXT_TRY);
    auto* const game = GameServices::Gameplay();
    // Let the other requests finish first, because the start may succeed without the refused one. Also wait
    // until the player has closed any popup above this screen, because a restart would close it.
    co_await engine::Until(
        [this, game] { return game->RequestsInProgressCount() == 0 && (!IsCovered() || IsSigningIn()); });
    if (!IsSigningIn()) game->gameActions.Restart();
}

void LoadingGamePanel::ShowProgress(float progress) {
    _progress->SetupValue(progress, true);
}

void LoadingGamePanel::FinishPerformanceMeasurements() {
    if (std::exchange(_performanceMeasurementFinished, true)) return;
    if (auto* const localData = GameServices::LocalData()) localData->firstGameLoadingPanel = false;
    if (auto* const timer = GameServices::GetService<IGameLoadingTimer>()) timer->EndGameLoading();
}

}  // namespace client
