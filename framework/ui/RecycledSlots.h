#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"
#include "framework/ui/SlotsInternal.h"

namespace framework {

/// Shows a long list in a scroll view, downwards, with no more slots than the view holds: each moves on to
/// another element when it has left the view.
class RecycledSlots final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RecycledSlots>& d);

    /// The setup is kept, and called whenever a slot comes to another element.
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
    /// On each that is in view.
    template <std::derived_from<engine::Component> T>
    void ExecuteOnEach(const std::function<void(T& slot)>& action) const {
        _internal.ExecuteOnEach<T>(action);
    }

    /// Brings an element to the middle, as far as the list reaches.
    void ScrollTo(int index);
    /// The same before the player's eyes.
    void GlideTo(int index);
    /// Whether the player has to scroll on to see any of it.
    bool IsBelowView(int index) const;

private:
    /// The elements in view.
    struct Window {
        int first = 0;
        int size = 0;

        /// Each slot jumps over all others when it has left the view.
        int ElementOf(int slot) const { return first + (slot - first % size + size) % size; }
    };

    void Awake() override;

    /// Of the scroll view, with the element in the middle.
    float PositionFor(int element) const;
    void Rebuild(int count);
    Window UpdateWindow();
    /// Whether the slot showed another element before.
    bool Place(engine::Node& slot, int index, int element);
    /// From the top of one to the top of the next.
    float Step() const;
    float TopOf(int element) const { return _roomAbove + Step() * static_cast<float>(element); }

    engine::Ref<engine::ScrollRect> _scrollRect;
    engine::TemplatePtr _slotTemplate;
    float _spacing = 0;
    /// Before the first element.
    float _roomAbove = 0;

    SlotsInternal _internal;
    std::function<void(bool refreshesAll)> _showSlots;
    int _count = 0;
    /// What each slot shows, -1 for new ones.
    std::vector<int> _elements;
};

}  // namespace framework
