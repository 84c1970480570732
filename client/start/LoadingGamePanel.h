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

/// The screen that the player sees first, and again after every restart. Opening it starts the game: it asks
/// what has to be asked before anything else, gets the server's settings, installs the app's own pictures,
/// then logs in or lets the player choose how. What the server refuses meanwhile is tried again after a
/// while. Whose login it has refused for a minute may sign in anew.
class LoadingGamePanel final
    : public GamePanel,
      public framework::Listens<game::model::GameStateEventData, game::model::Login, game::model::Player> {
public:
    static void Describe(engine::Descriptor<LoadingGamePanel>& d);

    PanelType Type() const override { return PanelType::Loading; }

    /// The developer's answer to the question for the server.
    void ServerChosen(game::model::ServerType serverType);

    void OnEvent(const game::model::GameStateEventData& event) override;
    /// Somebody else may play now.
    void OnEvent(const game::model::Login&) override { ForgetRefusals(); }
    void OnEvent(const game::model::Player&) override;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

    static bool MustChooseServer();
    void BeginLoading();
    /// All steps in one, so that nothing of it goes on once the screen is closed.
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

    /// For how long the server has done nothing but refuse the login.
    double _refusedSeconds = 0;
    std::optional<double> _lastRefusal;
};

}  // namespace client
