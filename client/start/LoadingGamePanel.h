#pragma once

#include <optional>

#include "client/core/GamePanel.h"
#include "client/start/AppTracking.h"
#include "framework/core/Listens.h"
#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace game::model {
class Login;
class Player;
}  // namespace game::model

namespace client {

/// The first screen, which also appears when the game starts again. Opening it starts the game: it asks for
/// permission to track the player and for consent to the privacy policy, loads the server's settings and
/// installs the app's own pictures. Then it logs in or lets the player choose how. When the server refuses a
/// request, the panel tries again after a few seconds. After a minute of refused logins, the player may sign
/// in again.
class LoadingGamePanel final
    : public GamePanel,
      public framework::Listens<game::model::GameStateEventData, game::model::Login, game::model::Player> {
public:
    static void Describe(engine::Descriptor<LoadingGamePanel>& d);

    PanelType Type() const override { return PanelType::Loading; }

    /// Called when a developer has chosen a server.
    void ServerChosen(game::model::ServerType serverType);

    void OnEvent(const game::model::GameStateEventData& event) override;
    /// Starts counting refusals again, because another player may be logging in now.
    void OnEvent(const game::model::Login&) override { ForgetRefusals(); }
    void OnEvent(const game::model::Player&) override;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

    static bool MustChooseServer();
    void BeginLoading();
    /// Runs all steps of loading. They are one routine, so that no further step begins after the panel has
    /// closed.
    engine::Routine Load();
    AppTracking* FindAppTracking();
    void StartTheGame();

    bool IsCovered() const;
    static bool IsSigningIn();
    bool MaySignIn() const;
    void CountRefusal();
    void ForgetRefusals();
    engine::Routine TryAgain();

    void ShowProgress(float progress);
    void FinishPerformanceMeasurements();

    engine::Ref<framework::MultiSwitch> _chooseServer;
    engine::Ref<AppTracking> _appTracking;
    engine::Ref<framework::DynamicProgressBar> _progress;

    engine::RoutineHandle _loading;
    engine::RoutineHandle _nextTry;
    bool _performanceMeasurementFinished = false;

    /// How long the server has been refusing requests.
    double _refusedSeconds = 0;
    std::optional<double> _lastRefusal;
};

}  // namespace client
