#pragma once

#include <functional>
#include <span>
#include <vector>

#include "client/chat/ChatSlot.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"

namespace client {

/// The messages of a chat in a scroll view, with the newest at the bottom. Only messages in or near the view
/// have slots, so that long conversations cost hardly more than short ones.
///
/// Messages in sight keep their place on the screen when messages out of sight are added, removed or resized.
/// When a message arrives, the list scrolls to it only if the view was already at the end.
class ChatList final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatList>& d);

    using Setup = std::function<void(ChatSlot& slot, int index)>;

    /// Shows the messages with these timestamps, the oldest first. `setup` fills the slots of messages in or
    /// near the view, both now and when more messages scroll into view.
    void Rebuild(std::span<const std::uint64_t> messages, Setup setup);
    void ForEachSlot(const std::function<void(ChatSlot& slot)>& action) const;

    void ScrollToEnd();
    /// Scrolls to the end smoothly instead of at once.
    void GlideToEnd();
    /// Moves the message to the middle of the view, as far as the ends of the list allow.
    void ScrollTo(int index);
    /// Whether the message begins above the view, or is older than all messages in the list.
    bool HasPassed(std::uint64_t message) const;

private:
    struct Row {
        float Bottom() const { return top - height; }

        std::uint64_t message;
        /// An estimate until the row has had a slot.
        float height;
        float top = 0;
        engine::Ref<ChatSlot> slot;
    };
    /// The part of the list that is in sight, in the coordinates of `Row::top`, which grow upwards and don't
    /// depend on scrolling.
    struct Window {
        float low;
        float high;
    };

    void OnEnable() override;
    void LateUpdate() override;

    void FitView();
    Window View() const;
    /// Returns how far the view is above the end of the list.
    float DistanceToEnd() const;
    void Shift(float way);
    void Glide();

    /// Calls `move` to place the view, then fills the view with slots. Repeats both if some rows turn out to
    /// be taller or shorter than estimated.
    template <class Move>
    void Show(Move move);
    /// Gives a slot to each row in or near the view. Returns whether this has changed the height of a row.
    bool FillView();
    int FindFixed() const;
    int FirstBelow(float height) const;
    bool Measure(Row& row);
    ChatSlot* TakeSlot();
    void GiveBack(Row& row);
    /// Places all other rows around the one with the index `fixed`, which stays where it is.
    void Arrange(int fixed);
    void PlaceContent();

    engine::Ref<engine::ScrollRect> _scrollRect;
    engine::TemplatePtr _slotTemplate;
    /// The parent of the slots, at the position in the content where `Row::top` is 0.
    engine::Ref<engine::Node> _slots;
    /// The space above the oldest message and below the newest.
    float _roomAbove = 0;
    float _roomBelow = 0;

    Setup _setup;
    std::vector<Row> _rows;
    std::vector<engine::Ref<ChatSlot>> _spareSlots;
    float _top = 0;
    float _bottom = 0;
    engine::Vec2 _viewSize;
    bool _isAtEnd = true;
    bool _isGliding = false;
};

}  // namespace client
