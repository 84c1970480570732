#pragma once

#include "framework/core/FindService.h"
#include "framework/core/ServiceLocator.h"
#include "framework/ui/ScrollRectSnap.h"
#include "framework/ui/TabSwitchedDataSet.h"

namespace framework {

/// Raises an event when the current page of a panel changes, so that the panels manager can add the tab to
/// its stack.
template <class TPanelType>
class TabSwitchNotifier final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabSwitchNotifier>& d) {
        d.Field("_panelType", &TabSwitchNotifier::_panelType);
        d.Field("_scrollRectSnap", &TabSwitchNotifier::_scrollRectSnap).Required();
    }

    void OnTargetIndexChanged(const int& index) {
        if (Services::Initialized())
            Services::Core()->EventsHub().Rise(
                std::make_shared<TabSwitchedDataSet<TPanelType>>(_panelType, index));
    }

private:
    void Start() override {
        _scrollRectSnap->TargetIndexChangedEvent()
            .template Subscribe<&TabSwitchNotifier::OnTargetIndexChanged>(this);
    }

    TPanelType _panelType{};
    engine::Ref<ScrollRectSnap> _scrollRectSnap;
};

}  // namespace framework
