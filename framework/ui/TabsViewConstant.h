#pragma once

#include "framework/ui/TabsViewSets.h"

namespace framework {

/// A tab view with a fixed set of pages and a row of buttons. Tabs are selected by their `Index`, so
/// templates can list pages and buttons in any order. Only `TabsViewConstantScrollable` needs its buttons in
/// the order of the pages.
class TabsViewConstant : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabsViewConstant>& d);

    /// Returns false and changes nothing if there is no such tab. `TabsViewConstantNoScroll` also refuses
    /// tabs whose `CanGetSelected` returns false.
    bool SwitchToTab(int index, bool instant);
    void SwitchToTab(int index) { SwitchToTab(index, false); }

    /// Passes the index of the newly selected button. Only `TabsViewConstantScrollable` raises this event.
    WeakEvent<int>& TabChangedEvent() { return _tabChangedEvent; }
    /// Returns the page at this position in the list, whatever its own `Index` is. Null past the end.
    TabInstance* GetTabByIndex(int index) const;

protected:
    void Awake() override;
    void Start() override;

    virtual bool TrySwitchToTabInternal(int index, bool instant) = 0;

    const std::vector<engine::Ref<TabInstance>>& Tabs() const;
    const std::vector<engine::Ref<TabButton>>& Buttons() const;
    /// Returns the page with this `Index`. Null, with an error in the log, if there is none.
    TabInstance* FindTab(int index) const;
    /// Selects the buttons with this `Index` and deselects the others.
    void NotifyButtons(int selectedIndex);
    /// Selects the button at this position in the list, deselects the others and raises `TabChangedEvent`.
    void NotifyButtonsByButtonIndex(int index);

private:
    void SetTabChangedMultiSwitch(int tabIndex);
    void ButtonOnButtonClickedEvent(const TabButton& button) { SwitchToTab(button.Index()); }

    engine::Ref<TabsViewTabSet> _tabSet;
    engine::Ref<TabsViewButtonSet> _buttonSet;
    /// The `Index` of the first tab to show; -1 for none.
    int _defaultTabOnStart = -1;
    /// A switch that `SwitchToTab` sets to the page's position in the list. Swiping doesn't change it.
    engine::Ref<MultiSwitch> _tabChangedSwitch;
    WeakEvent<int> _tabChangedEvent;
};

}  // namespace framework
