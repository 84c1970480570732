#pragma once

#include "client/heroes/UserAvatar.h"
#include "engine/data/Event.h"
#include "framework/ui/Slots.h"

namespace game::model {
class GuildMember;
}

namespace client {

/// A guild member whom the player can mention in the chat.
class SearchGuildMemberSlot final : public engine::Component {
public:
    using Member = std::shared_ptr<const game::model::GuildMember>;

    static void Describe(engine::Descriptor<SearchGuildMemberSlot>& d);

    void Setup(const Member& member);
    void OnClick() { _onClick.Raise(_id); }

private:
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _name;
    /// Raised with the member's id.
    engine::Event<std::int64_t> _onClick;
    std::int64_t _id = 0;
};

/// The members whose names begin with the same character.
class SearchGuildMemberSlots final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SearchGuildMemberSlots>& d);

    void Setup(const std::string& character, const std::vector<SearchGuildMemberSlot::Member>& members);

private:
    engine::Ref<engine::Label> _label;
    engine::Ref<framework::Slots> _slots;
};

}  // namespace client
