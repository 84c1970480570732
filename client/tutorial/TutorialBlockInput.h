#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "game/model/Events.h"

namespace client {

/// Raises an event when the player taps the screen while the tutorial blocks taps.
class TutorialBlockInput final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TutorialBlockInput>& d) {
        d.Methods<&TutorialBlockInput::OnClick>();
    }

private:
    void OnClick() { game::model::RaiseEvent<game::model::TutorialBlockedInputClicked>(); }
};

}  // namespace client
