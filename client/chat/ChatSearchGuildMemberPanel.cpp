/*
 * Filters the player's guild by the beginning of a name and shows the matches in groups with the
 * same initial. `Refresh` keeps no earlier result but searches the members again with the field's
 * current text. Choosing a member adds the name to the input field that `Setup` received from the
 * opener, then closes the panel.
 */
#include "client/chat/ChatSearchGuildMemberPanel.h"

#include <algorithm>

#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/CultureText.h"
#include "framework/core/StringExtensions.h"
#include "game/model/Guilds.h"

namespace client {

using framework::CultureText::IsBefore;
using framework::StringExtensions::Trim;
using Member = SearchGuildMemberSlot::Member;

namespace {

std::string NameOf(const Member& member) {
    return member->Name().value_or("");
}

/// Returns the guild's members whose names begin with `search`, sorted by name. Leaves out the player and
/// bots.
std::vector<Member> FindMembers(std::string_view search) {
    const auto guild = FindGuild(MyGuildId());
    std::vector<Member> found;
    if (!guild || !guild->members) return found;
    for (const auto& member : guild->members->GetMembers())
        if (member->id >= 0 && member->id != MyId() &&
            framework::CultureText::StartsWith(Trim(NameOf(member)), search))
            found.push_back(member);
    // The sort is stable, so members with equal names stay in the guild's order.
    std::ranges::stable_sort(found, IsBefore, NameOf);
    return found;
}

}  // namespace

void ChatSearchGuildMemberPanel::Describe(engine::Descriptor<ChatSearchGuildMemberPanel>& d) {
    using Panel = ChatSearchGuildMemberPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_searchInputField, &Panel::_nobodySwitch>();
    d.Methods<&Panel::OnGuildMemberSelected, &Panel::Refresh>();
}

void ChatSearchGuildMemberPanel::OnGuildMemberSelected(std::int64_t memberId) {
    const std::string name = FindPerson(memberId).name;
    // If the name isn't known, the field stays as it is, but the panel still closes.
    if (_inputField && !name.empty()) {
        // The space separates the name from what is typed next: "Hi " becomes "Hi Anna ".
        _inputField->SetText(_inputField->Text() + name + " ");
        _inputField->ActivateInputField();
        _inputField->SetCaretPosition(INT32_MAX);
    }
    Close();
}

void ChatSearchGuildMemberPanel::Setup(const ChatSearchGuildMemberConfig& config) {
    _inputField = config.inputField;
    Refresh();
}

void ChatSearchGuildMemberPanel::Refresh() {
    std::vector<std::pair<std::string, std::vector<Member>>> groups;
    for (const Member& member : FindMembers(Trim(_searchInputField->Text()))) {
        const std::string initial = framework::CultureText::Initial(NameOf(member));
        auto group = std::ranges::find(groups, initial, [](const auto& one) { return one.first; });
        // `insert` may move the groups in memory, so `group` must take the iterator it returns. As
        // the members arrive sorted, groups are in the order of their first members.
        if (group == groups.end()) group = groups.insert(group, {initial, {}});
        group->second.push_back(member);
    }
    _nobodySwitch->SetState(groups.empty());
    _slots->RebuildSlots<SearchGuildMemberSlots>(
        groups,
        [](SearchGuildMemberSlots& slots, const auto& group) { slots.Setup(group.first, group.second); });
}

}  // namespace client
