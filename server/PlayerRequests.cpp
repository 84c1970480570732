/*
 * Answers the requests that concern a player's own affairs: looks, profiles, gifts, rewards and
 * codes. A handler reads its parameters from the Call, changes the player through World and adds
 * further documents to the response where the client needs them. It turns a request down by
 * throwing a Refusal or, for codes, by sending a status. Rewards that can be had once leave a mark
 * on the player, such as a deleted gift, a token or a used code, and the mark is set before the
 * reward is given.
 */
#include <algorithm>
#include <array>

#include "server/Requests.h"

namespace server {

namespace {

void SetLook(Call& call) {
    std::vector<Json> look = At(call.player.own, {"player", "skin"}).Items();
    const std::string csv = call.Text("skins_csv");
    std::size_t from = 0;
    // Fills the existing slots from left to right. With "7,12" the first slot becomes 7 and the
    // second 12, further slots keep their items, and numbers beyond the last slot are ignored.
    for (Json& part : look) {
        if (from >= csv.size()) break;
        part = Number(csv.substr(from));
        // Clients can't read negative numbers here. They would reject every response that contains this
        // player's profile, including those to logins.
        if (Number(part) < 0) throw Refusal("This item doesn't exist.");
        // After the last number `find` returns npos, and adding 1 to that would wrap around to 0
        // and read the list again. The minimum makes it size + 1 instead, which ends the loop.
        from = std::min(csv.size(), csv.find(',', from)) + 1;
    }
    // The slots were changed in a local list, so a refusal above leaves the player's look as it
    // was.
    call.world.Change(call.player, Nested({"player", "skin"}, Json::List(std::move(look))));
    call.world.ShowMember(call.player);
}

void RideMount(Call& call) {
    constexpr std::int64_t HOUR = 3600;
    const std::int64_t id = call.Number("skin_id");
    call.world.TakeSkins(call.player, id, 1);
    const Json* const mount = FindThing(At(call.world.Common(), {"static_skins"}), id);
    // Durations are in hours: 24 becomes 86400 seconds, and "ts" is the moment when the ride ends.
    // A mount that isn't in the list gets 0 and ends at once.
    const std::int64_t duration = mount ? Value(*mount, "dur") * HOUR : 0;
    call.world.Change(call.player, Nested({"player", "horse"},
                                          Json::Object({{"id", id}, {"ts", call.world.Now() + duration}})));
    call.world.ShowMember(call.player);
}

void SetInfo(Call& call) {
    call.world.Change(call.player, Nested({"player", "inf"}, call.Text("info")));
}

void SendProfile(Call& call) {
    const std::int64_t id = call.Number("id");
    if (call.world.Profile(id).IsNull()) throw Refusal("This player doesn't exist.");
    call.AddProfile(id);
}

void SendHistory(Call& call) {
    const Json career = Townsfolk::CareerOf(call.world, call.Number("id"));
    call.Add("player_history", Nested({std::to_string(call.Number("id"))}, career));
    // The career refers to guilds by id, so the guild of each season is sent along.
    for (const Json& season : career.Items()) call.AddGuild(Value(season, "g"), false);
}

void SendSeasonRanking(Call& call) {
    call.Add(call.world.Common(), {"players_season_ranking"});
    call.Add(call.player.own, {"season_rank_pos"});
    // The ranking holds nothing but ids, so the profiles have to come with it.
    for (const Json& id : At(call.world.Common(), {"players_season_ranking"}).Items())
        call.AddProfile(Number(id));
}

void SendGifts(Call& call) {
    call.Add(call.player.own, {"gifts"});
    for (const auto& [id, gift] : At(call.player.own, {"gifts"}).Members())
        call.AddProfile(Value(gift, "sender"));
}

void CollectGift(Call& call) {
    const std::string id = std::to_string(call.Number("gift_id"));
    const Json gift = At(call.player.own, {"gifts", id});
    if (gift.IsNull()) throw Refusal("This gift is gone.");
    // Deleting the gift comes first. A repeated request then finds no gift and is refused above.
    // The reward is still known from `gift`.
    call.world.Change(call.player, Nested({"gifts", id, "del"}, 1));
    call.world.GiveReward(call.player, World::RewardOf(gift));
}

void CollectDailyReward(Call& call) {
    if (call.player.Number("dailyreward_tkn") == 1) throw Refusal("You already have today's reward.");
    const auto& rewards = At(call.world.Common(), {"static_dailyloginrewards"}).Items();
    // Also protects the remainder below from a division by zero.
    if (rewards.empty()) throw Refusal("There are no daily rewards.");
    // The stored day is the number of the last reward, which is also the index of the next one.
    // With 7 rewards, a stored 3 leads to the fourth, and a stored 7 gives 7 % 7 = 0 and starts
    // over with the first, after which 1 is stored.
    const std::int64_t day = call.player.Number("last_claimed_rew_day") % std::ssize(rewards);
    call.world.Change(
        call.player,
        Nested({"player"}, Json::Object({{"dailyreward_tkn", true}, {"last_claimed_rew_day", day + 1}})));
    call.world.GiveReward(call.player, At(rewards[static_cast<std::size_t>(day)], {"reward"}));
}

void CollectSeasonPass(Call& call) {
    const Json season = At(call.world.Common(), {"season", "no"});
    const Json pass = At(call.player.own, {"player", "spass"});
    // One request can claim a tier of both tracks. A parameter of 0 means that nothing is claimed
    // from that track. Each track has its own mask, so the same number can be claimed once in
    // each.
    for (const auto& [parameter, mask, kind] :
         {std::tuple("no_normal", "tkn_n", "normal"), {"no_premium", "tkn_p", "premium"}}) {
        const std::int64_t number = call.Number(parameter);
        if (number == 0) continue;
        const auto& tiers = At(call.world.Common(), {"static_seasonpasses"}).Items();
        const auto tier = std::ranges::find_if(tiers, [&](const Json& item) {
            // Tiers of all seasons share one list, so the number alone wouldn't identify one.
            return At(item, {"season_no"}) == season && Value(item, "no") == number;
        });
        if (tier == tiers.end() || Value(pass, "pts") < Value(*tier, "pts")) {
            throw Refusal("You haven't reached this reward yet.");
        }
        if (World::HasReceived(call.player, {"player", "spass", mask}, number))
            throw Refusal("You already have this reward.");
        // Only the premium track needs a pass that hasn't expired. Points are required for both.
        if (kind == std::string_view("premium") && Value(pass, "ex") <= call.world.Now()) {
            throw Refusal("You need the season pass for this reward.");
        }
        call.world.GiveOnce(call.player, {"player", "spass", mask}, number, At(*tier, {kind}));
    }
}

void SendFriends(Call& call) {
    // The commas at both ends let whole ids be searched: ",12," isn't found in ",123,45,",
    // although "12" is.
    const std::string friends = "," + call.Text("facebookid_csv") + ",";
    Json known = At(call.player.own, {"player2facebook"});
    // Set needs an object, which a player without any known friends may not have yet. Friends
    // found earlier stay in it, even if the client no longer lists them.
    if (!known.Is(Json::Kind::Object)) known = Json::Object();
    for (const auto& [id, player] : call.world.Players()) {
        for (const std::string& account : player.outsideAccounts) {
            // "facebook:123" becomes "123". Accounts of other services are sorted out by the
            // prefix check below.
            const std::string outside = account.substr(account.find(':') + 1);
            if (account.starts_with("facebook:") && friends.find("," + outside + ",") != std::string::npos) {
                known.Set(std::to_string(id), outside);
            }
        }
    }
    call.world.Change(call.player, Json::Object({{"player2facebook", known}}));
}

void CollectFriendsReward(Call& call) {
    const std::int64_t number = call.Number("no");
    const auto& rewards = At(call.world.Common(), {"static_facebookfriendsreward"}).Items();
    const auto reward =
        std::ranges::find_if(rewards, [&](const Json& item) { return Value(item, "no") == number; });
    const Path mask = {"player", "fbreward_tkn"};
    // Counts the friends that SendFriends has stored, not any number sent by the client.
    const std::int64_t friends = std::ssize(At(call.player.own, {"player2facebook"}).Members());
    // The order matters: the last condition reads `*reward`, which is only valid once the first
    // has ruled out the end of the list.
    if (reward == rewards.end() || World::HasReceived(call.player, mask, number) ||
        friends < Value(*reward, "required_friends_count")) {
        throw Refusal("You can't claim this reward.");
    }
    call.world.GiveOnce(call.player, mask, number, At(*reward, {"reward"}));
}

void UseFriendCode(Call& call) {
    const std::int64_t number = call.Number("code");
    // The prefix keeps friend codes apart from the plain link codes that UseDeepLinks stores in
    // the same set.
    const std::string code = "friend " + std::to_string(number);
    // "01005" and "1005a" aren't valid codes, although both would be read as 1005.
    const bool isKnown = std::to_string(number) == call.Text("code") && number != call.player.id &&
                         !call.world.Profile(number).IsNull();
    if (!isKnown) return call.Add("friend_code_status", call.Translate("T_FRIEND_CODE_UNKNOWN"));
    // A single step both checks and records the code, since `insert` reports false if it was there
    // already.
    if (!call.player.usedCodes.insert(code).second)
        return call.Add("friend_code_status", call.Translate("T_FRIEND_CODE_USED"));
    call.world.GiveReward(call.player, Json::Object({{"en", 30}}));
    call.Add("friend_code_status", "ok");
}

void UseDeepLinks(Call& call) {
    constexpr std::int64_t ENERGY = 30;
    // A code that was used before is answered with a status and earns no energy.
    if (!call.player.usedCodes.insert(call.Text("code")).second) return call.Add("deeplink_status", "used");
    call.world.GiveReward(call.player, Json::Object({{"en", ENERGY}}));
    call.Add("deeplink_status", "ok");
    call.Add("deep_energy", ENERGY);
}

void Rate(Call& call) {
    // A negative number of stars means that the player declined. They can still rate the game another time.
    if (call.Number("stars") < 0 || call.player.Number("rate_tkn") == 1) return;
    // The token is set first, and the check above then ends any later rating without a reward.
    call.world.Change(call.player, Nested({"player", "rate_tkn"}, true));
    call.world.GiveReward(call.player,
                          Json::Object({{"en", At(call.world.Common(), {"setup", "ratepopup_en"})}}));
}

void KeepAttributionId(Call& call) {
    Json ids = At(call.player.own, {"appsflyer_ids"});
    // Ids are appended, so earlier ones are kept, and one that is sent twice appears twice.
    ids.Add(call.Text("appsflyer_id"));
    call.world.Change(call.player, Json::Object({{"appsflyer_ids", ids}}));
}

void KeepNotificationToken(Call& call) {
    // Stored in a field of the player instead of their document, so it doesn't go through Change.
    // A new token replaces the old one.
    call.player.notificationToken = call.Text("ntoken");
}

/// Does nothing, because the player's progress is saved with any request: see `World::SaveTutorial`.
void SaveTutorial(Call&) {}

// The handlers are local to this file, so a path in this table is the only way to reach them.
// SaveTutorial is listed so that its path has a handler.
constexpr Request REQUESTS[] = {
    {"logged/player/setskin", SetLook},
    {"logged/player/mountskin", RideMount},
    {"logged/player/setinfo", SetInfo},
    {"logged/player/getprofile", SendProfile},
    {"logged/player/gethistory", SendHistory},
    {"logged/player/getindividualseasonranking", SendSeasonRanking},
    {"logged/player/getgifts", SendGifts},
    {"logged/player/collectgift", CollectGift},
    {"logged/player/collectdailyreward", CollectDailyReward},
    {"logged/player/collectseasonpass", CollectSeasonPass},
    {"logged/player/fbfriends", SendFriends},
    {"logged/player/collectfacebookfriendsreward", CollectFriendsReward},
    {"logged/player/userfriendcode", UseFriendCode},
    {"logged/player/usedeeplink", UseDeepLinks},
    {"logged/player/addrate", Rate},
    {"logged/player/savetutorial", SaveTutorial},
    {"logged/player/sendappsflyerdata", KeepAttributionId},
    {"logged/player/setnotificationtoken", KeepNotificationToken},
};

}  // namespace

// The table has static storage, so the span stays valid for as long as the program runs.
std::span<const Request> PlayerRequests() {
    return REQUESTS;
}

}  // namespace server
