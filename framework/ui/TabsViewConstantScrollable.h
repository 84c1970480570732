#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "framework/ui/ScrollRectSnap.h"
#include "framework/ui/TabsViewConstant.h"

namespace framework {

/// A tab view with its pages side by side in a snapping scroll view. The player swipes or taps a button, and
/// the selected button follows the pages. The buttons don't work from the beginning of a drag until a page
/// has snapped into place.
class TabsViewConstantScrollable : public TabsViewConstant {
public:
    static void Describe(engine::Descriptor<TabsViewConstantScrollable>& d);

protected:
    void Awake() override;

private:
    bool TrySwitchToTabInternal(int index, bool instant) override;
    void OnTargetIndexChanged(const int& index) { NotifyButtonsByButtonIndex(index); }
    void OnDragStart() { _canvasGroup->SetInteractable(false); }
    void OnSnapEnd() { _canvasGroup->SetInteractable(true); }

    engine::Ref<ScrollRectSnap> _scrollRectSnap;
    /// The group that contains the buttons.
    engine::Ref<engine::CanvasGroup> _canvasGroup;
};

}  // namespace framework
