/*
 * Feeds small JSON texts to the guild, member, profile and invitation nodes and checks what they
 * answer. Most tests parse a node with ReadTree and either query it directly or merge it into a
 * longer-lived node with Update, because the rules differ in what a merge keeps, replaces or
 * ignores. Removing members takes a fixed order of calls: mark, update, then drop. The name test
 * also needs a localization service, which it registers and removes itself.
 */
#include "game/model/Guilds.h"

#include "framework/databinding/Root.h"
#include "game/model/GameSettings.h"
#include "game/model/Invitations.h"
#include "game/model/PlayersInfo.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/framework/ui/TestLocalization.h"

namespace game::model {
namespace {

using framework::ReadTree;
using Ids = std::vector<std::int64_t>;

// Reduces members to their ids in the given order, so one comparison checks both the selection and
// the ranking.
Ids IdsOf(const std::vector<std::shared_ptr<GuildMember>>& members) {
    Ids ids;
    for (const auto& member : members) ids.push_back(member->id);
    return ids;
}

TEST(GuildTests, MembersRankByLevelAndThenByLevelUpTime) {
    // The keys become the ids. A missing time ranks as the earliest, so at level 12 member 7 comes
    // before member 2 (time 1), and at level 10 the order is 8, 9 (50), 3 (100). Member 4 has no
    // level and comes last.
    const auto members = ReadTree<GuildMembers>(R"({
        "3":{"lvl":10,"lvlup_ts":100}, "-5":{"lvl":30}, "7":{"lvl":12,"deputy":true}, "4":{},
        "9":{"lvl":10,"lvlup_ts":50,"gm":true}, "8":{"lvl":10}, "2":{"lvl":12,"lvlup_ts":1}})");
    EXPECT_EQ(IdsOf(members->GetMembers()), (Ids{-5, 7, 2, 8, 9, 3, 4}));
    // Member -5 has the highest level but is passed over in favour of 7. With true, the given id 7
    // is left out as well, and 2 is next in rank.
    EXPECT_EQ(members->GetTheBestMember(false, 7)->id, 7);
    EXPECT_EQ(members->GetTheBestMember(true, 7)->id, 2);
    EXPECT_EQ(members->GetGuildMaster()->id, 9);
    EXPECT_EQ(IdsOf(members->GetDeputies()), Ids{7});

    const auto bots = ReadTree<GuildMembers>(R"({"-1":{"lvl":1},"-2":{"lvl":2},"7":{"lvl":9}})");
    // With 7 left out, just negative ids remain. They are then accepted as a fallback, and -2 wins
    // with level 2 against level 1.
    EXPECT_EQ(bots->GetTheBestMember(true, 7)->id, -2);
    EXPECT_EQ(GuildMembers().GetTheBestMember(false, 7), nullptr);
}

TEST(GuildTests, ProfileKeepsTheLatestOnlineTimeAndMemberTheOneSentLast) {
    GuildMembers members;
    PlayersInfo players;
    // Both nodes get the same JSON, so any difference between them comes from their own merge
    // rules.
    const auto receive = [&](const char* json) {
        members.Update(*ReadTree<GuildMembers>(json));
        players.Update(*ReadTree<PlayersInfo>(json));
    };
    receive(R"({"5":{"lts":1000}})");
    // Both pointers are fetched once and must show the later updates too, so a merge has to change
    // the existing objects instead of replacing them.
    const auto member = members.GetMember(5);
    const auto player = players.GetPlayer(5);
    const GameSettings settings;
    // With default settings the last time 1000 counts as online while it is less than 60 seconds
    // away in either direction: 1059 and 941 are inside, 1060 and 940 are not.
    const std::pair<std::int64_t, bool> TIMES[] = {{1059, true}, {1060, false}, {941, true}, {940, false}};
    for (const auto& [now, isOnline] : TIMES) {
        EXPECT_EQ(member->IsOnline(now, settings), isOnline) << now;
        EXPECT_EQ(player->IsOnline(now, settings), isOnline) << now;
    }

    // A profile keeps the latest time, a member the one that was sent last.
    receive(R"({"5":{"lts":900}})");
    EXPECT_EQ(member->LastTimestamp(), 900);
    EXPECT_EQ(player->LastTimestamp(), 1000);
    member->SetOnlineTimestamp(1500);
    player->SetOnlineTimestamp(1500);
    EXPECT_EQ(member->LastTimestamp(), 1500);
    // This update has no time, yet it discards the member's locally set 1500 and brings back the
    // 900 sent before. The profile keeps 1500 because that is the latest time it has seen.
    receive(R"({"5":{"lvl":3}})");
    EXPECT_EQ(member->LastTimestamp(), 900);
    EXPECT_EQ(player->LastTimestamp(), 1500);
}

TEST(GuildTests, MembersMissingFromTheReloadedListAreRemoved) {
    Guilds guilds;
    // The value 0 gives a closed guild and 2 an open one. Guild 3 has no value and counts as open.
    guilds.Update(*ReadTree<Guilds>(
        R"({"1":{"open":0,"members":{"5":{},"6":{}}},"2":{"open":2,"members":{"7":{}}},"3":{}})"));
    EXPECT_EQ(guilds.GetGuild(1)->GuildType(), GuildType::Close);
    EXPECT_EQ(guilds.GetGuild(2)->GuildType(), GuildType::Open);
    EXPECT_EQ(guilds.GetGuild(3)->GuildType(), GuildType::Open);
    EXPECT_EQ(guilds.FindGuildByGuildMember(7)->id, 2);
    EXPECT_EQ(guilds.FindGuildMember(8), nullptr);

    // Lists member 6 alone. An update may be partial, so the absence of 5 must not remove that
    // member by itself.
    const auto update = [&] { guilds.Update(*ReadTree<Guilds>(R"({"1":{"members":{"6":{}}}})")); };
    update();
    EXPECT_NE(guilds.FindGuildMember(5), nullptr);
    // Marking comes before the update, because the update is what shows that 6 is still present.
    // Member 5 stays in the list, still marked, until the drop below.
    guilds.MarkAllGuildMembersDirty();
    update();
    EXPECT_NE(guilds.FindGuildMember(5), nullptr) << "the update may contain only one member";
    guilds.GetGuild(1)->members->DropUnmentioned();
    EXPECT_EQ(guilds.FindGuildMember(5), nullptr);
    EXPECT_EQ(guilds.FindGuildMember(6)->id, 6);
    // The members of guild 2 were marked too and not sent again, but the drop was called for guild
    // 1, so 7 stays.
    EXPECT_NE(guilds.FindGuildMember(7), nullptr);
}

TEST(GuildTests, GuildCantBeRejoinedForAWeek) {
    const auto left = ReadTree<GuildsLeft>(R"([{"id":4,"ts":1000},{"id":4,"ts":9000000},{"id":5,"ts":1}])");
    // A week is 604800 seconds, so leaving at 1000 blocks up to and including 605800. One second
    // later nothing is returned, despite the second entry for guild 4 with its later time.
    EXPECT_EQ(left->GetBlockedInfo(4, 605800), left->Value()[0]);
    EXPECT_EQ(left->GetBlockedInfo(4, 605801), nullptr);
    EXPECT_EQ(left->GetBlockedInfo(6, 0), nullptr);
}

TEST(GuildTests, UpdatesDontChangeAKnownBanner) {
    Guilds guilds;
    // The seventh number is ignored: both the key and the written array below hold six values.
    guilds.Update(*ReadTree<Guilds>(R"({"1":{"banner":[3,1,0,2,5,4,9]}})"));
    guilds.Update(*ReadTree<Guilds>(R"({"1":{"banner":[2,2,2,2,2,2]}})"));
    GuildBannerLook& look = *guilds.GetGuild(1)->banner;
    EXPECT_EQ(GuildBannerLookExtension::GenerateKey(&look), "3_1_0_2_5_4");
    EXPECT_EQ(look.Write().Write(), "[3,1,0,2,5,4]");
    // The values are read by position, counted from 0: the flag is at index 3 and its second color
    // at index 5.
    EXPECT_EQ(look.FlagId(), 2);
    EXPECT_EQ(look.FlagColor2Id(), 4);

    // Elements missing from a short array count as 0, which is why the final key ends in 0_0.
    const auto edited = ReadTree<GuildBannerLook>("[3,1,0,2]");
    EXPECT_FALSE(GuildBannerLookExtension::IsSame(*edited, &look));
    EXPECT_FALSE(edited->ChangeElement(GuildBannerLookElement::None, 5));
    EXPECT_TRUE(edited->ChangeElement(GuildBannerLookElement::Crown, 7));
    // Set overwrites a banner that is already known, which Update refuses to do. The crown is at
    // index 2, so the 0 there becomes 7.
    GuildBannerLookExtension::Set(look, edited.get());
    EXPECT_TRUE(GuildBannerLookExtension::IsSame(*edited, &look));
    EXPECT_EQ(GuildBannerLookExtension::GenerateKey(&look), "3_1_7_2_0_0");
}

TEST(GuildTests, InvitationUpdateResetsSeenAndKeepsIsAuto) {
    NewGuildInvitation invitation;
    const auto receive = [&](const char* json) { invitation.Update(*ReadTree<NewGuildInvitation>(json)); };
    const auto list = ReadTree<GuildInvitationList>(R"([{"is_auto":1,"to_guild":{"id":8}},{}])");
    EXPECT_TRUE(list->Value()[0]->IsAuto());
    EXPECT_EQ(list->Value()[0]->guild->id, 8);
    EXPECT_FALSE(list->Value()[1]->IsAuto());

    invitation.seen = true;
    // The merge resets seen, so a new invitation shows up as unseen. The is_auto of this update
    // isn't taken over, while after Clear below it is, and it then survives an update without the
    // field.
    receive(R"({"invitation_id":1,"is_auto":1})");
    EXPECT_FALSE(invitation.seen);
    EXPECT_FALSE(invitation.IsAuto());
    // A restart clears the invitation.
    invitation.Clear();
    receive(R"({"invitation_id":2,"is_auto":1})");
    EXPECT_TRUE(invitation.IsAuto());
    receive(R"({"invitation_id":3})");
    EXPECT_EQ(invitation.id, 3);
    EXPECT_TRUE(invitation.IsAuto());
}

TEST(GuildTests, NameIsAvailableOnlyIfTheServerSaysSo) {
    // A node that has received no answer counts as not available, so a name can't pass before the
    // server has replied.
    EXPECT_FALSE(CheckName().IsLastNameAvailable());
    EXPECT_TRUE(ReadTree<CheckName>(R"("")")->IsLastNameAvailable());
    EXPECT_FALSE(ReadTree<CheckName>(R"("taken")")->IsLastNameAvailable());
}

TEST(GuildTests, FriendCodeStatusIsAnErrorUnlessItIsOk) {
    // The comparison is case-sensitive. Any other text is returned unchanged as the error, as "OK"
    // shows.
    EXPECT_EQ(ReadTree<FriendCodeStatus>(R"("ok")")->Error(), std::nullopt);
    EXPECT_EQ(ReadTree<FriendCodeStatus>(R"("OK")")->Error(), "OK");
}

class GuildNameTests : public framework::ServicesFixture {};

TEST_F(GuildNameTests, DummyNameIsTranslated) {
    const auto members =
        ReadTree<GuildMembers>(R"({"1":{"name":"Dummy"},"2":{"name":"dummy"},"3":{},"4":{"name":null}})");
    const auto name = [&](std::int64_t id) { return members->GetMember(id)->Name(); };
    // No localization is registered yet, so the placeholder name has no value. The name is looked
    // up at each call, and the same member is translated once the service exists.
    EXPECT_EQ(name(1), std::nullopt);
    framework::TestLocalization localization;
    localization.texts["T_DUMMY"] = "Straw man";
    Create().AddService<framework::ILocalization>(&localization);
    EXPECT_EQ(name(1), "Straw man");
    EXPECT_EQ(name(2), "dummy");
    EXPECT_EQ(name(3), "");
    EXPECT_EQ(name(4), "");
    // The localization is a local object, so it must leave the locator before it is destroyed at
    // the end of the test.
    locator->RemoveService<framework::ILocalization>();
}

}  // namespace
}  // namespace game::model
