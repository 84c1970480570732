#pragma once

#include <ranges>

#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a list in a scroll view as copies of one template. The view can stay at the end of the list when
/// elements are added, as in a chat. The end is at the bottom or on the left.
class ScrolledSlots : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScrolledSlots>& d);

    /// Reuses existing slots: creates only the missing ones and destroys only the surplus ones. An empty
    /// `setupSlot` removes all slots.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, const SlotsInternal::Setup<T>& setupSlot) {
        const bool scrollsToEnd = ShouldScrollToEnd(count);
        _internal.RebuildSlots<T>(count, setupSlot, _slotTemplate ? &_slotTemplate->Root() : nullptr,
                                  _scrollRect->Content());
        if (scrollsToEnd) FollowEnd();
    }
    /// `setupSlot` gets the slot and its element.
    template <std::derived_from<engine::Component> T, std::ranges::random_access_range TElements>
    void RebuildSlots(const TElements& elements, const auto& setupSlot) {
        const auto setup = [&](T& slot, int i) { setupSlot(slot, std::ranges::begin(elements)[i]); };
        RebuildSlots<T>(static_cast<int>(std::ranges::ssize(elements)), setup);
    }
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        _internal.ExecuteOnEach<T>(action);
    }

    /// Scrolls a slot to the middle of the view, or as close to it as the list allows.
    void ScrollTo(int index);

    bool ScrollOnNewElements() const { return _scrollOnNewElements; }
    void SetScrollOnNewElements(bool scrolls) { _scrollOnNewElements = scrolls; }

private:
    bool ShouldScrollToEnd(int count) const;
    void FollowEnd();
    void ScrollToEnd();

    engine::Ref<engine::ScrollRect> _scrollRect;
    engine::TemplatePtr _slotTemplate;
    bool _scrollOnNewElements = false;
    /// Roughly how close to the end the view must be to follow new elements, in canvas units. If negative, it
    /// always follows them.
    int _scrollWhenDistanceMax = 10;
    SlotsInternal _internal;
};

}  // namespace framework
