#pragma once

#include "engine/canvas/Button.h"

namespace framework {

/// The button that all screens use. When a CanvasGroup that contains it changes, for example when the group
/// becomes interactable again, the button returns to its normal look, even if it was pressed before.
class VorlithButton : public engine::Button {
public:
    static void Describe(engine::Descriptor<VorlithButton>& d);

    /// Replaces all listeners of `Clicked` that were added by code. Calls wired in templates and listeners of
    /// `AfterClicked` stay.
    void SetOnlyClickedAction(std::function<void()> clickedCallback);

    void OnGroupChanged() override;
};

}  // namespace framework
