#pragma once

#include <string_view>

#include "engine/core/Component.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Blocks the current screen while the game reconnects and loads its data again, and tells the player so.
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
    /// Unblocks the screen once no requests are pending, so that it already shows their results.
    engine::Routine DisableWhenAnswered();

    /// 1 blocks the player's input.
    engine::Ref<framework::MultiSwitch> _blocker;
    int _checkDelayFrames = 10;
    engine::RoutineHandle _waiting;
};

}  // namespace client
