#pragma once

#include "client/core/GamePanel.h"

namespace client {

/// The screen that the player sees first, and again after every restart. Opening it starts the game: it asks
/// for the server's settings, installs the app's own pictures, then logs in.
class LoadingGamePanel final : public GamePanel {
public:
    static void Describe(engine::Descriptor<LoadingGamePanel>& d) { d.Base<GamePanel>(); }

    PanelType Type() const override { return PanelType::Loading; }

private:
    void OnEnable() override;
    void OnDisable() override;

    engine::Routine Load();
    static void StartTheGame();

    engine::RoutineHandle _start;
};

}  // namespace client
