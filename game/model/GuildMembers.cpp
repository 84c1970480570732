/*
 * Describes a guild member's data and picks members out of a guild by role or by rank. GetMembers
 * sorts a copy of the list with GuildMembersComparer, and GetTheBestMember takes its choice from
 * that order, while the role queries scan the map directly. A member's last online time has two
 * sources, the received data and a value set by the client, and LastTimestamp decides which one
 * IsOnline sees.
 */
#include "game/model/GuildMembers.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

#include "game/model/GameSettings.h"
#include "game/model/PlayerName.h"
#include "game/model/Skins.h"

namespace game::model {

void GuildMember::Describe(framework::NodeTable& table) {
    table.AddClientSide(&GuildMember::id);
    table.Add("name", &GuildMember::nameData);
    table.Add("lts", &GuildMember::lastTimestampData);
    table.AddClientSide(&GuildMember::_onlineTimestamp);
    table.Add("lvl", &GuildMember::level);
    table.Add("gm", &GuildMember::guildMaster);
    table.Add("deputy", &GuildMember::deputy);
    table.Add("xp", &GuildMember::xp);
    table.Add("skin", &GuildMember::skin);
    table.Add("av", &GuildMember::avatarTimestamp);
    table.Add("cc", &GuildMember::countryCode);
    table.Add("horse", &GuildMember::mount);
    table.Add("lvlup_ts", &GuildMember::levelUpTimestamp);
}

framework::Text GuildMember::Name() const {
    return GetShownName(nameData);
}

std::int64_t GuildMember::LastTimestamp() const {
    // A time from SetOnlineTimestamp wins even if the received one is later. 0 means that none is
    // set.
    return _onlineTimestamp > 0 ? _onlineTimestamp : ValueOf(lastTimestampData);
}

bool GuildMember::IsOnline(std::int64_t currentTimestamp, const GameSettings& settings) const {
    // The absolute difference also accepts a timestamp slightly ahead of the current time. With a
    // delay of 60, a member last seen at 1000 is online at 1059 but not at 1060.
    return std::abs(currentTimestamp - LastTimestamp()) < settings.onlineLastTimestampDelaySec;
}

GuildMembers::Member GuildMembers::GetGuildMaster() const {
    for (const auto& [id, member] : Value())
        if (ValueOf(member->guildMaster)) return member;
    return nullptr;
}

std::vector<GuildMembers::Member> GuildMembers::GetDeputies() const {
    std::vector<Member> deputies;
    for (const auto& [id, member] : Value())
        if (ValueOf(member->deputy)) deputies.push_back(member);
    return deputies;
}

std::vector<GuildMembers::Member> GuildMembers::GetMembers() const {
    std::vector<Member> members;
    for (const auto& [id, member] : Value()) members.push_back(member);
    // Members with equal level and level-up time keep the order of the map.
    std::ranges::stable_sort(members, GuildMembersComparer);
    return members;
}

GuildMembers::Member GuildMembers::GetTheBestMember(bool ignoreMyself, std::int64_t playerId) const {
    const std::vector<Member> members = GetMembers();
    // The first pass skips negative ids, the second accepts them. A level 10 player is therefore
    // chosen before a level 50 bot. `ignoreMyself` applies in both passes.
    for (const bool withBots : {false, true})
        for (const Member& member : members)
            if ((withBots || member->id >= 0) && !(ignoreMyself && member->id == playerId)) return member;
    return nullptr;
}

bool GuildMembers::GuildMembersComparer(const Member& x, const Member& y) {
    const auto rank = [](const GuildMember& member) {
        // Negating the level puts high levels first while times still ascend: (-20, 500) sorts
        // before (-20, 700) and (-19, 100). Widening to 64 bits first keeps the negation from
        // overflowing.
        return std::tuple(-std::int64_t{ValueOf(member.level)}, ValueOf(member.levelUpTimestamp));
    };
    return rank(*x) < rank(*y);
}

}  // namespace game::model
