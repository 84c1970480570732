#pragma once

#include <ranges>

#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a list in a scroll view as copies of one template. It can stay at its end when elements are added,
/// as chats do: that is the lower or the left end.
class ScrolledSlots : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScrolledSlots>& d);

    /// Only what differs in number is made or destroyed. Without a setup all slots go.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, const SlotsInternal::Setup<T>& setupSlot) {
        const bool scrollsToEnd = ShouldScrollToEnd(count);
        _internal.RebuildSlots<T>(count, setupSlot, _slotTemplate ? &_slotTemplate->Root() : nullptr,
                                  _scrollRect->Content());
        if (scrollsToEnd) FollowEnd();
    }
    /// The setup gets the slot and its element.
    template <std::derived_from<engine::Component> T, std::ranges::random_access_range TElements>
    void RebuildSlots(const TElements& elements, const auto& setupSlot) {
        const auto setup = [&](T& slot, int i) { setupSlot(slot, std::ranges::begin(elements)[i]); };
        RebuildSlots<T>(static_cast<int>(std::ranges::ssize(elements)), setup);
    }
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        _internal.ExecuteOnEach<T>(action);
    }

    /// Brings a slot to the middle, as far as the list reaches.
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
    /// Only a list that is nearer to its end than this follows it; a negative value lets it always follow.
    int _scrollWhenDistanceMax = 10;
    SlotsInternal _internal;
};

}  // namespace framework
