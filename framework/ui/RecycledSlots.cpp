/*
 * Covers a long list with a small pool of slots. Rebuild makes the content as tall as the whole
 * list and refreshes every slot; after that, each scroll change runs _showSlots(false), which
 * recomputes the window and sets up only slots whose element changed. RebuildSlots must have set
 * _showSlots first, so scrolling before that does nothing.
 */
#include "framework/ui/RecycledSlots.h"

#include <algorithm>

#include "framework/ui/ScrollTools.h"

namespace framework {

void RecycledSlots::Describe(engine::Descriptor<RecycledSlots>& d) {
    d.RequiredFields<&RecycledSlots::_scrollRect, &RecycledSlots::_slotTemplate>();
    d.Fields<&RecycledSlots::_spacing, &RecycledSlots::_roomAbove, &RecycledSlots::_roomBelow>();
}

void RecycledSlots::ScrollTo(int index) {
    _scrollRect->SetNormalizedPosition(1, PositionFor(index));
}

void RecycledSlots::GlideTo(int index) {
    constexpr float SECONDS = 0.45f;
    ScrollTools::GlideTo(*_scrollRect, PositionFor(index), SECONDS).SetEase(engine::Ease::InOutCubic);
}

bool RecycledSlots::IsBelowView(int index) const {
    const float scrolled = _scrollRect->Content()->AnchoredPosition().y;
    return TopOf(index) >= scrolled + _scrollRect->Viewport().Size().y;
}

void RecycledSlots::Awake() {
    _scrollRect->ValueChanged().Subscribe(this, [this](engine::Vec2) {
        if (_showSlots) _showSlots(false);
    });
}

// Puts the middle of the element's step at the middle of the view. Position 1 is the top. With
// step 100, view 300, content 1000 and no room above, element 4 gives scrolled 300 of 700, so
// about 0.57.
float RecycledSlots::PositionFor(int element) const {
    const float view = _scrollRect->Viewport().Size().y;
    const float way = _scrollRect->Content()->Size().y - view;
    const float scrolled = TopOf(element) + (Step() - view) / 2;
    return way > 0 ? 1 - std::clamp(scrolled / way, 0.0f, 1.0f) : 1;
}

void RecycledSlots::Rebuild(int count) {
    _count = std::max(0, count);
    engine::Node& content = *_scrollRect->Content();
    content.SetSizeDelta({content.SizeDelta().x, TopOf(_count) + _roomBelow});
    _showSlots(true);
}

RecycledSlots::Window RecycledSlots::UpdateWindow() {
    const float scrolled = std::max(0.0f, _scrollRect->Content()->AnchoredPosition().y - _roomAbove);
    // Two extra slots cover the rows cut off at both edges: a view of 250 with step 100 can touch
    // four rows.
    const int size = std::min(_count, static_cast<int>(_scrollRect->Viewport().Size().y / Step()) + 2);
    _elements.resize(static_cast<std::size_t>(size), -1);
    return {.first = std::clamp(static_cast<int>(scrolled / Step()), 0, _count - size), .size = size};
}

bool RecycledSlots::Place(engine::Node& slot, int index, int element) {
    slot.SetAnchoredPosition({slot.AnchoredPosition().x, -TopOf(element)});
    return std::exchange(_elements[static_cast<std::size_t>(index)], element) != element;
}

float RecycledSlots::Step() const {
    return _slotTemplate->Root().SizeDelta().y + _spacing;
}

}  // namespace framework
