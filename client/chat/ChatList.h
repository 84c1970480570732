#pragma once

#include <functional>
#include <span>
#include <vector>

#include "client/chat/ChatSlot.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/data/Template.h"

namespace client {

/// The messages of a chat in a scroll view, the newest at its lower end. There are slots only for those in
/// sight, so that long conversations cost no more than short ones.
///
/// Whoever reads sees nothing move: wherever messages come, go or grow, those in sight keep their place. Only
/// who has the newest message in sight is taken along to the next.
class ChatList final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChatList>& d);

    using Setup = std::function<void(ChatSlot& slot, int index)>;

    /// The messages by their times, the oldest first. The setup is called for those in sight, now and later.
    void Rebuild(std::span<const std::uint64_t> messages, Setup setup);
    void ForEachSlot(const std::function<void(ChatSlot& slot)>& action) const;

    void ScrollToEnd();
    /// As fast as the eye can follow.
    void GlideToEnd();
    /// Brings the message to the middle, as far as the list reaches.
    void ScrollTo(int index);
    /// Whether the message stands above the view, or before all that is in the list.
    bool HasPassed(std::uint64_t message) const;

private:
    struct Row {
        float Bottom() const { return top - height; }

        std::uint64_t message;
        /// A guess until the message has been in sight.
        float height;
        float top = 0;
        engine::Ref<ChatSlot> slot;
    };
    /// Heights of the list's own space, in which messages in sight never change theirs.
    struct Window {
        float low;
        float high;
    };

    void OnEnable() override;
    void LateUpdate() override;

    void FitView();
    Window View() const;
    float Hidden() const;
    void Shift(float way);
    void Glide();

    /// Brings the messages in sight onto the screen, after the view has been moved to its place.
    template <class Move>
    void Show(Move move);
    /// False when all had the room that they need.
    bool FillView();
    int FindFixed() const;
    int FirstBelow(float height) const;
    bool Measure(Row& row);
    ChatSlot* TakeSlot();
    void GiveBack(Row& row);
    /// All others follow this one's place.
    void Arrange(int fixed);
    void PlaceContent();

    engine::Ref<engine::ScrollRect> _scrollRect;
    engine::TemplatePtr _slotTemplate;
    /// Holds the slots, and stands in the content where its heights count from.
    engine::Ref<engine::Node> _slots;
    /// The room above the oldest message and below the newest.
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
