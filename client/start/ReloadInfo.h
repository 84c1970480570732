#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Keeps the player from using a screen whose data are being loaded anew, and says so.
class ReloadInfo final : public engine::Component,
                         public framework::Listens<game::model::GameStateEventData>,
                         public framework::IEventListener<game::model::PlayerLoggedInEventData> {
public:
    static void Describe(engine::Descriptor<ReloadInfo>& d);

    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::PlayerLoggedInEventData&) override;

private:
    void Awake() override;

    void Enable();
    void Disable(std::string_view reason);
    /// The screen shows the answers.
    engine::Routine DisableWhenAnswered();

    /// In state 1 it keeps the player's touches from the screen.
    engine::Ref<framework::MultiSwitch> _blocker;
    int _checkDelayFrames = 10;
    engine::RoutineHandle _waiting;
};

}  // namespace client
