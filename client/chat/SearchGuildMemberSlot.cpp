/*
 * Shows guild members in groups under a shared label and reports a click by the member's id. Setup
 * stores the id that OnClick raises later, so listeners get the member whom the slot was last set
 * up with.
 */
#include "client/chat/SearchGuildMemberSlot.h"

#include "game/model/GuildMembers.h"

namespace client {

void SearchGuildMemberSlot::Describe(engine::Descriptor<SearchGuildMemberSlot>& d) {
    using Slot = SearchGuildMemberSlot;
    d.RequiredFields<&Slot::_avatar, &Slot::_name, &Slot::_onClick>();
    d.Methods<&Slot::OnClick>();
}

void SearchGuildMemberSlot::Setup(const Member& member) {
    // Without a member, the id becomes 0 and the name empty, so that a reused slot doesn't keep
    // the former ones.
    _id = member ? member->id : 0;
    _avatar->Setup(_id, {.levelUpdates = false, .countryFlag = true});
    _name->SetText(member ? member->Name().value_or("") : "");
}

void SearchGuildMemberSlots::Describe(engine::Descriptor<SearchGuildMemberSlots>& d) {
    d.RequiredFields<&SearchGuildMemberSlots::_label, &SearchGuildMemberSlots::_slots>();
}

void SearchGuildMemberSlots::Setup(const std::string& character,
                                   const std::vector<SearchGuildMemberSlot::Member>& members) {
    _label->SetText(character);
    _slots->RebuildSlots<SearchGuildMemberSlot>(
        members, [](SearchGuildMemberSlot& slot, const auto& member) { slot.Setup(member); });
}

}  // namespace client
