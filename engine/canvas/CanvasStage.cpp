/*
 * Turns the active part of the scene into draw lists, and walks the same lists backwards to find
 * what a touch hits. UpdateOrder collects the nodes again only after the structure or the order
 * has changed: parents come before their children, each sorted canvas gets its own list, and
 * groups, clips and masks become scopes that refer to their parent by index. Draw brings this
 * order up to date, computes the opacity and visible area of the scopes, then updates the lists
 * from them. Hits needs only the order, since it tests the scopes against the touch point itself.
 */
#include "engine/canvas/CanvasStage.h"

#include <tuple>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/ClipRect.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/HitTest.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/MaskLayer.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace engine {
namespace {

/// The visible area for the descendants of a mask, larger than any screen. Clips on the mask's ancestors
/// don't cut these graphics themselves, only the picture that is made of them.
constexpr Rect UNLIMITED{{-1e6f, -1e6f}, {2e6f, 2e6f}};

}  // namespace

Node* HitTest(Vec2 screenPoint) {
    const std::vector<Node*> hits = Engine::Current().Get<CanvasStage>().Hits(screenPoint, 1);
    return hits.empty() ? nullptr : hits.front();
}

std::vector<Node*> HitTestAll(Vec2 screenPoint) {
    return Engine::Current().Get<CanvasStage>().Hits(screenPoint, SIZE_MAX);
}

/// The state of a mask while the graphics of its descendants are being collected.
struct CanvasStage::MaskRun {
    Mask& mask;
    std::vector<Graphic*> shape;
    Inherited inherited;
    MaskLayer* layer = nullptr;
    // How many of the mask's layers this pass has used. Layers from an earlier pass are reused
    // first, and Collect drops the surplus.
    std::size_t layerCount = 0;
};

CanvasStage::Screen CanvasStage::Screen::Of(const Display& display) {
    return {display.ScreenSize(), display.SafeArea()};
}

CanvasStage::CanvasStage(Engine& engine) : _engine(engine), _fittedScreen(Screen::Of(engine.Get<Display>())) {
    engine.Provide(*this);
    engine.AddStep(Phase::Input, [this] { FitCanvases(); });
    engine.AddStep(Phase::Draw, [this] { Draw(); });
}

CanvasStage::~CanvasStage() {
    _engine.Withdraw<CanvasStage>();
}

void CanvasStage::Draw() {
    Display& display = _engine.Get<Display>();
    const AtlasPages& pages = _engine.Get<AtlasPages>();
    UpdateOrder();
    const Vec2 screen = display.ScreenSize();
    // The versions are read before anything is built, so a change that happens while the lists are
    // updated makes the next frame update them again.
    const Versions now{_ordered.structure, _ordered.order, Transform::Moves(), CanvasPart::_looksVersion,
                       screen};
    if (now != _drawn) {
        _drawn = now;
        // Flips the y axis, since pixels count down from the top: on a screen 800 high, y = 100
        // becomes 700.
        const Matrix toPixels = Matrix{{1, 0}, {0, -1}, {0, screen.y}} * View::Main().toScreen;
        UpdateScopes(toPixels, screen);
        const DrawFrame frame{display, pages, toPixels, {}, _scopes};
        for (const Sheet& sheet : _sheets) sheet.list->Update(frame);
    }
    for (const Sheet& sheet : _sheets) sheet.list->Merged().Draw(display, pages);
}

std::vector<Node*> CanvasStage::Hits(Vec2 screenPoint, std::size_t limit) {
    // The scene may have changed since the last draw, and the lists could still point to removed
    // graphics.
    UpdateOrder();
    std::vector<Node*> hits;
    const View view = View::Main();
    for (auto sheet = _sheets.rbegin(); sheet != _sheets.rend(); ++sheet)
        FindHits(*sheet->list, view, screenPoint, limit, hits);
    return hits;
}

void CanvasStage::FitCanvases() {
    const Screen screen = Screen::Of(_engine.Get<Display>());
    if (screen == _fittedScreen) return;
    _fittedScreen = screen;
    for (Canvas* canvas : _engine.GetScene().FindAll<Canvas>(true))
        if (canvas->IsRoot()) canvas->FitToScreen();
    _screenChanged.Raise();
}

void CanvasStage::UpdateOrder() {
    if (_ordered.structure == Node::StructureVersion() && _ordered.order == CanvasPart::_orderVersion) return;
    _ordered.structure = Node::StructureVersion();
    _ordered.order = CanvasPart::_orderVersion;

    _sheets.clear();
    _scopes.assign(1, {});
    const Scene& scene = _engine.GetScene();
    for (int i = 0; i < scene.RootCount(); ++i) Collect(scene.Root(i), {});
    // Compares the layer first, so order 5 on layer 0 comes before order 0 on layer 1. Equal
    // canvases keep their scene order, with a nested one after its parent.
    std::ranges::stable_sort(_sheets, {},
                             [](const Sheet& sheet) { return std::tuple(sheet.layer, sheet.order); });
}

void CanvasStage::Collect(Node& node, Inherited inherited) {
    if (!node.IsActive()) return;
    CanvasParts parts;
    for (const auto& component : node.Components()) {
        if (!component->IsEnabled()) continue;
        if (auto* part = dynamic_cast<CanvasPart*>(component.get())) part->JoinParts(parts);
    }
    if (parts.isWorld) return;
    if (parts.canvas) inherited = OnCanvas(parts, inherited);
    const auto whole = std::ranges::find_if(parts.graphics, &Graphic::DrawsAllBelow);
    const bool isWhole = inherited.list && whole != parts.graphics.end();
    if (isWhole) parts.graphics = {*whole};
    if (inherited.list) {
        // The group comes before the node's own graphics and so fades them too. The clip and the
        // mask are added after them and affect only the descendants.
        if (parts.group) inherited.scope = AddScope({.parent = inherited.scope, .group = parts.group});
        for (Graphic* graphic : parts.graphics) {
            ListFor(inherited, graphic->ShowsOutsideMask())
                .Add({.graphic = graphic,
                      .scope = inherited.scope,
                      .isShown = !parts.mask || parts.mask->ShowsShape(),
                      .isTouchable = inherited.isTouchable});
        }
    }
    if (isWhole) return;
    std::optional<MaskRun> run;
    if (inherited.list && parts.mask) {
        // The run lives on this stack frame, which lasts until the children have been collected.
        // It has to copy the settings before they point to the run itself.
        run.emplace(*parts.mask, std::move(parts.graphics), inherited);
        inherited.mask = &*run;
    }
    if (inherited.list && (parts.clip || parts.mask))
        inherited.scope = AddScope({.parent = inherited.scope, .clip = parts.clip, .mask = parts.mask});
    for (int i = 0; i < node.ChildCount(); ++i) Collect(node.Child(i), inherited);
    if (run) run->mask._layers.resize(run->layerCount);
}

CanvasStage::Inherited CanvasStage::OnCanvas(const CanvasParts& parts, Inherited inherited) {
    const Canvas& canvas = *parts.canvas;
    const bool isRoot = !inherited.list;
    inherited.isTouchable = isRoot || parts.hits;
    if (!isRoot && !canvas.OverrideSorting()) return inherited;

    Sheet sheet{canvas.SortingLayer(), canvas.SortingOrder(), std::make_unique<DrawList>()};
    inherited.list = sheet.list.get();
    inherited.mask = nullptr;
    // The old scope remains the parent, so groups further up keep fading the canvas even though
    // clips and masks don't reach it.
    inherited.scope = AddScope({.parent = inherited.scope, .isLifted = true});
    _sheets.push_back(std::move(sheet));
    return inherited;
}

DrawList& CanvasStage::ListFor(const Inherited& inherited, bool isOutsideMask) {
    if (!inherited.mask) return *inherited.list;
    MaskRun& run = *inherited.mask;
    // Neighbouring graphics share a layer until one shows on the other side of the mask. Inside,
    // inside, outside, inside gives three layers, which keeps the drawing order.
    if (!run.layer || run.layer->IsOutside() != isOutsideMask) {
        auto& layers = run.mask._layers;
        if (run.layerCount == layers.size()) layers.push_back(std::make_unique<MaskLayer>());
        run.layer = layers[run.layerCount++].get();
        run.layer->Reset(run.mask.Owner(), run.shape, isOutsideMask);
        // With an enclosing mask, this call continues or starts a layer of that mask, so nested
        // masks become nested layers.
        ListFor(run.inherited, false).Add({.layer = run.layer, .scope = run.inherited.scope});
    }
    return run.layer->Content();
}

int CanvasStage::AddScope(const DrawScope& scope) {
    _scopes.push_back(scope);
    return static_cast<int>(_scopes.size()) - 1;
}

// One pass is enough because AddScope appends a scope after its parent, whose values are then
// already final.
void CanvasStage::UpdateScopes(const Matrix& toPixels, Vec2 screen) {
    _scopes[0].visible = {{}, screen};
    for (std::size_t i = 1; i < _scopes.size(); ++i) {
        DrawScope& scope = _scopes[i];
        const DrawScope& parent = _scopes[static_cast<std::size_t>(scope.parent)];
        scope.alpha = parent.alpha;
        // With 0.5 here and 0.5 above, the result is 0.25, or 0.5 if parent groups are ignored.
        if (scope.group)
            scope.alpha = scope.group->Alpha() * (scope.group->IgnoresParentGroups() ? 1 : parent.alpha);
        scope.visible = scope.isLifted ? _scopes[0].visible : parent.visible;
        if (scope.clip)
            scope.visible = scope.visible.Intersection(PixelBounds(scope.clip->Owner(), toPixels));
        if (scope.mask) scope.visible = UNLIMITED;
    }
}

void CanvasStage::FindHits(const DrawList& list, const View& view, Vec2 screenPoint, std::size_t limit,
                           std::vector<Node*>& hits) const {
    for (int i = list.Count() - 1; i >= 0 && hits.size() < limit; --i) {
        const DrawList::Item& item = list.At(i);
        if (item.layer) {
            FindHits(item.layer->Content(), view, screenPoint, limit, hits);
            continue;
        }
        if (!item.isTouchable || !item.graphic->IsTapTarget()) continue;
        Node& node = item.graphic->Owner();
        // A node's graphics are adjacent in the lists, so comparing with the last hit is enough to
        // report it once.
        if (!hits.empty() && hits.back() == &node) continue;
        if (view.Contains(node, screenPoint) && IsReachable(item, view, screenPoint)) hits.push_back(&node);
    }
}

// Climbs from the item's scope to the screen. Groups and cuts are switched off separately: a group
// that ignores its parents still leaves the clips above it in force, and a lifted canvas still
// obeys the groups above it.
bool CanvasStage::IsReachable(const DrawList::Item& item, const View& view, Vec2 screenPoint) const {
    bool groupsCount = true;
    bool cutsCount = true;
    bool isOutsideMask = item.graphic->ShowsOutsideMask();
    for (int i = item.scope; i > 0; i = _scopes[static_cast<std::size_t>(i)].parent) {
        const DrawScope& scope = _scopes[static_cast<std::size_t>(i)];
        if (scope.group && groupsCount) {
            if (!scope.group->BlocksRaycasts()) return false;
            groupsCount = !scope.group->IgnoresParentGroups();
        }
        if (!cutsCount) continue;
        if (scope.clip && !view.Contains(scope.clip->Owner(), screenPoint)) return false;
        if (scope.mask && view.Contains(scope.mask->Owner(), screenPoint) == isOutsideMask) return false;
        // Only the nearest mask can be inverted, just as ListFor puts a mask's layers inside the
        // enclosing mask.
        if (scope.mask) isOutsideMask = false;
        cutsCount = !scope.isLifted;
    }
    return true;
}

}  // namespace engine
