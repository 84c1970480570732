#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace engine {

class Toggle;

/// Of the toggles that name it at most one is on. All of them must have the same topmost node.
class ToggleGroup : public Component {
public:
    static void Describe(Descriptor<ToggleGroup>& d);

    /// Whether a tap may switch off the one that is on.
    bool AllowsSwitchOff() const { return _allowsSwitchOff; }
    void SetAllowsSwitchOff(bool allows) { _allowsSwitchOff = allows; }

    std::vector<Toggle*> Toggles() const;
    /// The one that is on, or null.
    Toggle* Active() const;

private:
    bool _allowsSwitchOff = false;
};

}  // namespace engine
