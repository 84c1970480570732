/*
 * Decides whether a scroll view follows the end of its list when slots are added, and scrolls it
 * there or to a chosen slot. The decision must come before the rebuild, because it compares the
 * old slot count with the new one and uses the old content size. The scrolling comes after the
 * rebuild.
 */
#include "framework/ui/ScrolledSlots.h"

#include "framework/core/Bind.h"
#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/ui/Positioning.h"

namespace framework {

void ScrolledSlots::Describe(engine::Descriptor<ScrolledSlots>& d) {
    d.RequiredFields<&ScrolledSlots::_scrollRect>();
    d.Fields<&ScrolledSlots::_slotTemplate, &ScrolledSlots::_scrollOnNewElements,
             &ScrolledSlots::_scrollWhenDistanceMax>();
}

void ScrolledSlots::ScrollTo(int index) {
    // A negative index becomes a huge unsigned value, so the one comparison below rejects it too.
    const auto place = static_cast<std::size_t>(index);
    if (place >= _internal.Slots().size() || !_internal.Slots()[place]) return;
    const engine::Node& slot = _internal.Slots()[place]->Owner();
    using Positioning::Axis;
    if (_scrollRect->Vertical()) Positioning::ScrollToCenterTarget(_scrollRect.Get(), &slot, Axis::Vertical);
    if (_scrollRect->Horizontal())
        Positioning::ScrollToCenterTarget(_scrollRect.Get(), &slot, Axis::Horizontal);
}

bool ScrolledSlots::ShouldScrollToEnd(int count) const {
    if (!_scrollOnNewElements) return false;
    const auto present = static_cast<int>(_internal.Slots().size());
    // Only growth is followed: with 5 slots, a rebuild to 5 or fewer leaves the view alone.
    if (present > 0 && present >= count) return false;
    if (_scrollWhenDistanceMax < 0) return true;
    if (!_scrollRect->Horizontal() && !_scrollRect->Vertical()) return false;
    const int axis = _scrollRect->Horizontal() ? 0 : 1;
    // Position 0 is the end: a content size of 1000 at position 0.005 gives 5, which is below the
    // default limit of 10.
    const float distance = _scrollRect->Content()->SizeDelta()[axis] * _scrollRect->NormalizedPosition(axis);
    return distance < static_cast<float>(_scrollWhenDistanceMax);
}

void ScrolledSlots::FollowEnd() {
    ScrollToEnd();
    // The sizes of the new slots aren't known until the layout has settled.
    auto* const runner = FindService<ICoroutineRunner>();
    if (!runner) return;
    for (const int frames : {1, 2})
        runner->ScheduleWithFrames(frames, Bind<&ScrolledSlots::ScrollToEnd>(this));
}

void ScrolledSlots::ScrollToEnd() {
    // A view that scrolls on both axes, or on neither, stays where it is.
    if (_scrollRect->Horizontal() != _scrollRect->Vertical())
        _scrollRect->SetNormalizedPosition(_scrollRect->Horizontal() ? 0 : 1, 0);
}

}  // namespace framework
