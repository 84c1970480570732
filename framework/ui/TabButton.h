#pragma once

#include "framework/core/WeakEvent.h"
#include "framework/ui/MultiSwitch.h"

namespace framework {

/// Leads to the page with the same index.
class TabButton : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabButton>& d);

    virtual int Index() const = 0;
    WeakEvent<TabButton>& ButtonClickedEvent() { return _buttonClickedEvent; }
    /// To be wired to the button's click.
    void OnButtonClicked() { _buttonClickedEvent.Raise(*this); }
    void SetIsSelected(bool isActive);

private:
    engine::Ref<MultiSwitch> _isSelectedSwitch;
    /// Raised each time it is selected, also when it was before.
    engine::Event<> _buttonSelectedEvent;
    WeakEvent<TabButton> _buttonClickedEvent;
};

/// A button that data has given its index.
class TabButtonGeneric : public TabButton {
public:
    static void Describe(engine::Descriptor<TabButtonGeneric>& d);

    int Index() const override { return _index; }

private:
    int _index = 0;
};

}  // namespace framework
