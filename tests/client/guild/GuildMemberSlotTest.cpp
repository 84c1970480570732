/*
 * Checks with a table of cases which management menu a viewer gets for a member. The guild is read
 * from JSON, so no server or running game is needed, and each case passes its member and the
 * viewer's id to GetManagementMenuState.
 */
#include "client/guild/members/GuildMemberSlot.h"

#include <gtest/gtest.h>

#include "framework/databinding/Root.h"
#include "game/model/Guilds.h"

namespace client {
namespace {

TEST(GuildMemberSlot, MenuDependsOnTheRanksOfViewerAndMember) {
    // These ids must match the keys in the JSON. The bot's is negative, and the viewer 0 in the
    // last case isn't in the guild.
    constexpr std::int64_t MASTER = 1, DEPUTY = 2, OTHER_DEPUTY = 3, MEMBER = 4, OTHER_MEMBER = 5, BOT = -6;
    const auto guild = framework::ReadTree<game::model::Guild>(
        R"({"members": {"1": {"gm": true}, "2": {"deputy": true}, "3": {"deputy": true}, "4": {}, "5": {}, "-6": {}}})");
    using enum GuildMemberSlot::ManagementMenuState;
    constexpr struct {
        std::int64_t viewer;
        std::int64_t member;
        GuildMemberSlot::ManagementMenuState expected;
    } CASES[] = {
        {MASTER, MASTER, Unavailable},
        {MASTER, DEPUTY, GuildMasterToDeputy},
        {MASTER, MEMBER, GuildMasterToMember},
        {MASTER, BOT, BotMenu},
        {DEPUTY, MASTER, Unavailable},
        {DEPUTY, OTHER_DEPUTY, Unavailable},
        {DEPUTY, DEPUTY, Unavailable},
        {DEPUTY, MEMBER, DeputyToMember},
        {DEPUTY, BOT, BotMenu},
        {MEMBER, MASTER, Unavailable},
        {MEMBER, OTHER_MEMBER, Unavailable},
        {MEMBER, BOT, Unavailable},
        {0, MEMBER, Unavailable},
    };
    // The result of GetMember is dereferenced, so each member in the table must exist in the
    // guild.
    for (const auto& [viewer, member, expected] : CASES)
        EXPECT_EQ(GuildMemberSlot::GetManagementMenuState(*guild, *guild->members->GetMember(member), viewer),
                  expected)
            << viewer << " looks at " << member;
}

}  // namespace
}  // namespace client
