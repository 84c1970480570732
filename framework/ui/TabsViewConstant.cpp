/*
 * Carries out tab switches, whether they come from a button click, from the start of the component
 * or from other code. They all go through `SwitchToTab`, which leaves the change of page to the
 * subclass's `TrySwitchToTabInternal` and updates the optional switch if that succeeds. Two kinds
 * of number are in use: the `Index` that a page or button carries, and its position in the list.
 */
#include "framework/ui/TabsViewConstant.h"

#include <algorithm>

#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {
namespace {

// Null entries don't match. The number is captured by value because the lambda outlives this call.
auto HasIndex(int index) {
    return [index](const auto& part) { return part && part->Index() == index; };
}

}  // namespace

void TabsViewConstant::Describe(engine::Descriptor<TabsViewConstant>& d) {
    d.RequiredFields<&TabsViewConstant::_tabSet, &TabsViewConstant::_buttonSet>();
    d.Fields<&TabsViewConstant::_defaultTabOnStart, &TabsViewConstant::_tabChangedSwitch>();
    // The cast picks the overload with one parameter.
    d.Method<static_cast<void (TabsViewConstant::*)(int)>(&TabsViewConstant::SwitchToTab)>("SwitchToTab");
}

bool TabsViewConstant::SwitchToTab(int index, bool instant) {
    if (!TrySwitchToTabInternal(index, instant)) return false;
    SetTabChangedMultiSwitch(index);
    return true;
}

TabInstance* TabsViewConstant::GetTabByIndex(int index) const {
    // A negative index turns into a huge unsigned number, so the comparison below rejects it as
    // well.
    const auto place = static_cast<std::size_t>(index);
    return place < Tabs().size() ? Tabs()[place].Get() : nullptr;
}

void TabsViewConstant::Awake() {
    for (const engine::Ref<TabButton>& button : Buttons())
        if (button)
            button->ButtonClickedEvent().Subscribe<&TabsViewConstant::ButtonOnButtonClickedEvent>(this);
}

void TabsViewConstant::Start() {
    if (_defaultTabOnStart != -1) SwitchToTab(_defaultTabOnStart, true);
}

const std::vector<engine::Ref<TabInstance>>& TabsViewConstant::Tabs() const {
    return _tabSet->Tabs();
}

const std::vector<engine::Ref<TabButton>>& TabsViewConstant::Buttons() const {
    return _buttonSet->Buttons();
}

TabInstance* TabsViewConstant::FindTab(int index) const {
    const auto tab = std::ranges::find_if(Tabs(), HasIndex(index));
    if (tab != Tabs().end()) return tab->Get();
    if (Logger* const log = Services::Log())
        log->Error("Could not snap to tab: could not find tab with given index", &Owner(),
                   {SafeFormat("Index: {0}", index)});
    return nullptr;
}

void TabsViewConstant::NotifyButtons(int selectedIndex) {
    for (const engine::Ref<TabButton>& button : Buttons())
        if (button) button->SetIsSelected(button->Index() == selectedIndex);
}

void TabsViewConstant::NotifyButtonsByButtonIndex(int index) {
    const std::vector<engine::Ref<TabButton>>& buttons = Buttons();
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (buttons[i]) buttons[i]->SetIsSelected(static_cast<int>(i) == index);
    const auto selected = static_cast<std::size_t>(index);
    // Listeners get the button's `Index`, not its position: if the button at position 0 has
    // `Index` 5, they get 5. The loop has already updated the buttons by then.
    if (selected < buttons.size() && buttons[selected]) _tabChangedEvent.Raise(buttons[selected]->Index());
}

void TabsViewConstant::SetTabChangedMultiSwitch(int tabIndex) {
    if (!_tabChangedSwitch) return;
    const auto tab = std::ranges::find_if(Tabs(), HasIndex(tabIndex));
    // With pages whose `Index` is 10, 20 and 30, switching to 20 sets state 1.
    if (tab != Tabs().end()) _tabChangedSwitch->SetState(static_cast<int>(tab - Tabs().begin()));
}

}  // namespace framework
