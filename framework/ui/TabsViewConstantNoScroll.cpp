/*
 * Checks the requested page before it sets the state of the pages and buttons, so a refused switch
 * leaves the view as it was.
 */
#include "framework/ui/TabsViewConstantNoScroll.h"

namespace framework {

bool TabsViewConstantNoScroll::TrySwitchToTabInternal(int index, bool instant) {
    const TabInstance* const selected = FindTab(index);
    if (!selected || !selected->CanGetSelected()) return false;
    for (const engine::Ref<TabInstance>& tab : Tabs())
        if (tab) tab->SetState(tab == selected, instant);
    NotifyButtons(index);
    return true;
}

}  // namespace framework
