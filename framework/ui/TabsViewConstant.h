#pragma once

#include "framework/ui/TabsViewSets.h"

namespace framework {

/// A fixed set of pages with a row of buttons. Tabs are asked for by their index; the pages' and buttons'
/// order is up to the template.
class TabsViewConstant : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabsViewConstant>& d);

    /// False, and nothing changes, when there is no such tab or when it refuses.
    bool SwitchToTab(int index, bool instant);
    void SwitchToTab(int index) { SwitchToTab(index, false); }

    /// With the index of the button that is selected from now on.
    WeakEvent<int>& TabChangedEvent() { return _tabChangedEvent; }
    /// By its place among the pages; null beyond them.
    TabInstance* GetTabByIndex(int index) const;

protected:
    void Awake() override;
    void Start() override;

    virtual bool TrySwitchToTabInternal(int index, bool instant) = 0;

    const std::vector<engine::Ref<TabInstance>>& Tabs() const;
    const std::vector<engine::Ref<TabButton>>& Buttons() const;
    /// The page that has this index. A missing one is reported.
    TabInstance* FindTab(int index) const;
    /// Selects the buttons that have this index.
    void NotifyButtons(int selectedIndex);
    /// Selects the button at this place.
    void NotifyButtonsByButtonIndex(int index);

private:
    void SetTabChangedMultiSwitch(int tabIndex);
    void ButtonOnButtonClickedEvent(const TabButton& button) { SwitchToTab(button.Index()); }

    engine::Ref<TabsViewTabSet> _tabSet;
    engine::Ref<TabsViewButtonSet> _buttonSet;
    /// -1 for none.
    int _defaultTabOnStart = -1;
    /// Shows the selected page's place.
    engine::Ref<MultiSwitch> _tabChangedSwitch;
    WeakEvent<int> _tabChangedEvent;
};

}  // namespace framework
