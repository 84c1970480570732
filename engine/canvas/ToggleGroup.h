#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace engine {

class Toggle;

/// Lets at most one of its toggles be on: turning one on turns the others off. A toggle chooses its group
/// with Toggle::SetGroup or, in data, with `group`. Both must have the same topmost node.
class ToggleGroup : public Component {
public:
    static void Describe(Descriptor<ToggleGroup>& d);

    /// Whether a tap on the active toggle turns it off, so that none is on.
    bool AllowsSwitchOff() const { return _allowsSwitchOff; }
    void SetAllowsSwitchOff(bool allows) { _allowsSwitchOff = allows; }

    std::vector<Toggle*> Toggles() const;
    /// Returns the toggle that is on, or null.
    Toggle* Active() const;

private:
    bool _allowsSwitchOff = false;
};

}  // namespace engine
