/*
 * Turns a tab switch into a snap of the scroll view. The buttons follow when the scroll view
 * reports a new target index, so taps and swipes update them in the same way.
 */
#include "framework/ui/TabsViewConstantScrollable.h"

namespace framework {

void TabsViewConstantScrollable::Describe(engine::Descriptor<TabsViewConstantScrollable>& d) {
    d.Base<TabsViewConstant>();
    d.RequiredFields<&TabsViewConstantScrollable::_scrollRectSnap,
                     &TabsViewConstantScrollable::_canvasGroup>();
}

void TabsViewConstantScrollable::Awake() {
    // The base class subscribes to the button clicks; without this call, taps would do nothing.
    TabsViewConstant::Awake();
    _scrollRectSnap->TargetIndexChangedEvent().Subscribe<&TabsViewConstantScrollable::OnTargetIndexChanged>(
        this);
    _scrollRectSnap->OnDragStartEvent().Subscribe<&TabsViewConstantScrollable::OnDragStart>(this);
    _scrollRectSnap->OnSnapEndEvent().Subscribe<&TabsViewConstantScrollable::OnSnapEnd>(this);
}

bool TabsViewConstantScrollable::TrySwitchToTabInternal(int index, bool instant) {
    const TabInstance* const tab = FindTab(index);
    if (tab) _scrollRectSnap->Snap(&tab->TabRoot(), instant);
    return tab;
}

}  // namespace framework
