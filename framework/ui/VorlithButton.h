#pragma once

#include "engine/canvas/Button.h"

namespace framework {

/// The button of all screens. When a group above it changes, such as a panel that is shown again, it looks
/// untouched, whatever was pressed before.
class VorlithButton : public engine::Button {
public:
    static void Describe(engine::Descriptor<VorlithButton>& d);

    /// Takes the place of all that code has added before; what templates have wired stays.
    void SetOnlyClickedAction(std::function<void()> clickedCallback);

    void OnGroupChanged() override;
};

}  // namespace framework
