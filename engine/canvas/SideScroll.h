#pragma once

#include "engine/canvas/ScrollRect.h"

namespace engine {

/// Lets the player scroll lists from the space to the left and right of them. Put it on the background of
/// content that doesn't fill wide windows.
class SideScroll : public Component, public IBeginDrag, public IScroll {
public:
    static void Describe(Descriptor<SideScroll>& d);

    /// The lists are those at or below this node.
    void SetContent(Node* content) { _content = content; }

    /// Hands the drag over to the list.
    void OnBeginDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    bool CatchesPress(const PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;

private:
    /// Returns the active lists to the left or right of the point.
    std::vector<ScrollRect*> ListsBeside(Vec2 screenPoint) const;

    Ref<Node> _content;
};

}  // namespace engine
