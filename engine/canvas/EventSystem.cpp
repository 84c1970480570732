#include "engine/canvas/EventSystem.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/HitTest.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/render/Display.h"
#include "engine/render/View.h"

namespace engine {
namespace {

constexpr int MOUSE = 0;
/// How far a press may move before it becomes a drag, in canvas units. A phone's screen is 640 units wide.
constexpr float DRAG_THRESHOLD = 16;

/// Returns the active components of a node that implement `Handler`.
template <class Handler>
std::vector<Ref<Handler>> HandlersOn(const Node& node) {
    std::vector<Ref<Handler>> handlers;
    for (const auto& component : node.Components()) {
        if (!component->IsActiveAndEnabled()) continue;
        if (auto* handler = dynamic_cast<Handler*>(component.get())) handlers.emplace_back(handler);
    }
    return handlers;
}

/// Returns the node, or the nearest one above it, that has an active `Handler`. Null if there is none.
template <class Handler>
Node* FindHandling(Node* node) {
    while (node && HandlersOn<Handler>(*node).empty()) node = node->Parent();
    return node;
}

/// Passes every active `Handler` on the node to `call`. Exceptions are logged, so that a fault in one handler
/// doesn't affect the others.
template <class Handler, class Call>
void TellOn(Node* node, const char* what, const Call& call) {
    if (!node) return;
    for (const Ref<Handler>& handler : HandlersOn<Handler>(*node)) {
        const auto* component = dynamic_cast<const Component*>(handler.Get());
        if (!component || !component->IsActiveAndEnabled()) continue;
        try {
            call(*handler);
        } catch (...) {
            log::Exception(std::current_exception(), what, component);
        }
    }
}

template <class Handler>
void Tell(Node* node, PointerEvent& event, void (Handler::*method)(PointerEvent&), const char* what) {
    event.isUsed = false;
    TellOn<Handler>(node, what, [&](Handler& handler) { (handler.*method)(event); });
}

/// Returns the node that a touch at this point hits. If the node is in an inert group, returns the parent of
/// the outermost such group instead.
Node* NodeAt(Vec2 screenPoint) {
    Node* const hit = HitTest(screenPoint);
    Node* touched = hit;
    for (Node* node = hit; node; node = node->Parent()) {
        const auto* const group = node->Get<CanvasGroup>();
        if (group && group->IsInert()) touched = node->Parent();
    }
    return touched;
}

bool IsAtOrBelow(const Node* node, const Node& ancestor) {
    return node && (node == &ancestor || node->IsBelow(ancestor));
}

bool TakesTap(const Node& node, const Tap& tap) {
    return std::ranges::all_of(HandlersOn<IPointerClick>(node),
                               [&](const auto& handler) { return handler->Takes(tap); });
}

Vec2 InCanvasUnits(Vec2 screenPoint) {
    return screenPoint * (1 / View::Main().toScreen.x.x);
}

/// Returns the earliest time at which a press in this frame can have happened. If the device stalls, a later
/// time would make the pause of a double tap look longer, and its second half could pass for a separate
/// decision.
double PressTime(const Clock& clock) {
    return clock.RealTime() - clock.RealDelta();
}

bool CatchPress(Node* hit, const PointerEvent& event) {
    bool isCaught = false;
    for (Node* node = hit; node; node = node->Parent()) {
        TellOn<IBeginDrag>(node, "CatchesPress",
                           [&](IBeginDrag& handler) { isCaught = handler.CatchesPress(event) || isCaught; });
    }
    return isCaught;
}

/// Returns the nearest object that accepts a drag with this movement. Null if there is none.
Node* FindDragged(Node* hit, const PointerEvent& event) {
    for (Node* node = FindHandling<IBeginDrag>(hit); node; node = FindHandling<IBeginDrag>(node->Parent())) {
        const auto handlers = HandlersOn<IBeginDrag>(*node);
        if (std::ranges::all_of(handlers, [&](const auto& handler) { return handler->WantsDrag(event); }))
            return node;
    }
    return nullptr;
}

}  // namespace

EventSystem::EventSystem(Engine& engine) : _engine(engine), _display(engine.Get<Display>()) {
    engine.Provide(*this);
    engine.AddStep(Phase::Input, [this] { Update(); });
}

EventSystem::~EventSystem() {
    _engine.Withdraw<EventSystem>();
}

void EventSystem::Select(Node* node) {
    if (_isChangingSelection || _selected == node) return;
    _isChangingSelection = true;
    const Ref<Node> former = std::exchange(_selected, node);
    TellOn<ISelect>(former.Get(), "OnDeselect", [](ISelect& handler) { handler.OnDeselect(); });
    TellOn<ISelect>(_selected.Get(), "OnSelect", [](ISelect& handler) { handler.OnSelect(); });
    _isChangingSelection = false;
}

void EventSystem::KeepUnfinishedText() {
    // Remember the text, so that it isn't entered twice. Some input methods drop it now. Others still deliver
    // it, some of them only when text input starts again.
    _keptText = std::exchange(_unfinishedText, {});
    _display.RestartTextInput();
}

bool EventSystem::WouldDropTap(Vec2 screenPoint) const {
    Node* const target = FindHandling<IPointerClick>(NodeAt(screenPoint));
    return target && !TakesTap(*target, _tapRuns.Next(Now(), InCanvasUnits(screenPoint), target));
}

float EventSystem::DragThreshold() const {
    return DRAG_THRESHOLD * View::Main().toScreen.x.x;
}

void EventSystem::Update() {
    _wentDown = {};
    _keys.clear();
    for (Pointer& pointer : _pointers) DropLost(pointer);
    if (_selected && !_selected->IsActive()) _selected = nullptr;

    const std::vector<InputEvent> events = _display.TakeEvents();
    for (std::size_t i = 0; i < events.size(); ++i) {
        // Of several movements in a row, only the last one is handled. The others only count towards the
        // finger's speed.
        const bool isOvertaken = i + 1 < events.size() && events[i].kind == InputKind::PointerMove &&
                                 events[i + 1].kind == InputKind::PointerMove &&
                                 events[i].pointer == events[i + 1].pointer;
        if (!isOvertaken)
            Handle(events[i]);
        else if (Pointer* const pointer = FindPointer(events[i]))
            pointer->track.Add(TimeOf(events[i]), events[i].position);
    }

    const std::uint64_t version = Transform::Moves() + Node::StructureVersion();
    if (std::exchange(_sceneVersion, version) == version) return;
    for (Pointer& pointer : _pointers) UpdateOver(pointer, HitFor(pointer));
}

void EventSystem::Handle(const InputEvent& event) {
    switch (event.kind) {
        case InputKind::PointerDown:
        case InputKind::PointerMove:
        case InputKind::PointerUp: {
            // All fingers count as released when the app loses the focus. Ignore them until they touch the
            // screen again.
            if (event.pointer != MOUSE && event.kind != InputKind::PointerDown && !FindPointer(event)) return;
            UpdateButtons(event);
            if (event.button != PointerButton::Left) return;
            Pointer& pointer = PointerOf(event);
            if (event.kind == InputKind::PointerUp) {
                Move(pointer, event.position);
                pointer.event.velocity = pointer.track.VelocityAt(TimeOf(event));
                Release(pointer);
            } else if (event.kind == InputKind::PointerMove) {
                pointer.track.Add(TimeOf(event), event.position);
                Move(pointer, event.position);
            } else if (!pointer.isDown) {
                Move(pointer, event.position);
                pointer.track.Clear();
                pointer.track.Add(TimeOf(event), event.position);
                Press(pointer);
            }
            std::erase_if(_pointers, [](const Pointer& p) { return p.event.pointer != MOUSE && !p.isDown; });
            return;
        }
        case InputKind::Wheel:
            return Scroll(event);
        case InputKind::KeyDown:
        case InputKind::Text:
        case InputKind::TextEditing:
            return OnKey(event);
        case InputKind::FocusLost:
            ReleaseAll();
            return _engine.NotifyFocus(false);
        case InputKind::FocusGained:
            return _engine.NotifyFocus(true);
        case InputKind::Paused:
            ReleaseAll();
            return _engine.NotifyPause(true);
        case InputKind::Resumed:
            return _engine.NotifyPause(false);
        case InputKind::Quit:
            return _engine.Quit();
        case InputKind::KeyUp:
        case InputKind::Resized:
            return;
    }
}

void EventSystem::UpdateButtons(const InputEvent& event) {
    const bool isDown = event.kind == InputKind::PointerDown;
    if (event.pointer != MOUSE && isDown && _fingers == 0) _firstFinger = event.pointer;
    if (event.pointer == MOUSE || event.pointer == _firstFinger) _position = event.position;
    if (event.kind == InputKind::PointerMove) return;

    std::size_t button = Index(event.button);
    if (event.pointer != MOUSE) {
        const int finger = isDown ? ++_fingers : _fingers--;
        if (finger < 1 || finger > 2) return;
        button = Index(finger == 1 ? PointerButton::Left : PointerButton::Right);
    }
    _isHeld[button] = isDown;
    if (isDown) _wentDown[button] = true;
}

void EventSystem::Scroll(const InputEvent& event) {
    PointerEvent wheel{.position = event.position, .scroll = event.wheel};
    wheel.hit = NodeAt(event.position);
    for (Ref<Node> node = FindHandling<IScroll>(wheel.hit.Get()); node;
         node = FindHandling<IScroll>(node->Parent())) {
        Tell(node.Get(), wheel, &IScroll::OnScroll, "OnScroll");
        if (wheel.isUsed || !node) return;
    }
}

bool EventSystem::WasTextKept(const InputEvent& event) {
    if (event.kind == InputKind::TextEditing) _unfinishedText = event.text;
    // Once the player types again, the text that arrives is new, even if it is the same as the text that was
    // kept.
    if (event.kind == InputKind::KeyDown || (event.kind == InputKind::TextEditing && !event.text.empty()))
        _keptText.clear();
    if (event.kind != InputKind::Text || _keptText.empty() || !_keptText.starts_with(event.text))
        return false;
    // Long texts may arrive in several events.
    _keptText.erase(0, event.text.size());
    return true;
}

void EventSystem::OnKey(const InputEvent& event) {
    if (WasTextKept(event)) return;
    bool isUsed = false;
    TellOn<IKeyInput>(_selected.Get(), "OnKeyInput",
                      [&](IKeyInput& handler) { isUsed = handler.OnKeyInput(event) || isUsed; });
    if (event.kind != InputKind::KeyDown || event.isRepeat) return;
    if (event.key == Key::Escape) {
        _backKey = _backKeyRuns.Press(PressTime(_engine.GetClock()), {}, nullptr);
        _backKeyRuns.Lift(_backKey.time, {}, _backKey, true);
    }
    if (!isUsed) _keys.push_back(event.key);
}

EventSystem::Pointer* EventSystem::FindPointer(const InputEvent& event) {
    const auto known =
        std::ranges::find(_pointers, event.pointer, [](const Pointer& p) { return p.event.pointer; });
    return known == _pointers.end() ? nullptr : &*known;
}

EventSystem::Pointer& EventSystem::PointerOf(const InputEvent& event) {
    if (Pointer* const known = FindPointer(event)) return *known;
    Pointer& pointer = _pointers.emplace_back();
    pointer.event.pointer = event.pointer;
    pointer.event.position = event.position;
    return pointer;
}

void EventSystem::Press(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    event = {.pointer = event.pointer, .position = event.position, .pressPosition = event.position};
    pointer.isDown = true;
    pointer.dragStart = event.position;
    pointer.clicked = nullptr;

    event.hit = NodeAt(event.position);
    event.tap = _tapRuns.Press(PressTime(_engine.GetClock()), InCanvasUnits(event.position),
                               FindHandling<IPointerClick>(event.hit.Get()));
    UpdateOver(pointer, event.hit.Get());
    // Pressing anything that can't be selected ends the current selection. Selectable objects decide for
    // themselves whether to replace it, and some do so only when the finger lifts.
    if (!FindHandling<ISelect>(event.hit.Get())) Select(nullptr);
    if (CatchPress(event.hit.Get(), event)) return;

    pointer.clicked = FindHandling<IPointerClick>(event.hit.Get());
    Node* const pressed = FindHandling<IPointerDown>(event.hit.Get());
    event.pressed = pressed ? Ref<Node>(pressed) : pointer.clicked;
    Tell(pressed, event, &IPointerDown::OnPointerDown, "OnPointerDown");
}

void EventSystem::Move(Pointer& pointer, Vec2 position) {
    PointerEvent& event = pointer.event;
    event.delta = position - event.position;
    event.position = position;
    UpdateOver(pointer, HitFor(pointer));
    if (!pointer.isDown || event.delta == Vec2()) return;
    if (!event.isDragging && (position - pointer.dragStart).Length() >= DragThreshold()) BeginDrag(pointer);
    if (event.isDragging) Tell(event.dragged.Get(), event, &IDrag::OnDrag, "OnDrag");
}

void EventSystem::BeginDrag(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    PointerEvent whole = event;
    whole.delta = event.position - std::exchange(pointer.dragStart, event.position);
    Node* const dragged = FindDragged(event.hit.Get(), whole);
    // No object accepts a drag in this direction. Thumbs move in arcs, so a later part of the movement may
    // still be accepted.
    if (!dragged) return;
    event.delta = whole.delta;
    event.dragged = dragged;
    event.isDragging = true;
    pointer.clicked = nullptr;
    if (event.pressed != dragged) {
        Tell(event.pressed.Get(), event, &IPointerUp::OnPointerUp, "OnPointerUp");
        event.pressed = nullptr;
    }
    Tell(dragged, event, &IBeginDrag::OnBeginDrag, "OnBeginDrag");
    if (event.dragged != dragged) Tell(event.dragged.Get(), event, &IBeginDrag::OnBeginDrag, "OnBeginDrag");
}

void EventSystem::Release(Pointer& pointer) {
    if (!pointer.isDown) return;
    PointerEvent& event = pointer.event;
    const Ref<Node> clicked = pointer.clicked;
    const bool isClick = clicked && FindHandling<IPointerClick>(HitFor(pointer)) == clicked.Get() &&
                         TakesTap(*clicked, event.tap);
    if (event.isDragging)
        _tapRuns.End(InCanvasUnits(event.pressPosition));
    else
        _tapRuns.Lift(Now(), InCanvasUnits(event.pressPosition), event.tap, isClick);
    Tell(event.pressed.Get(), event, &IPointerUp::OnPointerUp, "OnPointerUp");
    if (isClick && clicked) _tapped.Raise(*clicked);
    if (isClick) Tell(clicked.Get(), event, &IPointerClick::OnPointerClick, "OnPointerClick");
    if (event.isDragging) Tell(event.dragged.Get(), event, &IEndDrag::OnEndDrag, "OnEndDrag");

    pointer.isDown = false;
    pointer.clicked = nullptr;
    event.hit = event.pressed = event.dragged = nullptr;
    event.isDragging = false;
    if (event.pointer != MOUSE) UpdateOver(pointer, nullptr);
}

void EventSystem::ReleaseAll() {
    for (Pointer& pointer : _pointers) {
        pointer.clicked = nullptr;
        Release(pointer);
    }
    std::erase_if(_pointers, [](const Pointer& pointer) { return pointer.event.pointer != MOUSE; });
    _isHeld = {};
    _fingers = 0;
}

void EventSystem::DropLost(Pointer& pointer) const {
    const auto isLost = [](const Ref<Node>& node) { return node && !node->IsActive(); };
    if (isLost(pointer.clicked)) pointer.clicked = nullptr;
    if (isLost(pointer.event.pressed)) pointer.event.pressed = nullptr;
    if (isLost(pointer.event.dragged)) pointer.event.dragged = nullptr;
}

double EventSystem::Now() const {
    return _engine.GetClock().RealTime();
}

Node* EventSystem::HitFor(const Pointer& pointer) const {
    const Vec2 point = pointer.event.position;
    Node* const hit = NodeAt(point);
    const Node* const pressed = pointer.isDown ? pointer.event.pressed.Get() : nullptr;
    if (!pressed || IsAtOrBelow(hit, *pressed)) return hit;
    // Once the pointer has left the object, the tolerance below doesn't apply until the pointer is back on
    // the object itself. Buttons grow again when the pointer leaves them, and would otherwise keep switching
    // between pressed and released.
    if (std::ranges::find(pointer.over, pressed, &Ref<Node>::Get) == pointer.over.end()) return hit;

    // Fingers roll as they lift, and buttons shrink under them. So a press stays on its object a little
    // beyond the edge, unless something else covers the object there.
    const View view = View::Main();
    const std::optional<Vec2> local = view.ToLocal(*pressed, point);
    if (!local) return hit;
    const Rect rect = pressed->Rect();
    Vec2 nearest;
    for (const int axis : {0, 1}) {
        const float inset = std::min(0.5f, rect.size[axis] / 2);
        nearest[axis] = std::clamp((*local)[axis], rect.Min()[axis] + inset, rect.Max()[axis] - inset);
    }
    const Vec2 edge = view.ToScreen(pressed->ToWorld().Point(nearest));
    if ((edge - point).Length() > DragThreshold()) return hit;
    Node* const held = NodeAt(edge);
    return IsAtOrBelow(held, *pressed) ? held : hit;
}

void EventSystem::UpdateOver(Pointer& pointer, Node* hit) {
    std::vector<Ref<Node>> over;
    for (Node* node = hit; node; node = node->Parent()) over.emplace_back(node);
    const std::vector<Ref<Node>> former = std::exchange(pointer.over, over);
    for (const Ref<Node>& node : former) {
        if (node && std::ranges::find(over, node) == over.end())
            Tell(node.Get(), pointer.event, &IPointerExit::OnPointerExit, "OnPointerExit");
    }
    for (auto node = over.rbegin(); node != over.rend(); ++node) {
        if (std::ranges::find(former, *node) == former.end())
            Tell(node->Get(), pointer.event, &IPointerEnter::OnPointerEnter, "OnPointerEnter");
    }
}

}  // namespace engine
