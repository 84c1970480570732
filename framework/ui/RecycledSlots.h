#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a long vertical list in a scroll view with only about as many slots as fit into the view. A slot
/// that scrolls out of view is reused for another element.
class RecycledSlots final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RecycledSlots>& d);

    /// Sets up all slots, and calls `setupSlot` again each time a slot gets another element.
    template <std::derived_from<engine::Component> T>
    void RebuildSlots(int count, SlotsInternal::Setup<T> setupSlot) {
        _showSlots = [this, setupSlot = std::move(setupSlot)](bool refreshesAll) {
            const Window window = UpdateWindow();
            const auto setup = [&](T& slot, int i) {
                const int element = window.ElementOf(i);
                if (Place(slot.Owner(), i, element) || refreshesAll) setupSlot(slot, element);
            };
            _internal.RebuildSlots<T>(window.size, setup, &_slotTemplate->Root(), _scrollRect->Content());
        };
        Rebuild(count);
    }
    /// Calls `action` for the existing slots only. Elements far outside the view have none.
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        _internal.ExecuteOnEach<T>(action);
    }

    /// Scrolls an element to the middle of the view, or as close to it as the list allows.
    void ScrollTo(int index);
    /// Like `ScrollTo`, but with an animation.
    void GlideTo(int index);
    /// Whether the player has to scroll down to see any part of the element.
    bool IsBelowView(int index) const;

private:
    /// The range of elements that have a slot.
    struct Window {
        int first = 0;
        int size = 0;

        /// Returns the element that a slot shows. A slot that scrolls out of view moves to the other end.
        int ElementOf(int slot) const { return first + (slot - first % size + size) % size; }
    };

    void Awake() override;

    /// Returns the normalised position that `ScrollTo` scrolls to.
    float PositionFor(int element) const;
    void Rebuild(int count);
    Window UpdateWindow();
    /// Moves the slot to the position of its element. Returns whether the slot has got another element.
    bool Place(engine::Node& slot, int index, int element);
    /// Returns the distance from the top of one element to the top of the next.
    float Step() const;
    float TopOf(int element) const { return _roomAbove + Step() * static_cast<float>(element); }

    engine::Ref<engine::ScrollRect> _scrollRect;
    engine::TemplatePtr _slotTemplate;
    float _spacing = 0;
    /// The space before the first element.
    float _roomAbove = 0;
    /// The space after the last element.
    float _roomBelow = 0;

    SlotsInternal _internal;
    std::function<void(bool refreshesAll)> _showSlots;
    int _count = 0;
    /// The element that each slot shows; -1 for new slots.
    std::vector<int> _elements;
};

}  // namespace framework
