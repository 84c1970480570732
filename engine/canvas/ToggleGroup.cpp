/*
 * Keeps no list of members: each lookup searches the tree and keeps the toggles that name this
 * group, so a toggle can change its group without telling either one.
 */
#include "engine/canvas/ToggleGroup.h"

#include "engine/canvas/Toggle.h"

namespace engine {

void ToggleGroup::Describe(Descriptor<ToggleGroup>& d) {
    d.Field("allowsSwitchOff", &ToggleGroup::_allowsSwitchOff);
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles = Owner().Root().GetAllInChildren<Toggle>(true);
    std::erase_if(toggles, [this](const Toggle* toggle) { return toggle->Group() != this; });
    return toggles;
}

Toggle* ToggleGroup::Active() const {
    const std::vector<Toggle*> toggles = Toggles();
    const auto active = std::ranges::find_if(toggles, &Toggle::IsOn);
    // If several are on, the first one found wins.
    return active == toggles.end() ? nullptr : *active;
}

}  // namespace engine
