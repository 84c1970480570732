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
/// Slots are ready before they come into sight.
constexpr float AHEAD = 160;
/// Who is nearer to the end than this is there.
constexpr float NEAR_END = 60;
/// Of the way that is left, in a second.
constexpr float GLIDE_PACE = 14;
/// Guesses that were wrong bring others into sight, which may be wrong as well.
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
    // What stands above its text may go, such as the day when an older message has the same.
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
        // Or who comes next, if it is gone.
        auto place = std::ranges::lower_bound(_rows, fixedMessage, {}, &Row::message);
        if (place == _rows.end()) --place;
        place->top = fixedBottom + (place->message <= fixedMessage ? place->height : 0);
        Arrange(static_cast<int>(place - _rows.begin()));
    }
    PlaceContent();
    // What has been pulled down for older messages would roll on past them.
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
    Show([this] { Shift(-Hidden()); });
    _isAtEnd = true;
}

void ChatList::GlideToEnd() {
    _isGliding = true;
    _scrollRect->StopMovement();
    // From far away only the last stretch shows.
    const float longest = _viewSize.y;
    if (Hidden() > longest) Show([&] { Shift(longest - Hidden()); });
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
    _isAtEnd = Hidden() < NEAR_END;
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
    _isAtEnd = _isGliding || Hidden() < NEAR_END;
}

/// Texts break elsewhere in another width.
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

/// How much lies below the view.
float ChatList::Hidden() const {
    return View().low - _bottom;
}

/// Moves the view over the messages; up is positive.
void ChatList::Shift(float way) {
    engine::Node& content = *_scrollRect->Content();
    content.SetAnchoredPosition(content.AnchoredPosition() - engine::Vec2{0, way});
}

void ChatList::Glide() {
    // The edges have moved with the new message and would pull as well.
    _scrollRect->StopMovement();
    const float left = Hidden();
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

/// The message that keeps its place: the first one that begins in sight, as far as there is one.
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

/// The first row that reaches below this height.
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
    // A short conversation stands at the lower edge, where the next message comes.
    _top = std::max(_top, _bottom + view);

    // The pivot is what keeps its place when the size changes, also in the middle of a drag.
    const float height = _top - _bottom;
    const float origin = height > 0 ? -_bottom / height : 0;
    engine::Node& content = *_scrollRect->Content();
    content.SetPivot({content.Pivot().x, origin});
    content.SetSize(1, height);
    _slots->SetAnchors({0, origin}, {1, origin});
}

}  // namespace client
