/*
 * Places the topmost canvas on the screen and keeps the settings that order canvases. Awake fits
 * only a root canvas; nested ones keep their own layout. The sorting setters compare first and
 * call NoteOrderChange only for a real change. SafeArea and FitToScreen both use the main view to
 * convert between screen pixels and scene units.
 */
#include "engine/canvas/Canvas.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace engine {
namespace {

/// From back to front.
constexpr std::string_view SORTING_LAYERS[] = {"Default", "UI"};

}  // namespace

void Canvas::Describe(Descriptor<Canvas>& d) {
    d.Property("overrideSorting", &Canvas::OverrideSorting, &Canvas::SetOverrideSorting);
    d.Property("sortingOrder", &Canvas::SortingOrder, &Canvas::SetSortingOrder);
    d.Property("sortingLayerName", &Canvas::SortingLayerName, &Canvas::SetSortingLayerName);
}

Canvas& Canvas::Root() {
    Canvas* root = this;
    // The walk starts at this canvas's own node and doesn't stop at the first match, so the last
    // canvas found is the topmost.
    for (const Node* node = &Owner(); node; node = node->Parent())
        if (Canvas* canvas = node->Get<Canvas>()) root = canvas;
    return *root;
}

bool Canvas::IsRoot() const {
    const Node* parent = Owner().Parent();
    return !parent || !parent->GetInParents<Canvas>();
}

void Canvas::SetOverrideSorting(bool overrides) {
    if (_overrideSorting == overrides) return;
    _overrideSorting = overrides;
    NoteOrderChange();
}

void Canvas::SetSortingOrder(int order) {
    if (_sortingOrder == order) return;
    _sortingOrder = order;
    NoteOrderChange();
}

void Canvas::SetSortingLayerName(const std::string& name) {
    if (_sortingLayerName == name) return;
    if (std::ranges::find(SORTING_LAYERS, name) == std::end(SORTING_LAYERS))
        log::Error("There is no sorting layer " + name, this);
    // An unknown name is stored in spite of the error, and SortingLayer then treats it as layer 0,
    // "Default".
    _sortingLayerName = name;
    NoteOrderChange();
}

Rect Canvas::SafeArea() const {
    const Rect pixels = GetEngine().Get<Display>().SafeArea();
    const View view = View::Main();
    return Rect::FromMinMax(view.ToScene(pixels.Min()), view.ToScene(pixels.Max()));
}

void Canvas::Awake() {
    if (IsRoot()) FitToScreen();
}

void Canvas::FitToScreen() {
    const View view = View::Main();
    Node& node = Owner();
    node.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    node.SetPivot({0.5f, 0.5f});
    node.SetLocalPosition({});
    node.SetLocalScale(1);
    // Dividing pixels by the view's scale gives scene units: at 2 pixels per unit, a screen 1080
    // pixels wide makes the canvas 540 units wide.
    node.SetSizeDelta(GetEngine().Get<Display>().ScreenSize() / view.toScreen.x.x);
}

int Canvas::SortingLayer() const {
    const auto layer = std::ranges::find(SORTING_LAYERS, _sortingLayerName);
    return layer == std::end(SORTING_LAYERS) ? 0 : static_cast<int>(layer - SORTING_LAYERS);
}

}  // namespace engine
