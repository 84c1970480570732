#include "client/chat/ChatList.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Layout.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "framework/ui/ResourceManager.h"

namespace client {
namespace {

constexpr float USUAL_HEIGHT = 110;
/// Rows get their slots this far outside the view, so that they are ready before they scroll into sight.
constexpr float AHEAD = 160;
/// Closer to the end than this, the view counts as being at the end.
constexpr float NEAR_END = 60;
/// How fast the view glides to the end: the speed per second, as a multiple of the remaining distance.
constexpr float GLIDE_PACE = 14;
/// The maximum number of passes that fill the view with slots. Correcting a row's estimated height can bring
/// more rows into sight, whose heights may be wrong as well.
constexpr int MOST_ROUNDS = 8;

}  // namespace

void ChatList::Describe(engine::Descriptor<ChatList>& d) {
    d.RequiredFields<&ChatList::_scrollRect, &ChatList::_slotTemplate, &ChatList::_slots>();
    d.Fields<&ChatList::_roomAbove, &ChatList::_roomBelow>();
}

void ChatList::Rebuild(std::span<const std::uint64_t> messages, Setup setup) {
    _setup = std::move(setup);
    const bool wasPulled = View().high > _top;
    const bool wasEmpty = _rows.empty();
    const int fixed = FindFixed();
    // Keep the row's bottom edge in place: the height above its text may change, for example when the day's
    // heading moves to an older message.
    const auto [fixedMessage, fixedBottom] = fixed < std::ssize(_rows)
                                                 ? std::pair(_rows[static_cast<std::size_t>(fixed)].message,
                                                             _rows[static_cast<std::size_t>(fixed)].Bottom())
                                                 : std::pair(std::uint64_t{0}, 0.0f);

    std::vector<Row> former = std::exchange(_rows, {});
    _rows.reserve(messages.size());
    auto known = former.begin();
    for (const std::uint64_t message : messages) {
        while (known != former.end() && known->message < message) GiveBack(*known++);
        if (known != former.end() && known->message == message)
            _rows.push_back(std::move(*known++));
        else
            _rows.push_back({.message = message, .height = USUAL_HEIGHT});
    }
    while (known != former.end()) GiveBack(*known++);

    for (std::size_t i = 0; i < _rows.size(); ++i) {
        if (!_rows[i].slot) continue;
        _setup(*_rows[i].slot, static_cast<int>(i));
        Measure(_rows[i]);
    }
    if (!_rows.empty()) {
        // If the message that should keep its place is gone, align the next one instead, or the last one in
        // the list.
        auto place = std::ranges::lower_bound(_rows, fixedMessage, {}, &Row::message);
        if (place == _rows.end()) --place;
        place->top = fixedBottom + (place->message <= fixedMessage ? place->height : 0);
        Arrange(static_cast<int>(place - _rows.begin()));
    }
    PlaceContent();
    // The player had pulled the list down to load older messages. Without a stop, the list would continue to
    // spring back, away from them.
    if (wasPulled && View().high <= _top) _scrollRect->StopMovement();
    Show([] {});
    if (wasEmpty || _rows.empty())
        ScrollToEnd();
    else if (_isAtEnd)
        GlideToEnd();
}

void ChatList::ForEachSlot(const std::function<void(ChatSlot& slot)>& action) const {
    for (const Row& row : _rows)
        if (row.slot) action(*row.slot);
}

void ChatList::ScrollToEnd() {
    _isGliding = false;
    _scrollRect->StopMovement();
    Show([this] { Shift(-DistanceToEnd()); });
    _isAtEnd = true;
}

void ChatList::GlideToEnd() {
    _isGliding = true;
    _scrollRect->StopMovement();
    // If the end is more than the view's height away, jump to that distance first and glide only the rest.
    const float longest = _viewSize.y;
    if (DistanceToEnd() > longest) Show([&] { Shift(longest - DistanceToEnd()); });
}

void ChatList::ScrollTo(int index) {
    if (index < 0 || index >= std::ssize(_rows)) return;
    _isGliding = false;
    _scrollRect->StopMovement();
    const Row& row = _rows[static_cast<std::size_t>(index)];
    Show([&] {
        const auto [low, high] = View();
        const float way = (row.top + row.Bottom() - low - high) / 2;
        Shift(std::max(_bottom - low, std::min(way, _top - high)));
    });
    _isAtEnd = DistanceToEnd() < NEAR_END;
}

bool ChatList::HasPassed(std::uint64_t message) const {
    if (_rows.empty() || message < _rows.front().message) return true;
    const auto row = std::ranges::lower_bound(_rows, message, {}, &Row::message);
    return row != _rows.end() && row->message == message && row->top > View().high;
}

void ChatList::OnEnable() {
    FitView();
}

void ChatList::LateUpdate() {
    if (_rows.empty()) return;
    if (_viewSize != _scrollRect->Viewport().Size()) {
        FitView();
        if (_isAtEnd) ScrollToEnd();
    }
    if (_scrollRect->IsDragged()) _isGliding = false;
    if (_isGliding) Glide();
    Show([] {});
    _isAtEnd = _isGliding || DistanceToEnd() < NEAR_END;
}

/// Adapts the rows to the size of the view, because texts wrap differently when its width changes.
void ChatList::FitView() {
    _viewSize = _scrollRect->Viewport().Size();
    const int fixed = FindFixed();
    for (Row& row : _rows)
        if (row.slot) Measure(row);
    Arrange(fixed);
}

auto ChatList::View() const -> Window {
    const engine::Rect view = _scrollRect->Viewport().Rect();
    const float origin = _scrollRect->Content()->LocalPosition().y;
    return {view.Min().y - origin, view.Max().y - origin};
}

float ChatList::DistanceToEnd() const {
    return View().low - _bottom;
}

/// Moves the view over the messages. A positive `way` moves it up.
void ChatList::Shift(float way) {
    engine::Node& content = *_scrollRect->Content();
    content.SetAnchoredPosition(content.AnchoredPosition() - engine::Vec2{0, way});
}

void ChatList::Glide() {
    // Stop the scroll view's own movement. Otherwise it would spring back during the glide if the new message
    // has moved the list's edges.
    _scrollRect->StopMovement();
    const float left = DistanceToEnd();
    const float share = 1 - std::exp(-GLIDE_PACE * GetEngine().GetClock().RealDelta());
    _isGliding = std::abs(left) > 0.5f;
    Shift(_isGliding ? -left * share : -left);
}

template <class Move>
void ChatList::Show(Move move) {
    for (int round = 0; round < MOST_ROUNDS; ++round) {
        move();
        if (!FillView()) return;
    }
    move();
}

bool ChatList::FillView() {
    const auto [low, high] = View();
    const int fixed = FindFixed();
    const int count = static_cast<int>(_rows.size());
    const int first = FirstBelow(high + AHEAD);
    int end = first;
    while (end < count && _rows[static_cast<std::size_t>(end)].top > low - AHEAD) ++end;
    for (int i = 0; i < count; ++i)
        if (i < first || i >= end) GiveBack(_rows[static_cast<std::size_t>(i)]);

    bool hasChanged = false;
    for (int i = first; i < end; ++i) {
        Row& row = _rows[static_cast<std::size_t>(i)];
        if (row.slot) continue;
        row.slot = TakeSlot();
        if (!row.slot) return false;
        _setup(*row.slot, i);
        row.slot->Owner().SetActive(true);
        hasChanged = Measure(row) || hasChanged;
        row.slot->Owner().SetAnchoredPosition({0, row.top});
    }
    if (hasChanged) Arrange(fixed);
    return hasChanged;
}

/// Returns the index of the row that keeps its place when others change: the first one whose top edge is in
/// sight, if there is one.
int ChatList::FindFixed() const {
    const auto [low, high] = View();
    const int first = FirstBelow(high);
    int last = first;
    for (int i = first; i < std::ssize(_rows); ++i) {
        const Row& row = _rows[static_cast<std::size_t>(i)];
        if (row.top < low) break;
        if (!row.slot) continue;
        last = i;
        if (row.top <= high) break;
    }
    return last;
}

/// Returns the index of the first row that reaches below `height`.
int ChatList::FirstBelow(float height) const {
    const auto row =
        std::ranges::partition_point(_rows, [height](const Row& r) { return r.Bottom() >= height; });
    return static_cast<int>(row - _rows.begin());
}

bool ChatList::Measure(Row& row) {
    engine::Node& node = row.slot->Owner();
    engine::layout::RebuildNow(node);
    const float height = node.Size().y;
    return std::abs(std::exchange(row.height, height) - height) > 0.01f;
}

ChatSlot* ChatList::TakeSlot() {
    if (!_spareSlots.empty()) {
        const engine::Ref<ChatSlot> slot = _spareSlots.back();
        _spareSlots.pop_back();
        return slot.Get();
    }
    return framework::ResourceManager::Instantiate(_slotTemplate->Root(), _slots.Get()).Get<ChatSlot>();
}

void ChatList::GiveBack(Row& row) {
    if (!row.slot) return;
    row.slot->Owner().SetActive(false);
    _spareSlots.push_back(std::exchange(row.slot, nullptr));
}

void ChatList::Arrange(int fixed) {
    const auto place = static_cast<std::size_t>(fixed);
    for (std::size_t i = place + 1; i < _rows.size(); ++i) _rows[i].top = _rows[i - 1].Bottom();
    for (std::size_t i = place; i-- > 0;) _rows[i].top = _rows[i + 1].top + _rows[i].height;
    for (const Row& row : _rows)
        if (row.slot) row.slot->Owner().SetAnchoredPosition({0, row.top});
    PlaceContent();
}

void ChatList::PlaceContent() {
    const float view = _scrollRect->Viewport().Size().y;
    _top = _rows.empty() ? 0 : _rows.front().top + _roomAbove;
    _bottom = _rows.empty() ? -view : _rows.back().Bottom() - _roomBelow;
    // Align a short conversation with the lower edge of the view, where the next message will appear.
    _top = std::max(_top, _bottom + view);

    // Put the content's pivot where `Row::top` is 0. Then resizing the content doesn't move the rows, even in
    // the middle of a drag.
    const float height = _top - _bottom;
    const float origin = height > 0 ? -_bottom / height : 0;
    engine::Node& content = *_scrollRect->Content();
    content.SetPivot({content.Pivot().x, origin});
    content.SetSize(1, height);
    _slots->SetAnchors({0, origin}, {1, origin});
}

}  // namespace client
