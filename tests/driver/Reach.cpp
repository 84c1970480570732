/*
 * Works out from the live scene what a player can see and touch at this moment, in screen pixels.
 * For visibility, a rectangle shrinks to what the screen and each clipping ancestor leave of it.
 * For touches, a single point passes similar checks, and then a hit test tells which node receives
 * it. The search for touchable nodes walks the scene and tries the middle of each candidate.
 * Nothing is cached, so an answer holds only until the scene, view or display changes.
 */
#include "tests/driver/Reach.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ClipRect.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/HitTest.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace engine {
namespace {

// Compared with the product of nested alphas: a group at 0.1 inside another at 0.1 gives 0.01,
// which counts as invisible.
constexpr float FAINT = 0.02f;

template <class T>
bool Has(const Node& node) {
    // T may be an interface such as IPointerClick, so the cast gets from there to the component
    // that implements it.
    const T* component = node.Get<T>();
    return component && dynamic_cast<const Component*>(component)->IsActiveAndEnabled();
}

Rect ScreenRect() {
    return {{}, Engine::Current().Get<Display>().ScreenSize()};
}

Rect ToScreen(const Rect& bounds) {
    const View view = View::Main();
    return Rect::FromMinMax(view.ToScreen(bounds.Min()), view.ToScreen(bounds.Max()));
}

Rect OnScreen(const Node& node) {
    return ToScreen(node.WorldBounds());
}

/// Returns the ancestors that clip this node, the innermost first.
std::vector<const Node*> CutsAbove(const Node& node) {
    std::vector<const Node*> cuts;
    // Starts with the node itself, because its own canvas can already end the search. Its own
    // ClipRect or Mask doesn't count.
    for (const Node* above = &node; above; above = above->Parent()) {
        if (above != &node && (Has<ClipRect>(*above) || Has<Mask>(*above))) cuts.push_back(above);
        // A canvas with its own sorting order isn't clipped by its ancestors.
        if (Has<Canvas>(*above) && above->Get<Canvas>()->OverrideSorting()) break;
    }
    return cuts;
}

// Multiplies the alphas of the node's own group and those above it. A group that ignores its
// parents still counts itself: 0.5 inside 0.1 gives 0.05, but 0.5 if the inner group ignores
// parents.
float GroupAlpha(const Node& node) {
    float alpha = 1;
    for (const Node* above = &node; above; above = above->Parent()) {
        if (!Has<CanvasGroup>(*above)) continue;
        const CanvasGroup& group = *above->Get<CanvasGroup>();
        alpha *= group.Alpha();
        if (group.IgnoresParentGroups()) break;
    }
    return alpha;
}

/// Returns the node itself or its nearest ancestor that reacts to this kind of touch. Null if there is none.
const Node* FindReacting(const Node& node, TouchKind touch) {
    for (const Node* above = &node; above; above = above->Parent()) {
        if (Has<IPointerClick>(*above) || Has<IPointerDown>(*above)) return above;
        // A tap passes over a node that can only be dragged and may find a clickable ancestor
        // instead.
        if (touch == TouchKind::Press && Has<IBeginDrag>(*above)) return above;
    }
    return nullptr;
}

void CollectTouchable(Node& node, std::vector<Node*>& found) {
    if (!node.IsActiveSelf()) return;
    const bool reacts = node.Get<IPointerClick>() || node.Get<IPointerDown>();
    if (reacts && FindObstacle(node, MiddleOnScreen(node), TouchKind::Press).empty()) found.push_back(&node);
    for (int i = 0; i < node.ChildCount(); ++i) CollectTouchable(node.Child(i), found);
}

}  // namespace

Vec2 MiddleOnScreen(const Node& node) {
    return View::Main().ToScreen(node.ToWorld().Point(node.Rect().Center()));
}

Rect VisiblePart(const Node& node, const Rect& world) {
    Rect visible = ScreenRect().Intersection(ToScreen(world));
    for (const Node* cut : CutsAbove(node)) visible = visible.Intersection(OnScreen(*cut));
    return visible;
}

bool IsVisible(const Node& node) {
    if (!node.IsActive()) return false;
    const auto* graphic = node.Get<Graphic>();
    if (graphic && !graphic->IsEnabled()) return false;
    // A node without a graphic counts as opaque, so only groups can fade it out.
    if (GroupAlpha(node) * (graphic ? graphic->GetColor().a : 1) < FAINT) return false;
    return !VisiblePart(node, node.WorldBounds()).IsEmpty();
}

// The order of the checks matters: the first obstacle found is the one reported.
std::string FindObstacle(const Node& target, Vec2 point, TouchKind touch) {
    if (!target.IsActive()) return "is inactive";
    if (GroupAlpha(target) < FAINT) return "is faded out";
    if (!ScreenRect().Contains(point)) return "is off the screen";
    for (const Node* cut : CutsAbove(target))
        if (!View::Main().Contains(*cut, point)) return "is cut off by " + cut->Path();

    const Node* const reacting = FindReacting(target, touch);
    if (!reacting) return "does nothing when touched";
    const auto* selectable = reacting->Get<Selectable>();
    if (selectable && !selectable->IsInteractable()) return "is switched off";

    const std::vector<Node*> hits = HitTestAll(point);
    // Any part of the reacting node will do, so a button's label counts as hit even if the
    // button's background receives the touch.
    const auto hit = std::ranges::find_if(
        hits, [&](const Node* node) { return node == reacting || node->IsBelow(*reacting); });
    if (hit == hits.end()) return "lets taps through";
    return hit == hits.begin() ? "" : "is covered by " + hits.front()->Path();
}

std::vector<Node*> FindTouchable() {
    std::vector<Node*> found;
    const Scene& scene = Engine::Current().GetScene();
    for (int i = 0; i < scene.RootCount(); ++i) CollectTouchable(scene.Root(i), found);
    return found;
}

}  // namespace engine
