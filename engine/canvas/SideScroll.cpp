/*
 * Forwards scrolling, presses and drags to the lists that lie at the same height as the pointer.
 * ListsBeside finds them anew for each event, and a drag is handed over by making the list's node
 * the dragged object.
 */
#include "engine/canvas/SideScroll.h"

#include "engine/render/View.h"

namespace engine {

void SideScroll::Describe(Descriptor<SideScroll>& d) {
    d.Field("content", &SideScroll::_content).Required();
}

void SideScroll::OnBeginDrag(PointerEvent& event) {
    // Uses the place of the press, as WantsDrag does, so that both consider the same lists however
    // far the finger has moved since.
    const std::vector<ScrollRect*> lists = ListsBeside(event.pressPosition);
    const auto list = std::ranges::find_if(lists, [&](ScrollRect* each) { return each->WantsDrag(event); });
    if (list != lists.end()) event.dragged = &(*list)->Owner();
}

void SideScroll::OnScroll(PointerEvent& event) {
    // A list that can't move further leaves the event unused, so the next one gets its turn.
    for (ScrollRect* const list : ListsBeside(event.position))
        if (!event.isUsed) list->OnScroll(event);
}

bool SideScroll::CatchesPress(const PointerEvent& event) {
    bool isCaught = false;
    // The call comes before the "or", so that every list stops, even after one has caught the
    // press.
    for (ScrollRect* const list : ListsBeside(event.position))
        isCaught = list->CatchesPress(event) || isCaught;
    return isCaught;
}

bool SideScroll::WantsDrag(const PointerEvent& event) const {
    return std::ranges::any_of(ListsBeside(event.pressPosition),
                               [&](const ScrollRect* list) { return list->WantsDrag(event); });
}

std::vector<ScrollRect*> SideScroll::ListsBeside(Vec2 screenPoint) const {
    if (!_content) return {};
    std::vector<ScrollRect*> lists = _content->GetAllInChildren<ScrollRect>();
    // Only the height is compared. The horizontal position doesn't matter, so a point on the list
    // itself counts as well.
    std::erase_if(lists, [&](const ScrollRect* list) {
        if (!list->IsActiveAndEnabled()) return true;
        const std::optional<Vec2> point = View::Main().ToLocal(list->Viewport(), screenPoint);
        const Rect view = list->Viewport().Rect();
        return !point || point->y < view.Min().y || point->y > view.Max().y;
    });
    return lists;
}

}  // namespace engine
