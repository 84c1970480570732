/*
 * Carries out the clients' requests about guilds and their chat. The table of requests maps task
 * names to handlers, and a handler reads the fields it needs from its `Call`, checks them, changes
 * the shared `World` and adds data to the response. Checks come before changes, and a failed one
 * throws `Refusal`, so that a refused request leaves the world as it was. Guilds, messages and
 * applications lie in the tree that `World::Common` returns, while invitations and the guilds a
 * player has left are in the player's own data. A change names those who are told about it,
 * usually the guild's members.
 */
#include <algorithm>
#include <map>

#include "server/Requests.h"

namespace server {

namespace {

// The limit for each conversation if the request names a boss event or another guild.
constexpr std::size_t CHAT_PAGE = 30;
/// How many messages of each conversation a client gets if it requests all conversations, so that it can
/// count the new ones.
constexpr std::size_t LATEST_CHAT = 100;

// Returns the id of the player's guild and throws `Refusal` if there is none, so callers never get
// 0. Handlers that use it therefore need no separate check for membership.
std::int64_t OwnGuild(const Call& call) {
    const std::int64_t guild = World::GuildOf(call.player);
    if (guild == 0) throw Refusal("You aren't in a guild.");
    return guild;
}

// Looks up a flag such as "gm" or "deputy" in the player's entry among the guild's members;
// anything but 1 counts as not having the role. For a player without a guild this throws `Refusal`
// instead of returning false.
bool HasRole(const Call& call, const char* role) {
    const std::string guild = std::to_string(OwnGuild(call));
    return Number(At(call.world.Common(),
                     {"guilds", guild, "members", std::to_string(call.player.id), role})) == 1;
}

// Handlers call this before their first change, since it stops them by throwing.
void RequireMaster(const Call& call) {
    if (!HasRole(call, "gm")) throw Refusal(call.Translate("T_MASTER_ONLY"));
}

// Lets deputies and the master pass. A master needn't have the "deputy" flag, because everyone
// without it is checked for "gm" next. Ordinary members get the text that is about masters.
void RequireOfficer(const Call& call) {
    if (!HasRole(call, "deputy")) RequireMaster(call);
}

// Wraps the update in the path of the player's own guild and sends it to the members. For guild
// 107, {"banner": [1]} becomes {"guilds": {"107": {"banner": [1]}}}, so the update has to contain
// only the fields that change.
void ChangeGuild(Call& call, const Json& update) {
    const std::int64_t guild = OwnGuild(call);
    call.world.Change(Nested({"guilds", std::to_string(guild)}, update), World::GuildMates(guild));
}

// Returns null if the player's guild has no member with this key, which is what `MemberKey` tests.
// The result is a reference, so read it before changing the world.
const Json& Member(const Call& call, const std::string& key) {
    return At(call.world.Common(), {"guilds", std::to_string(OwnGuild(call)), "members", key});
}

// Takes the guild as a parameter because a player who wants to join isn't in it yet.
void RequireRoom(const Call& call, std::int64_t guild) {
    if (!call.world.HasRoom(guild)) throw Refusal(call.Translate("T_GUILD_FULL"));
}

/// Returns the requested member's key in the tree: requests contain the id as a number. Throws `Refusal` if
/// the guild has no such member.
std::string MemberKey(const Call& call) {
    const std::string key = std::to_string(call.Number("member_id"));
    if (Member(call, key).IsNull()) throw Refusal("This player isn't in your guild.");
    return key;
}

/// Returns the requested banner. Throws `Refusal` for impossible numbers. Clients can't read some of them and
/// would reject every response that contains this guild, including those to logins.
Json Banner(const Call& call) {
    constexpr std::int64_t HIGHEST_PART = 999;
    const std::string csv = call.Text("banner_csv");
    Json parts = Json::List();
    // `from` is the start of the next part. For "3,12" it goes from 0 to 2, and then, as there is
    // no further comma, to 4 + 1 = 5, which ends the loop. Without `std::min`, adding 1 to `npos`
    // would give 0, and the loop would start over. An empty text gives an empty list.
    for (std::size_t from = 0; from < csv.size(); from = std::min(csv.size(), csv.find(',', from)) + 1) {
        // The substring reaches to the end of the whole text, so this relies on `Number` reading
        // just the digits before the next comma.
        const std::int64_t part = Number(csv.substr(from));
        if (part < 0 || part > HIGHEST_PART) throw Refusal("This part of a banner doesn't exist.");
        parts.Add(part);
    }
    return parts;
}

/// Posts a message to all members of the guild. Only its master and deputies can do this, and only one of
/// them each hour.
void Announce(Call& call, const std::string& text) {
    constexpr std::int64_t COOLDOWN = 3600;
    RequireOfficer(call);
    const std::string guild = std::to_string(OwnGuild(call));
    // "all_msg_ts" is the time at which the wait ends, not the time of the last announcement.
    // After one at 1000 it is 4600, and the next is possible from 4601.
    if (Number(At(call.world.Common(), {"guilds", guild, "all_msg_ts"})) >= call.world.Now())
        throw Refusal(call.Translate("T_TO_ALL_WAITS"));
    // The kind of message depends on the sender's role: 2 for the master, 5 for a deputy.
    // `PinChat` accepts only kind 2.
    call.world.AddChat(call.player.id, text, HasRole(call, "gm") ? 2 : 5, 0, 0);
    ChangeGuild(call, Json::Object({{"all_msg_ts", call.world.Now() + COOLDOWN}}));
}

// Posts either a typed message or, if "share_info" is set, a line of a battle that the player
// shares. A typed message goes to another guild, to a boss event or, if both ids are 0, to the
// player's own guild. Shared lines go to the own guild.
void AddChat(Call& call) {
    World& world = call.world;
    const std::string kind = call.Text("share_info");
    if (kind.empty()) {
        const std::string text = call.Text("msg");
        if (text.empty()) throw Refusal("Your message is empty.");
        const std::int64_t other = call.Number("guild2_id");
        const std::int64_t event = call.Number("boss_event_id");
        constexpr std::string_view TO_ALL = "/all ";
        // Announcements exist only in the own guild's chat. "/all hi" announces "hi", but "/all "
        // without a text behind it is posted as an ordinary message, because the text has to be
        // longer than the prefix.
        if (other == 0 && event == 0 && text.size() > TO_ALL.size() && text.starts_with(TO_ALL))
            return Announce(call, text.substr(TO_ALL.size()));
        // Only messages in the own guild's chat get a scheduled reply; an announcement has already
        // returned above.
        if (other == 0 && event == 0) world.Schedule("reply", call.player, 20);
        return world.AddChat(call.player.id, text, 0, other, event);
    }
    const bool isCrit = kind == "crit";
    std::string text =
        std::to_string(call.Number("share_battle_id")) + "," + std::to_string(call.Number("share_line_no"));
    if (isCrit) text += "," + std::to_string(call.Number("share_shields"));
    text += "," + call.Text("share_name") + "," + std::to_string(call.Number("share_guild2_id"));
    world.AddChat(call.player.id, text, isCrit ? 4 : 3, 0, 0);
}

// Returns the key of the requested message in the tree, where ids have a leading underscore: "57"
// becomes "_57". A message that this player can't see is refused with the same text as one that
// doesn't exist.
std::string ChatKey(const Call& call) {
    const std::string key = "_" + call.Text("msg_id");
    const Json& entry = At(call.world.Common(), {"chat", key});
    if (entry.IsNull() || !call.world.ChatFor(call.player, entry))
        throw Refusal("This message doesn't exist any more.");
    return key;
}

// The translation goes only into the response, under the message's key; the stored message keeps
// its text.
void TranslateChat(Call& call) {
    const std::string key = ChatKey(call);
    const std::string text = Text(At(call.world.Common(), {"chat", key, "msg"}));
    call.Add("translated_chat", Nested({key, "msg"}, "(translated) " + text));
}

// Pins a message, or removes its pin if "pin" isn't 1.
void PinChat(Call& call) {
    RequireMaster(call);
    const std::string key = ChatKey(call);
    if (Number(At(call.world.Common(), {"chat", key, "t"})) != 2)
        throw Refusal("Only the guild master's messages to all can be pinned.");
    // The last argument is the time at which the pin ends: 86400 seconds, a day, from now. 0 means
    // not pinned.
    Pin(call.world, OwnGuild(call), key, call.Number("pin") == 1 ? call.world.Now() + 86400 : 0);
}

// Besides answering two tasks itself, this ends the handlers that change roles, so that their
// response shows the guild after the change.
void SendOwnGuild(Call& call) {
    call.AddGuild(OwnGuild(call), true);
}

// Searches the player's own invitations, where the guild's id is nested in "to_guild".
bool IsInvited(const Call& call, std::int64_t guild) {
    return std::ranges::any_of(At(call.player.own, {"invitation_list"}).Items(),
                               [guild](const Json& invitation) {
                                   return Number(At(invitation, {"to_guild", "id"})) == guild;
                               });
}

// Adds the guild, and tells the client whether the player has already applied to it or been
// invited. These two keys are left out, not set to 0, if they don't apply.
void SendOtherGuild(Call& call) {
    const std::int64_t guild = call.Number("guild_id");
    call.AddGuild(guild, true);
    for (const auto& [id, application] : At(call.world.Common(), {"guild_applications"}).Members()) {
        if (Value(application, "p") == call.player.id && Value(application, "g") == guild) {
            call.Add("application_sent", 1);
        }
    }
    if (IsInvited(call, guild)) call.Add("invitation_exists", 1);
}

void SendGuildHistory(Call& call) {
    const std::string id = std::to_string(call.Number("id"));
    Json history = At(call.world.Common(), {"guild_history", id});
    // A guild without a history gets empty lists, so that the response has the same shape and the
    // code below finds a "top3".
    if (history.IsNull()) history = Json::Object({{"trophies", Json::List()}, {"top3", Json::List()}});
    std::vector<Json> best = At(history, {"top3"}).Items();
    const auto guildOf = [](const Json& season) { return Value(season, "g"); };
    for (Json& top : best) {
        const Json career = Townsfolk::CareerOf(call.world, Value(top, "pl"));
        // Counts the seasons that this player spent in the requested guild: a career with the
        // guilds 101, 101 and 104 gives 2 for guild 101. The number goes into a local value and
        // isn't stored in the world.
        top.Set("seasons", std::ranges::count(career.Items(), call.Number("id"), guildOf));
        call.AddProfile(Value(top, "pl"));
    }
    history.Set("top3", Json::List(std::move(best)));
    call.Add("guild_history", Nested({id}, history));
}

/// Whether the player left this guild less than a week ago, and so can't join it yet.
bool HasLeftRecently(const Call& call, std::int64_t id) {
    constexpr std::int64_t WEEK = 604800;
    return std::ranges::any_of(At(call.player.own, {"guilds_left"}).Items(), [&](const Json& left) {
        // The last second still counts: a player who left at 1000 is kept out up to and including
        // 605800.
        return Value(left, "id") == id && Value(left, "ts") + WEEK >= call.world.Now();
    });
}

// Whether the player could join without an invitation. This only serves to rank search results;
// `Join` makes its own checks, so that it can give a reason for each refusal. Keep the two in
// step.
bool CanJoin(const Call& call, std::int64_t id, const Json& guild) {
    return Value(guild, "open") == 1 && Value(guild, "reqlvl") <= call.player.Number("lvl") &&
           call.world.HasRoom(id) && !HasLeftRecently(call, id);
}

/// Whether all members have left. Searches leave out such a guild, and other guilds can take its name.
bool IsForsaken(const Json& guild) {
    return Value(guild, "m") == 0;
}

/// Finds guilds by name. Those that the player can join at once come first, and among them those from the
/// requested country. Without a query, two kinds of guilds are left out: the one that removed the player, and
/// those that have invited the player, because the game lists these above the results.
void Search(Call& call) {
    const std::string query = Folded(call.Text("query"));
    const std::string country = call.Text("country");
    const std::int64_t kickedFrom = call.player.Number("kicked_from_guild");
    std::vector<std::pair<int, std::int64_t>> found;
    for (const auto& [key, guild] : At(call.world.Common(), {"guilds"}).Members()) {
        const std::int64_t id = Number(Json(key));
        // An empty query is found in every name, at position 0, so it lists all guilds that aren't
        // left out otherwise.
        if (IsForsaken(guild) || Folded(Text(At(guild, {"n"}))).find(query) == std::string::npos) continue;
        if (query.empty() && (id == kickedFrom || IsInvited(call, id))) continue;
        // Being able to join outweighs the country: 0 is joinable and from the country, 1 joinable
        // from elsewhere, 2 not joinable but from the country, and 3 neither.
        const int rank = (CanJoin(call, id, guild) ? 0 : 2) + (Text(At(guild, {"c"})) == country ? 0 : 1);
        found.emplace_back(rank, id);
    }
    // Pairs are compared by rank first and then by id, so guilds of equal rank appear in the order
    // of their ids.
    std::ranges::sort(found);
    Json ids = Json::List();
    for (const auto& [rank, id] : found) {
        ids.Add(id);
        call.AddGuild(id, false);
    }
    // The client gets the ranking from this list, apart from the guilds' data.
    call.Add("guild_search_ids", ids);
}

// Sends the list of guilds that the player has left, together with the data of the guilds that it
// names.
void SendGuildsLeft(Call& call) {
    call.Add(call.player.own, {"guilds_left"});
    for (const Json& left : At(call.player.own, {"guilds_left"}).Items())
        call.AddGuild(Value(left, "id"), false);
}

/// Throws `Refusal` if another guild has this name. `guild` is 0 for one that is being founded.
void RequireName(const Call& call, std::int64_t guild, const std::string& name) {
    for (const auto& [id, other] : At(call.world.Common(), {"guilds"}).Members())
        if (Number(Json(id)) != guild && !IsForsaken(other) && Folded(Text(At(other, {"n"}))) == Folded(name))
            throw Refusal(call.Translate("T_GUILD_NAME_TAKEN"));
}

// Checks and collects the fields that founding and editing have in common. It contains nothing
// else, so an edit doesn't touch the banner or the members. A name of which nothing remains after
// folding is refused.
Json Description(const Call& call, std::int64_t guild) {
    if (Folded(call.Text("name")).empty()) throw Refusal("A guild needs a name.");
    RequireName(call, guild, call.Text("name"));
    return Json::Object({{"n", call.Text("name")},
                         {"desc", call.Text("desc")},
                         {"open", call.Number("is_open")},
                         {"reqlvl", call.Number("req_level")}});
}

void Edit(Call& call) {
    RequireMaster(call);
    ChangeGuild(call, Description(call, OwnGuild(call)));
}

// Founds a guild and makes the player join it. The name and the banner are checked before `Spend`,
// so that a refused request costs no gems.
void Create(Call& call) {
    World& world = call.world;
    Json guild = Description(call, 0);
    const Json banner = Banner(call);
    world.Spend(call.player, "gems", Number(At(world.Common(), {"setup", "guildcostgems"})));
    // The new id is one more than the highest so far, and at least 100: after 100 and 104 comes
    // 105. Abandoned guilds that are still in the tree count too, so their ids aren't given out
    // again.
    std::int64_t id = 100;
    for (const auto& [key, known] : At(world.Common(), {"guilds"}).Members())
        id = std::max(id, Number(Json(key)) + 1);
    guild.Set("banner", banner.Items().empty() ? Json::List({1, 1, 0, 1, 1, 2}) : banner);
    guild.Set("c", At(call.player.own, {"player", "cc"}));
    guild.Set("div", LAST_DIVISION);
    // The guild is stored without members first; `World::Join` then adds the founder to it.
    guild.Set("members", Json::Object());
    world.Change(Nested({"guilds", std::to_string(id)}, guild), World::GuildMates(id));
    world.Join(call.player.id, id);
}

void Join(Call& call) {
    World& world = call.world;
    const std::int64_t id = call.Number("guild_id");
    const Json guild = At(world.Common(), {"guilds", std::to_string(id)});
    if (guild.IsNull()) throw Refusal("This guild doesn't exist.");
    // Another guild may have taken the name since this one was abandoned.
    if (IsForsaken(guild)) RequireName(call, id, Text(At(guild, {"n"})));
    if (id == World::GuildOf(call.player)) throw Refusal("You're already in this guild.");
    if (HasLeftRecently(call, id)) throw Refusal("You left this guild less than a week ago.");
    const auto& invitations = At(call.player.own, {"invitation_list"}).Items();
    // The invitation's id and its guild both have to match, so an invitation to one guild doesn't
    // open another.
    const bool isInvited = std::ranges::any_of(invitations, [&](const Json& invitation) {
        return Value(invitation, "invitation_id") == call.Number("invitation_id") &&
               Number(At(invitation, {"to_guild", "id"})) == id;
    });
    // An invitation replaces the application and the required level. It doesn't help against a
    // full guild or the week of waiting after leaving.
    if (!isInvited && Value(guild, "open") == 0) throw Refusal("You have to apply to join this guild.");
    if (!isInvited && call.player.Number("lvl") < Value(guild, "reqlvl")) {
        throw Refusal("Your level is too low for this guild.");
    }
    RequireRoom(call, id);
    world.Join(call.player.id, id);
}

// Removes a member, or lets players leave if they name themselves, which needs no role. Deputies
// can remove ordinary members, but only the master can remove another deputy or a master.
void RemoveMember(Call& call) {
    const std::int64_t member = Number(MemberKey(call));
    // Has to be read before `World::Join`, because a player who leaves has no guild afterwards.
    const std::int64_t guild = OwnGuild(call);
    if (member != call.player.id) {
        RequireOfficer(call);
        const Json& other = Member(call, std::to_string(member));
        if (Value(other, "gm") == 1 || Value(other, "deputy") == 1) RequireMaster(call);
    }
    // Joining guild 0 means leaving the current one.
    call.world.Join(member, 0);
    Player* player = call.world.FindPlayer(member);
    // Only players removed by someone else get this mark, which makes `Search` leave out the
    // guild. It is skipped if the player can't be found.
    if (player && player != &call.player) {
        call.world.Change(*player, Nested({"player", "kicked_from_guild"}, guild));
    }
}

// `MemberKey` refuses strangers; without it, the update could create an entry for a player who
// isn't a member.
void SetRole(Call& call, const char* role, bool value) {
    RequireMaster(call);
    ChangeGuild(call, Nested({"members", MemberKey(call), role}, value));
}

// The check for the master comes last, in `SetRole`, but still before anything changes.
void MakeDeputy(Call& call) {
    constexpr std::ptrdiff_t MOST_DEPUTIES = 2;
    const auto& members =
        At(call.world.Common(), {"guilds", std::to_string(OwnGuild(call)), "members"}).Members();
    const auto isDeputy = [](const Json::Member& member) { return Value(member.value, "deputy") == 1; };
    // Counts the deputies before the change, so with two of them every further choice is refused,
    // even that of a present deputy.
    if (std::ranges::count_if(members, isDeputy) >= MOST_DEPUTIES)
        throw Refusal("Your guild already has two deputies.");
    if (call.Number("member_id") == call.player.id) throw Refusal("You can't choose yourself.");
    SetRole(call, "deputy", true);
    SendOwnGuild(call);
}

void DemoteDeputy(Call& call) {
    SetRole(call, "deputy", false);
    SendOwnGuild(call);
}

void GiveOwner(Call& call) {
    if (call.Number("member_id") == call.player.id) throw Refusal("You can't choose yourself.");
    // The order matters: each `SetRole` requires the player to be the master, so the player's own
    // "gm" has to go last. The new master also loses "deputy", which frees one of the two places.
    SetRole(call, "gm", true);
    SetRole(call, "deputy", false);
    ChangeGuild(call, Nested({"members", std::to_string(call.player.id), "gm"}, false));
    SendOwnGuild(call);
}

void SetBanner(Call& call) {
    RequireOfficer(call);
    ChangeGuild(call, Json::Object({{"banner", Banner(call)}}));
}

void Apply(Call& call) {
    const std::int64_t guild = call.Number("guild_id");
    if (At(call.world.Common(), {"guilds", std::to_string(guild)}).IsNull())
        throw Refusal("This guild doesn't exist.");
    if (guild == World::GuildOf(call.player)) throw Refusal("You're already in this guild.");
    // `HandleApplication` expects this id when an officer answers the application.
    call.Add("application_id", call.world.Apply(call.player.id, guild));
}

void SendApplications(Call& call) {
    call.AddApplications(OwnGuild(call));
}

// Accepts or declines an application to the player's own guild. Any action other than "accept"
// declines it.
void HandleApplication(Call& call) {
    RequireOfficer(call);
    const std::int64_t guild = OwnGuild(call);
    const std::string id = std::to_string(call.Number("application_id"));
    const Json application = At(call.world.Common(), {"guild_applications", id});
    // This also covers an unknown id, as there is then no guild that could match. Officers can't
    // handle applications to other guilds.
    if (Value(application, "g") != guild) throw Refusal("This application doesn't exist any more.");
    const std::int64_t applicant = Value(application, "p");
    if (call.Text("action") != "accept")
        return call.world.Change(Nested({"guild_applications", id, "del"}, 1), World::GuildMates(guild));
    // The guild may have filled up since the player applied. Declining needs no room, so it is
    // handled before.
    RequireRoom(call, guild);
    call.world.Join(applicant, guild);
}

// Adds the inviting guilds and the profiles of the players who sent the invitations, as the list
// refers to them by id.
void SendInvitations(Call& call) {
    call.Add(call.player.own, {"invitation_list"});
    for (const Json& invitation : At(call.player.own, {"invitation_list"}).Items()) {
        call.AddGuild(Number(At(invitation, {"to_guild", "id"})), false);
        call.AddProfile(Number(At(invitation, {"from_user", "id"})));
    }
}

// If the player can't be invited, the reason goes into "invitation_status" of a normal response
// instead of a `Refusal`. An officer's role isn't required here, only a guild.
void Invite(Call& call) {
    const std::int64_t guild = OwnGuild(call);
    const std::int64_t invited = call.Number("player_id");
    const Json profile = call.world.Profile(invited);
    if (profile.IsNull()) return call.Add("invitation_status", "No player has this ID.");
    if (Value(profile, "guild") == guild) return call.Add("invitation_status", "Already in your guild.");
    call.Add("invitation_status", "");
    call.world.Invite(invited, call.player.id, guild);
}

void RejectInvitation(Call& call) {
    call.world.RemoveInvitations(call.player, {"invitation_id"}, call.Number("invitation_id"));
}

// For a task that succeeds without changing the world or adding data.
void Nothing(Call&) {}

// Maps tasks to handlers. Names can differ: "takeover" founds a guild, and "getinfo" and
// "getmembers" share one handler.
constexpr Request REQUESTS[] = {
    {"logged/guild/addchat", AddChat},
    {"logged/guild/getchat", SendChat},
    {"logged/guild/translatechat", TranslateChat},
    {"logged/guild/pinchat", PinChat},
    {"logged/guild/getinfo", SendOwnGuild},
    {"logged/guild/getmembers", SendOwnGuild},
    {"logged/guild/getotherguild", SendOtherGuild},
    {"logged/guild/gethistory", SendGuildHistory},
    {"logged/guild/search", Search},
    {"logged/guild/leftlist", SendGuildsLeft},
    {"logged/guild/takeover", Create},
    {"logged/guild/edit", Edit},
    {"logged/guild/join", Join},
    {"logged/guild/removemember", RemoveMember},
    {"logged/guild/makedeputy", MakeDeputy},
    {"logged/guild/demotedeputy", DemoteDeputy},
    {"logged/guild/giveowner", GiveOwner},
    {"logged/guild/setbanner", SetBanner},
    {"logged/guild/joinpopupstatus", Nothing},
    {"logged/guild/applicationcreate", Apply},
    {"logged/guild/applicationsget", SendApplications},
    {"logged/guild/applicationhandle", HandleApplication},
    {"logged/player/invitationgetlist", SendInvitations},
    {"logged/player/invitetoguild", Invite},
    {"logged/player/rejectinvitationtoguild", RejectInvitation},
};

}  // namespace

// Tells which conversation a message belongs to, from the view that `World::ChatFor` returns. A
// boss event takes precedence: event 7 with guild 104 gives {7, 0}. Without an event it is {0,
// 104}, and {0, 0} is the own guild's chat.
Conversation ConversationOf(const Json& seen) {
    const std::int64_t event = Value(seen, "be");
    return {event, event != 0 ? 0 : Value(seen, "g2")};
}

// Sends the messages that the player can see, grouped by conversation so that the limit and the
// offset apply to each one separately. A requested guild takes precedence over a requested event;
// with neither, all conversations are sent.
void SendChat(Call& call) {
    const Json* event = call.request.Find("boss_event_id");
    const Json* guild = call.request.Find("guild2Id");
    const std::size_t page = event || guild ? CHAT_PAGE : LATEST_CHAT;
    std::map<Conversation, std::vector<Json::Member>> channels;
    for (const auto& [key, entry] : At(call.world.Common(), {"chat"}).Members()) {
        const auto seen = call.world.ChatFor(call.player, entry);
        if (!seen) continue;
        const auto [entryEvent, entryGuild] = ConversationOf(*seen);
        if (guild && (entryEvent != 0 || entryGuild != Number(*guild))) continue;
        if (!guild && event && entryEvent != Number(*event)) continue;
        channels[{entryEvent, entryGuild}].push_back({key, *seen});
    }
    // Makes sure that the response has a "chat" even if there are no messages. The conversations
    // are then added to it one by one.
    call.Add("chat", Json::Object());
    for (auto& [id, messages] : channels) {
        // The request's "offset" is the number of messages that the client already has, which are the newest.
        const std::int64_t known = std::clamp<std::int64_t>(call.Number("offset"), 0, std::ssize(messages));
        // Relies on the messages being in order, oldest first. The clamp above keeps the iterator
        // in range if the offset is negative or too large.
        messages.erase(messages.end() - known, messages.end());
        // Keeps the newest of the rest. With 100 messages, an offset of 30 and a page of 30, 70
        // remain, the first 40 of them are dropped, and the client gets the 41st to the 70th.
        if (messages.size() > page) messages.erase(messages.begin(), messages.end() - page);
        // Has to come before the next statement, which moves the messages away.
        for (const auto& [key, entry] : messages) call.AddProfile(Value(entry, "p"));
        call.Add("chat", Json::Object(std::move(messages)));
    }
}

// Pins a message until `end`, or unpins it if `end` is 0. A guild has one pinned message at most,
// so its other pins are removed first.
void Pin(World& world, std::int64_t guild, const std::string& key, std::int64_t end) {
    // Held by value, because the loop changes the chat in the world while going through it.
    const Json chat = At(world.Common(), {"chat"});
    for (const auto& [other, entry] : chat.Members())
        if (other != key && Value(entry, "pin") > 0 && Value(entry, "g1") == guild)
            world.Change(Nested({"chat", other, "pin"}, 0), World::GuildMates(guild));
    world.Change(Nested({"chat", key, "pin"}, end), World::GuildMates(guild));
    // The guild has its own copy of the text and the end of the pin, which has to change together
    // with the message.
    world.Change(Nested({"guilds", std::to_string(guild)},
                        Json::Object({{"pin_msg", At(chat, {key, "msg"})}, {"pin_exp", end}})),
                 World::GuildMates(guild));
}

std::span<const Request> GuildRequests() {
    return REQUESTS;
}

}  // namespace server
