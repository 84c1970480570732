#pragma once

#include "client/core/GamePanel.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// The screen that the player sees first, and again after every restart. Opening it starts the game: it asks
/// for the server's settings, installs the app's own pictures, then logs in. What the server refuses
/// meanwhile is tried again after a while.
class LoadingGamePanel final : public GamePanel, public framework::Listens<game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<LoadingGamePanel>& d) { d.Base<GamePanel>(); }

    PanelType Type() const override { return PanelType::Loading; }

    void OnEvent(const game::model::GameStateEventData& event) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Routine Load();
    static void StartTheGame();

    engine::RoutineHandle _start;
    engine::RoutineHandle _nextTry;
};

}  // namespace client
