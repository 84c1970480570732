#pragma once

#include "framework/core/WeakEvent.h"
#include "framework/ui/MultiSwitch.h"

namespace framework {

/// A button that selects the page with the same index.
class TabButton : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabButton>& d);

    virtual int Index() const = 0;
    WeakEvent<TabButton>& ButtonClickedEvent() { return _buttonClickedEvent; }
    /// Wire this to the button's click.
    void OnButtonClicked() { _buttonClickedEvent.Raise(*this); }
    void SetIsSelected(bool isActive);

private:
    engine::Ref<MultiSwitch> _isSelectedSwitch;
    /// Raised each time the button is selected, even if it was selected before.
    engine::Event<> _buttonSelectedEvent;
    WeakEvent<TabButton> _buttonClickedEvent;
};

/// A tab button with an index that is set in data.
class TabButtonGeneric : public TabButton {
public:
    static void Describe(engine::Descriptor<TabButtonGeneric>& d);

    int Index() const override { return _index; }

private:
    int _index = 0;
};

}  // namespace framework
