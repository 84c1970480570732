/*
 * Plays the other people in the players' lives: townsfolk who score, chat, send gifts, attack,
 * level up and move between guilds. Each happening has the same signature, picks its people from
 * the world's common documents and acts through World, so nothing is kept here between two runs.
 * The helpers that pick somebody return 0 for nobody. Most effects depend on chance, and a
 * happening that finds no battle, boss event or suitable person ends without an effect. The table
 * at the end ties the functions to their console names and is what the rest of the server gets to
 * see.
 */
#include <algorithm>
#include <ranges>

#include "server/Happenings.h"
#include "server/Requests.h"
#include "server/SampleWorld.h"

namespace server {

namespace {

// Come stops once this many ids are online, players included. SomebodyOf doesn't look at this
// limit, so the number can still rise above it.
constexpr std::int64_t MOST_ONLINE = 45;
// Go needs more townsfolk online than this, not counting players. With 21 one may leave, with 20
// nobody does.
constexpr std::int64_t LEAST_ONLINE = 20;
// MoveOut lets somebody leave only while the guild has more members than this, and it counts
// players and bots too.
constexpr std::int64_t FEWEST_MEMBERS = 20;
// SomebodyOf draws only from those online once this many of a guild's townsfolk are there.
constexpr std::size_t FEWEST_THERE = 5;

using People = std::vector<std::int64_t>;

// The ids in "onids" are Json values, so each one is converted by Number before it is compared.
bool IsOnline(const World& world, std::int64_t person) {
    const auto& online = At(world.Common(), {"onids"}).Items();
    return std::ranges::find(online, person, Number) != online.end();
}

/// Returns the guild's townsfolk: members who are neither players nor bots.
People MembersOf(World& world, std::int64_t guild) {
    People people;
    for (const auto& [id, member] :
         At(world.Common(), {"guilds", std::to_string(guild), "members"}).Members()) {
        // The keys of a Json object are strings, hence the detour through Json to read a number.
        // Ids of zero or below are skipped, which keeps the bots out.
        const std::int64_t person = Number(Json(id));
        if (person > 0 && !world.FindPlayer(person)) people.push_back(person);
    }
    return people;
}

/// Returns the townsfolk who are online.
People Online(World& world) {
    People people;
    for (const Json& id : At(world.Common(), {"onids"}).Items())
        if (!world.FindPlayer(Number(id))) people.push_back(Number(id));
    return people;
}

/// Returns one of the guild's townsfolk who is online. If only a few are, another one may come online for
/// this. 0 if the guild has none.
std::int64_t SomebodyOf(World& world, std::int64_t guild) {
    const People people = MembersOf(world, guild);
    People online;
    std::ranges::copy_if(people, std::back_inserter(online),
                         [&](auto person) { return IsOnline(world, person); });
    // This must come before the next line: without townsfolk the minimum there is 0, and Any would
    // have to choose from an empty list.
    if (people.empty()) return 0;
    // A guild with 3 townsfolk needs all 3 online, one with 30 needs 5. Below that the draw is
    // from all of them, so it may also hit someone who is online already.
    if (online.size() >= std::min(people.size(), FEWEST_THERE)) return world.Any(online);
    const std::int64_t who = world.Any(people);
    world.SetOnline(who, true);
    return who;
}

/// Returns one of the townsfolk without a guild; 0 if there is none.
std::int64_t AnyoneWithoutGuild(World& world) {
    People people;
    for (const auto& [id, profile] : At(world.Common(), {"pinfo"}).Members()) {
        const std::int64_t person = Number(Json(id));
        if (Value(profile, "guild") == 0 && !world.FindPlayer(person)) people.push_back(person);
    }
    return people.empty() ? 0 : world.Any(people);
}

/// Returns the points that one roll of this person brings to the battle.
std::int64_t Points(World& world, std::int64_t person) {
    const std::int64_t strength = StrengthOf(Value(world.Profile(person), "lvl"));
    return strength * (world.Random(1, 5) == 1 ? 10 : world.Random(1, 2)) * world.Random(1, 3) / 10;
}

/// Returns the guild that the player's guild is fighting; 0 if there is no battle now.
std::int64_t EnemyGuild(World& world, const Player& player) {
    const std::int64_t guild = World::GuildOf(player);
    const auto battle = std::to_string(world.CurrentLine(guild).first);
    // The log doesn't say which side the player is on, so the first side that isn't their own
    // guild is the enemy. This works from both sides of the same battle.
    for (const char* side : {"guild1", "guild2"}) {
        const std::int64_t other = Number(At(world.Common(), {"battle_log", battle, side}));
        if (other != guild) return other;
    }
    return 0;
}

/// Returns the current boss event; 0 if there is none.
std::int64_t CurrentBossEvent(World& world) {
    for (const auto& [id, battle] : At(world.Common(), {"battle_log"}).Members()) {
        // The log also holds ordinary battles and events that are over. An event counts as current
        // only while its end lies in the future, and the first such entry wins.
        if (IsBossEvent(battle) && Value(battle, "endts") > world.Now()) return Number(Json(id));
    }
    return 0;
}

// Either side scores with the same chance. About one roll in twelve is a critical hit on somebody
// from the opposite side, worth three times the points, and a quarter of these are blocked. Both
// people are picked before it is known whether a victim is needed, so a plain roll can bring an
// opponent online too.
void Roll(World& world, Player& player, std::int64_t) {
    const std::int64_t guild = World::GuildOf(player);
    const auto [battle, line] = world.CurrentLine(guild);
    if (battle == 0) return;
    const std::int64_t enemy = EnemyGuild(world, player);
    const bool isMate = world.Random(0, 1) == 1;
    const std::int64_t who = SomebodyOf(world, isMate ? guild : enemy);
    const std::int64_t victim = SomebodyOf(world, isMate ? enemy : guild);
    if (who == 0) return;
    // Without a possible victim every roll is a plain one, because a Crit has to name somebody.
    if (world.Random(1, 12) > 1 || victim == 0) return world.AddScore(battle, line, who, Points(world, who));
    // Townsfolk break so few shields that an active player can break more.
    const bool isBlocked = world.Random(1, 4) == 1;
    world.AddScore(battle, line, who, 3 * Points(world, who), Crit{.victim = victim, .isBlocked = isBlocked});
}

void HitBoss(World& world, Player&, std::int64_t) {
    const std::int64_t event = CurrentBossEvent(world);
    const People hunters = Online(world);
    if (event == 0 || hunters.empty()) return;
    const std::int64_t who = world.Any(hunters);
    world.AddScore(event, 0, who, Points(world, who));
}

// Goes through the guilds in order and lets each of their townsfolk hit once, online or not, until
// `count` is used up. The crowd is therefore smaller than asked for if the town has too few
// people.
void GatherHunters(World& world, Player&, std::int64_t count) {
    const std::int64_t event = CurrentBossEvent(world);
    const Json guilds = At(world.Common(), {"guilds"});
    for (const auto& [id, guild] : guilds.Members()) {
        for (const std::int64_t person : MembersOf(world, Number(Json(id)))) {
            // The count is tested before it is lowered: with 3 the tests see 3, 2 and 1, and the
            // fourth person ends the function. Zero or a negative number lets nobody hit.
            if (event == 0 || count-- <= 0) return;
            world.AddScore(event, 0, person, Points(world, person));
        }
    }
}

/// Returns a random phrase, but none of the latest ones in the conversation `where`, as `reader` sees it.
std::string Phrase(World& world, const Player& reader, const char* kind, const Conversation& where = {}) {
    constexpr int FRESH_IN_MIND = 4;
    std::vector<Json> phrases = At(SamplePart("smalltalk", 0), {kind}).Items();
    // Names are filled in before the comparison with the chat, because the chat holds finished
    // messages. A phrase that still contained "{0}" would never match one. Only the first "{0}" of
    // a phrase is replaced.
    for (Json& phrase : phrases) {
        std::string text = Text(phrase);
        const std::size_t name = text.find("{0}");
        if (name != std::string::npos)
            phrase = text.replace(name, 3, Text(At(reader.own, {"player", "name"})));
    }
    int remembered = 0;
    // Walks from the newest entry back. Entries that the reader can't see or that belong to
    // another conversation don't count towards the four.
    for (const auto& [id, entry] : std::views::reverse(At(world.Common(), {"chat"}).Members())) {
        // The size check keeps a short list from running empty: of three different phrases at most
        // two are dropped, and the third is left for Any.
        if (remembered == FRESH_IN_MIND || phrases.size() < 2) break;
        const auto seen = world.ChatFor(reader, entry);
        if (!seen || ConversationOf(*seen) != where) continue;
        ++remembered;
        std::erase(phrases, At(entry, {"msg"}));
    }
    return Text(world.Any(phrases));
}

// Out of ten cases, 1 goes to the boss chat and 2 and 3 to the chat with the enemy. The rest goes
// to the guild's own chat. Without a boss event case 1 falls through to the enemy, and without an
// enemy cases 1 to 3 end up in the guild.
void Talk(World& world, Player& player, std::int64_t) {
    const std::int64_t guild = World::GuildOf(player);
    const std::int64_t enemy = EnemyGuild(world, player);
    const std::int64_t event = CurrentBossEvent(world);
    const int where = world.Random(1, 10);
    if (where == 1 && event != 0) {
        const std::int64_t hunter = SomebodyOf(world, 12);
        if (hunter != 0) world.AddChat(hunter, Phrase(world, player, "boss", {event, 0}), 0, 0, event);
    } else if (where <= 3 && enemy != 0) {
        const std::int64_t who = SomebodyOf(world, enemy);
        // The two calls name different guilds on purpose. The message is addressed to the player's
        // guild, but the player sees this conversation under the enemy's id, and Phrase compares
        // conversations as the reader sees them.
        if (who != 0) world.AddChat(who, Phrase(world, player, "battle", {0, enemy}), 0, guild, 0);
    } else if (const std::int64_t mate = SomebodyOf(world, guild); mate != 0) {
        world.AddChat(mate, Phrase(world, player, "guild"), 0, 0, 0);
    }
}

void Reply(World& world, Player& player, std::int64_t) {
    const std::int64_t mate = SomebodyOf(world, World::GuildOf(player));
    if (mate != 0) world.AddChat(mate, Phrase(world, player, "reply"), 0, 0, 0);
}

/// Gives the player a gift. `layout` chooses the kind, so that developers can see each of them. With 0 or 1
/// the gift is from a guild mate.
void Give(World& world, Player& player, std::int64_t layout) {
    const std::int64_t guild = World::GuildOf(player);
    const std::int64_t sender = SomebodyOf(world, guild);
    // Pairs of gift type and base amount, which is multiplied by 1 to 3 below. Type 3 thus comes
    // as 60, 120 or 180.
    const std::array amounts = {std::pair(1, 100), std::pair(2, 10), std::pair(3, 60)};
    const auto [type, amount] = world.Any(amounts);
    if (layout <= 1) {
        // Only a gift from a mate depends on a sender. The other layouts are delivered even if
        // `sender` is 0.
        if (sender == 0) return;
        return world.AddGift(
            player.id,
            Json::Object(
                {{"sender", sender}, {"layout", 1}, {"type", type}, {"cnt", amount * world.Random(1, 3)}}));
    }
    // The general form, used for every layout above 5. It refers to the season before the current
    // one. Layouts 2 to 5 replace it below.
    Json gift = Json::Object({{"layout", layout},
                              {"sender", sender},
                              {"guild_id", guild},
                              {"season_no", Number(At(world.Common(), {"season", "no"})) - 1},
                              {"rank", 2},
                              {"reward", Json::Object({{"gems", 40}, {"en", 20}, {"skin", 153}})}});
    // Layout 2 is a battle report, copied from the sample world. Layouts 3 to 5 are notices, which clients
    // recognise by their type.
    const Json example = At(SamplePart("player", world.Now()), {"gifts", "304"});
    if (layout == 2) gift = example;
    // Layouts 3, 4 and 5 become types 7, 8 and 9, the same types that Attack sends for lost
    // experience, a lost shield and a protected player.
    if (layout >= 3 && layout <= 5) {
        gift = Json::Object({{"layout", layout}, {"sender", sender}, {"type", layout + 4}, {"cnt", 1}});
    }
    if (layout == 13) gift.Set("r1", 2345);
    world.AddGift(player.id, gift);
}

/// Somebody from the other guild attacks the player, who loses a shield or, without shields, some experience.
/// Nothing is lost while the player's experience is protected.
void Attack(World& world, Player& player, std::int64_t) {
    const std::int64_t attacker = SomebodyOf(world, EnemyGuild(world, player));
    if (attacker == 0) return;
    const auto tell = [&](int type, std::int64_t amount) {
        world.AddGift(player.id,
                      Json::Object({{"layout", 1}, {"sender", attacker}, {"type", type}, {"cnt", amount}}));
    };
    if (player.Number("xpsafe") > world.Now()) return tell(9, 1);
    if (player.Number("sh") > 0) {
        world.Change(player, Nested({"player", "sh"}, player.Number("sh") - 1));
        return tell(8, 1);
    }
    // The loss is ten points per level, but never takes the experience below "xp0". At level 12
    // with 5050 points and an "xp0" of 5000, it is min(50, 120) = 50. A player who is already at
    // "xp0" loses nothing and gets no message.
    const std::int64_t loss = std::min(player.Number("xp") - player.Number("xp0"), 10 * player.Number("lvl"));
    if (loss <= 0) return;
    // The loss and the six hours of protection are one change, so the next attack already finds
    // the player protected.
    world.Change(player, Nested({"player"}, Json::Object({{"xp", player.Number("xp") - loss},
                                                          {"xpsafe", world.Now() + 6 * 3600}})));
    world.ShowMember(player);
    tell(7, loss);
}

// The guild is the player's own or, in half of the cases during a battle, the enemy's. The draw
// includes members who are online already, so not every run brings somebody new.
void Come(World& world, Player& player, std::int64_t) {
    if (std::ssize(At(world.Common(), {"onids"}).Items()) >= MOST_ONLINE) return;
    const std::int64_t enemy = EnemyGuild(world, player);
    const People people =
        MembersOf(world, enemy != 0 && world.Random(0, 1) == 1 ? enemy : World::GuildOf(player));
    if (!people.empty()) world.SetOnline(world.Any(people), true);
}

// Online leaves players out, so only townsfolk can be sent away.
void Go(World& world, Player&, std::int64_t) {
    const People people = Online(world);
    if (std::ssize(people) > LEAST_ONLINE) world.SetOnline(world.Any(people), false);
}

// Sets the experience to the first point of the new level, so that the two values agree. People
// without a guild keep their level, since the change is made to a guild's member. LevelUp passes
// on the result of SomebodyOf unchecked, even if it is 0.
void RaiseLevel(World& world, std::int64_t person) {
    const Json profile = world.Profile(person);
    if (Value(profile, "guild") == 0) return;
    const std::int64_t level = Value(profile, "lvl") + 1;
    world.ChangeMember(Value(profile, "guild"), person,
                       Json::Object({{"lvl", level}, {"xp", FirstXpOf(level)}, {"lvlup_ts", world.Now()}}));
}

void LevelUp(World& world, Player& player, std::int64_t) {
    RaiseLevel(world, SomebodyOf(world, World::GuildOf(player)));
}

/// Raises the level of one of the townsfolk. The members of all guilds have the same chance, so that battles
/// stay fair.
void Learn(World& world, Player&, std::int64_t) {
    // Draws a person directly instead of a guild first, which would favour the members of small
    // guilds. If the draw hits a player, nobody learns this time.
    const std::int64_t who = Number(Json(world.Any(At(world.Common(), {"season_points"}).Members()).name));
    if (!world.FindPlayer(who)) RaiseLevel(world, who);
}

// Takes somebody without a guild, and only if the player's guild is open to all and has room.
// Otherwise people have to go through Apply.
void MoveIn(World& world, Player& player, std::int64_t) {
    const std::int64_t guild = World::GuildOf(player);
    const std::int64_t who = AnyoneWithoutGuild(world);
    const bool isOpen = Number(At(world.Common(), {"guilds", std::to_string(guild), "open"})) != 0;
    if (who != 0 && isOpen && world.HasRoom(guild)) world.Join(who, guild);
}

void MoveOut(World& world, Player& player, std::int64_t) {
    const std::int64_t guild = World::GuildOf(player);
    const Json members = At(world.Common(), {"guilds", std::to_string(guild), "members"});
    People people = MembersOf(world, guild);
    // The guild master and the deputies stay, so a guild doesn't lose its leaders by chance.
    std::erase_if(people, [&](std::int64_t person) {
        const Json& member = At(members, {std::to_string(person)});
        return Value(member, "gm") == 1 || Value(member, "deputy") == 1;
    });
    // Joining guild 0 means leaving. The size is that of the whole guild, while the draw is among
    // the remaining townsfolk.
    if (std::ssize(members.Members()) > FEWEST_MEMBERS && !people.empty()) world.Join(world.Any(people), 0);
}

void Apply(World& world, Player& player, std::int64_t) {
    const std::int64_t who = AnyoneWithoutGuild(world);
    if (who != 0 && World::GuildOf(player) != 0) world.Apply(who, World::GuildOf(player));
}

/// Decides the player's applications: the first guild with room accepts. If none does, townsfolk who have
/// been invited to a guild join it, unless it is full.
void Answer(World& world, Player& player, std::int64_t) {
    const Json applications = At(world.Common(), {"guild_applications"});
    for (const auto& [id, application] : applications.Members()) {
        const std::int64_t guild = Value(application, "g");
        if (Value(application, "p") != player.id) continue;
        // Returns at once, so later applications and the invitations below wait for another run.
        if (world.HasRoom(guild)) return world.Join(player.id, guild);
        // A full guild turns the player down: the application is deleted, and the change goes to
        // that guild's members.
        world.Change(Nested({"guild_applications", id, "del"}, 1), World::GuildMates(guild));
    }
    // The list is emptied before anyone joins, so each invitation is answered once, and one to a
    // full guild lapses. Room is checked again for each person, because the previous one may have
    // taken the last place.
    const auto invited = std::exchange(world.Invited(), {});
    for (const auto& [person, guild] : invited) {
        if (world.HasRoom(guild)) world.Join(person, guild);
    }
}

// With 0 a random guild is chosen. If that is the player's own, or has no townsfolk to send the
// invitation, nothing happens.
void BeInvited(World& world, Player& player, std::int64_t guild) {
    const Json guilds = At(world.Common(), {"guilds"});
    const std::int64_t chosen = guild != 0 ? guild : Number(Json(world.Any(guilds.Members()).name));
    const std::int64_t sender = SomebodyOf(world, chosen);
    if (sender != 0 && chosen != World::GuildOf(player)) world.Invite(player.id, sender, chosen);
}

// Looks for the master among the townsfolk only, so nothing is written if a player leads the
// guild.
void Announce(World& world, Player& player, std::int64_t) {
    const std::int64_t guild = World::GuildOf(player);
    for (const std::int64_t person : MembersOf(world, guild)) {
        const std::string id = std::to_string(person);
        if (Number(At(world.Common(), {"guilds", std::to_string(guild), "members", id, "gm"})) != 1) continue;
        world.AddChat(person, Phrase(world, player, "master"), 2, 0, 0);
        // The key of the new message is read back as the last one in the chat, so nothing may add
        // another message between AddChat and this line. Pin then keeps the message up for six
        // hours.
        const std::string key(At(world.Common(), {"chat"}).Members().back().name);
        return Pin(world, guild, key, world.Now() + 6 * 3600);
    }
}

// Functions whose number text is empty ignore their last parameter. Only "crowd", "gift" and
// "invite" use it.
constexpr Happening HAPPENINGS[] = {
    {"roll", "somebody scores in your battle", "", Roll},
    {"hunt", "somebody hits the boss", "", HitBoss},
    {"crowd", "this many people hit the boss", "people", GatherHunters},
    {"talk", "somebody writes in a chat", "", Talk},
    {"reply", "somebody replies to you in the guild's chat", "", Reply},
    {"gift", "you get a gift with this layout", "1 to 13", Give},
    {"attack", "somebody attacks you", "", Attack},
    {"come", "somebody comes online", "", Come},
    {"go", "somebody goes offline", "", Go},
    {"levelup", "a member of your guild reaches a new level", "", LevelUp},
    {"learn", "somebody in town reaches a new level", "", Learn},
    {"join", "somebody joins your guild", "", MoveIn},
    {"leave", "somebody leaves your guild", "", MoveOut},
    {"apply", "somebody wants to join your guild", "", Apply},
    {"settle", "applications and invitations are answered", "", Answer},
    {"invite", "a guild invites you", "guild id", BeInvited},
    {"announce", "your guild master writes to all members", "", Announce},
};

}  // namespace

std::span<const Happening> LifeHappenings() {
    return HAPPENINGS;
}

}  // namespace server
