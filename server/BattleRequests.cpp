#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "server/Requests.h"

namespace server {

namespace {

/// The face of a die, numbered as on the wire.
enum Face { NONE, ATTACK, CRIT, ENERGY, XP, BIG_XP, SHIELD, GIFT };
constexpr std::array FACE_NAMES = {"None", "Attack", "Crit", "Energy", "Xp", "BigXp", "Shield", "Gift"};

/// Rolls three dice. Half of the rolls show three equal faces. `forced` requests three of that face, unless
/// `World::luck` has the next result.
std::array<Face, 3> RollDice(World& world, Face forced) {
    constexpr std::array FACES = {ATTACK, ATTACK, ATTACK, ATTACK, XP, XP, BIG_XP, ENERGY, CRIT, SHIELD, GIFT};
    if (!world.luck.dice.empty()) {
        const auto dice = world.luck.dice.front();
        world.luck.dice.pop_front();
        return {static_cast<Face>(dice[0]), static_cast<Face>(dice[1]), static_cast<Face>(dice[2])};
    }
    const Face first = forced != NONE ? forced : world.Any(FACES);
    if (forced != NONE || world.Random(0, 1) == 0) return {first, first, first};
    std::array<Face, 3> faces = {first, world.Any(FACES), world.Any(FACES)};
    if (faces[0] == faces[1] && faces[1] == faces[2]) faces[2] = faces[0] == XP ? ATTACK : XP;
    return faces;
}

struct Roll {
    std::array<Face, 3> slots;
    Face type = NONE;
    std::int64_t amount = 0;
};

/// Returns the type and amount of what a roll brings. Three swords bring the whole strength. With other
/// combinations each sword brings a tenth of it.
Roll Judge(const std::array<Face, 3>& slots, std::int64_t strength, std::int64_t multiplier) {
    const bool isWin = slots[0] == slots[1] && slots[1] == slots[2];
    const auto swords = std::ranges::count(slots, ATTACK);
    const Face type = isWin ? slots[0] : swords > 0 ? ATTACK : XP;
    const auto amount = [&]() -> std::int64_t {
        switch (type) {
            case ATTACK:
                return isWin ? strength * multiplier : strength * swords * multiplier / 10;
            case CRIT:
                return 2 * strength * multiplier;
            case ENERGY:
                return 5 * multiplier;
            case XP:
                return (isWin ? 20 : 2) * multiplier;
            case BIG_XP:
                return 60 * multiplier;
            case SHIELD:
                return multiplier;
            default:
                return 0;
        }
    };
    return {slots, type, amount()};
}

/// Returns the bonus of the mount that the player is riding, in percent. `kind` is the bonus's key, such as
/// "bon_xp".
double MountBonus(const Call& call, const char* kind) {
    const Json& ride = At(call.player.own, {"player", "horse"});
    const Json* const mount = FindThing(At(call.world.Common(), {"static_skins"}), Value(ride, "id"));
    const bool isRidden = mount && Value(ride, "ts") > call.world.Now();
    return isRidden ? At(*mount, {kind}).AsFloat().value_or(0) : 0;
}

std::int64_t Raised(std::int64_t amount, double percent) {
    return amount + static_cast<std::int64_t>(static_cast<double>(amount) * percent / 100);
}

void OfferGifts(Call& call, std::int64_t multiplier) {
    constexpr std::array KINDS = {2, 1, 3};  // energy, experience, attack points
    const Json& all = At(call.world.Common(), {"guilds"});
    // There are always three choices. If the player's guild has too few members, people from other guilds are
    // added, starting with the Night Owls.
    std::vector<std::string> guilds = {std::to_string(World::GuildOf(call.player))};
    for (const auto& [id, guild] : all.Members()) guilds.push_back(id);
    const std::int64_t worth = Raised(10 * multiplier, MountBonus(call, "bon_gift"));
    std::set<std::int64_t> known = {call.player.id};
    Json choices = Json::List();
    for (const std::string& guild : guilds) {
        if (choices.Items().size() == KINDS.size()) break;
        std::vector<std::int64_t> mates;
        for (const auto& [id, member] : At(all, {guild, "members"}).Members())
            if (Number(id) > 0 && !known.contains(Number(id))) mates.push_back(Number(id));
        while (choices.Items().size() < KINDS.size() && !mates.empty()) {
            const auto chosen = mates.begin() + call.world.Random(0, static_cast<int>(mates.size()) - 1);
            call.AddProfile(*chosen);
            choices.Add(Json::Object({{"t", KINDS[choices.Items().size()]}, {"v", worth}, {"pl", *chosen}}));
            known.insert(*chosen);
            mates.erase(chosen);
        }
    }
    call.player.giftChoices = choices;
    call.Add("giftselect", choices);
}

/// Adds the roll's result to the reply, and gives the player what it brought, except for points in the
/// battle.
void Reward(Call& call, Roll roll, std::int64_t multiplier, Json crit) {
    const bool isXp = roll.type == XP || roll.type == BIG_XP;
    const std::int64_t xp = Raised(isXp ? roll.amount : multiplier, MountBonus(call, "bon_xp"));
    if (isXp) roll.amount = xp;
    Json slots = Json::List();
    for (const Face face : roll.slots) slots.Add(static_cast<int>(face));
    Json move = Json::Object({{"slots", slots}, {"type", static_cast<int>(roll.type)}, {"val", roll.amount}});
    if (!crit.IsNull()) {
        crit.Set("xp", xp);
        crit.Set("xpkill", 0);
        move.Set("crit_result", crit);
    }
    call.Add("move", move);

    Json reward = Json::Object({{"xp", xp}});
    if (roll.type == ENERGY) reward.Set("en", roll.amount);
    if (roll.type == SHIELD) reward.Set("sh", roll.amount);
    call.world.GiveReward(call.player, reward);
    // The client reads these values from the update that contains `move`, so send them even if they haven't
    // changed.
    call.Add("player", Json::Object({{"id", call.player.id},
                                     {"xp", At(call.player.own, {"player", "xp"})},
                                     {"en", At(call.player.own, {"player", "en"})}}));
    if (roll.type == GIFT) OfferGifts(call, multiplier);
}

Face ForcedFace(const Call& call) {
    const auto found = std::ranges::find(FACE_NAMES, call.Text("dev_force_move"));
    return found == FACE_NAMES.end() ? NONE : static_cast<Face>(found - FACE_NAMES.begin());
}

std::int64_t Multiplier(const Call& call) {
    const std::int64_t multiplier = call.Number("multiplier");
    if (multiplier < 1) throw Refusal("This multiplier doesn't exist.");
    return multiplier;
}

/// Returns a random fighter of the other guild on this line; null if there is none.
Json Opponent(Call& call, const Json& battle, const std::string& line) {
    const bool isFirst = Value(battle, "guild1") == World::GuildOf(call.player);
    std::vector<Json> others;
    for (const Json& fighter : At(battle, {"fighters", line}).Items()) {
        if ((Value(fighter, "tm") == 1) != isFirst) others.push_back(fighter);
    }
    return others.empty() ? Json() : call.world.Any(others);
}

/// Players who keep attacking a boss get a bonus, which grows up to a limit. Returns the bonus for this
/// attack in percent, and raises it for the next one.
double Streak(Call& call, const std::string& event) {
    constexpr double LONGEST = 20;
    constexpr std::int64_t PATIENCE = 600;
    const Json& streak = At(call.player.own, {"boss_event_streak", event});
    const bool isOn = Value(streak, "expts") > call.world.Now();
    const double percent = isOn ? At(streak, {"multiplier"}).AsFloat().value_or(0) : 0;
    call.world.Change(call.player, Nested({"boss_event_streak", event},
                                          Json::Object({{"multiplier", std::min(LONGEST, percent + 1)},
                                                        {"expts", call.world.Now() + PATIENCE}})));
    return percent;
}

void RollInBattle(Call& call) {
    World& world = call.world;
    const std::int64_t id = call.Number("battle_id");
    const std::int64_t line = call.Number("line");
    const Json battle = At(world.Common(), {"battle_log", std::to_string(id)});
    if (battle.IsNull()) throw Refusal("This battle doesn't exist.");
    const auto value = [&](const char* name) { return Value(battle, name); };
    const bool isEvent = IsBossEvent(battle);
    if (!isEvent && !HasGuild(battle, World::GuildOf(call.player)))
        throw Refusal("This isn't your guild's battle.");
    if (line < 0 || line >= value("linescnt")) throw Refusal("This line doesn't exist.");
    const std::int64_t end = isEvent ? value("endts") : value("livets") + (line + 1) * value("linesec");
    // Players can already score in their guild's next battle before it begins, but they can't attack a boss
    // before its event.
    const bool isTooEarly = isEvent && world.Now() < value("livets");
    if (isTooEarly || world.Now() >= end) throw Refusal(call.Translate("T_ROLL_CLOSED"));

    const std::int64_t multiplier = Multiplier(call);
    world.Spend(call.player, "en", multiplier);
    const std::int64_t strength = StrengthOf(call.player.Number("lvl"));
    Roll roll = Judge(RollDice(world, ForcedFace(call)), strength, multiplier);
    if (roll.type != ATTACK && roll.type != CRIT) return Reward(call, roll, multiplier, {});

    // The battle screen shows the sum of these bonuses.
    double bonus = MountBonus(call, "bon_att");
    if (isEvent) bonus += Streak(call, std::to_string(id));
    if (world.Now() >= (isEvent ? end - 1800 : value("livets")))
        bonus += 100 * At(world.Common(), {"setup", "skirmishbon"}).AsFloat().value_or(1) - 100;
    roll.amount = Raised(roll.amount, bonus);

    Json result;
    std::optional<Crit> crit;
    if (roll.type == CRIT) {
        const Json opponent = isEvent ? Json() : Opponent(call, battle, std::to_string(line));
        crit = world.Strike(id, Value(opponent, "id"));
        if (crit->isBlocked) roll.amount /= 4;
        result = Json::Object({{"block", crit->isBlocked ? 1 : 0},
                               {"pl", crit->victim},
                               {"sc", roll.amount},
                               {"sh", crit->shieldsLeft}});
    }
    Reward(call, roll, multiplier, result);
    world.AddScore(id, line, call.player.id, roll.amount, crit);
}

void RollInTraining(Call& call) {
    // The tutorial explains each result, so every step has a fixed one.
    static const std::map<std::int64_t, std::vector<Face>> SCRIPTS = {
        {1, {ATTACK, XP, ATTACK, ATTACK, XP, CRIT, XP, ATTACK, BIG_XP, CRIT}},
        {2, {GIFT, XP, ATTACK, XP, ENERGY, XP, SHIELD, CRIT, ENERGY, SHIELD, BIG_XP}},
        {3, {ATTACK, XP, ATTACK, SHIELD, CRIT}}};
    const std::int64_t multiplier = Multiplier(call);
    const auto script = SCRIPTS.find(call.Number("tutorial_no"));
    const std::int64_t step = call.Number("step_no") - 1;
    if (script == SCRIPTS.end()) throw Refusal("This training doesn't exist.");
    // The training needs another roll to continue, so it never takes the player's last energy.
    if (call.player.Number("en") != multiplier) call.world.Spend(call.player, "en", multiplier);
    const bool isTold = step >= 0 && step < std::ssize(script->second);
    const Face face = isTold ? script->second[static_cast<std::size_t>(step)] : ATTACK;
    Roll roll = Judge({face, face, face}, call.world.TrainingStrength(), 1);
    if (face == BIG_XP) {
        const Json& own = At(call.player.own, {"player"});
        roll.amount = std::max(roll.amount, Value(own, "xp1") - Value(own, "xp"));
    }
    Json crit;
    if (face == CRIT) {
        crit = Json::Object({{"block", 0}, {"pl", -1}, {"sc", roll.amount}, {"sh", 0}});
    }
    Reward(call, roll, multiplier, crit);
}

void SendBattles(Call& call) {
    const std::int64_t guild = World::GuildOf(call.player);
    for (const auto& [id, battle] : At(call.world.Common(), {"battle_log"}).Members()) {
        if (IsBossEvent(battle) || HasGuild(battle, guild)) call.AddBattle(id, false);
    }
}

void SendBattle(Call& call) {
    call.AddBattle(call.Text("battle_id"), true);
    if (call.Number("add_observer") == 1) call.player.watchedBattles.insert(call.Number("battle_id"));
}

void StopWatching(Call& call) {
    call.player.watchedBattles.erase(call.Number("battle_id"));
}

void SendLine(Call& call) {
    const std::string id = call.Text("battle_id");
    const std::string line = call.Text("line_no");
    const Json& fighters = At(call.world.Common(), {"battle_log", id, "fighters", line});
    if (fighters.IsNull()) throw Refusal("This line doesn't exist.");
    call.Add("battle_log", Nested({id, "fighters", line}, fighters));
}

void SendGift(Call& call) {
    const auto number = static_cast<std::size_t>(call.Number("gift_no"));
    const auto& choices = call.player.giftChoices.Items();
    if (number < 1 || number > choices.size()) throw Refusal("You can't send this gift.");
    const Json choice = choices[number - 1];
    call.player.giftChoices = Json();
    call.world.AddGift(Value(choice, "pl"), Json::Object({{"sender", call.player.id},
                                                          {"type", At(choice, {"t"})},
                                                          {"cnt", At(choice, {"v"})},
                                                          {"layout", 1}}));
}

void ClaimSkirmishEnergy(Call& call) {
    if (call.player.Number("en_skir") == 0) throw Refusal("There's nothing to claim.");
    call.world.Change(call.player, Nested({"player", "en_skir"}, 0));
    call.world.GiveReward(call.player, Json::Object({{"en", At(call.world.Common(), {"setup", "skir_en"})}}));
}

void SendHunters(Call& call) {
    const std::string id = std::to_string(call.Number("boss_event_id"));
    for (const Json& fighter : At(call.world.Common(), {"battle_log", id, "fighters", "0"}).Items()) {
        call.AddProfile(Value(fighter, "id"));
    }
}

/// Whether a guild is in the caller's division. Players without a guild see the one in which new guilds
/// start.
bool IsInDivision(const Call& call, std::int64_t guild) {
    const std::int64_t own = World::GuildOf(call.player);
    return call.world.DivisionOf(guild) == (own == 0 ? LAST_DIVISION : call.world.DivisionOf(own));
}

void SendLeague(Call& call) {
    Json battles = Json::List();
    for (const Json& row : At(call.world.Common(), {"league_preview"}).Items()) {
        if (IsInDivision(call, Value(row, "g1"))) battles.Add(row);
    }
    call.Add("league_preview", battles);
}

void SendRanking(Call& call) {
    Json ranking = Json::List();
    for (const Json& row : At(call.world.Common(), {"league_ranking"}).Items()) {
        const std::int64_t guild = Number(row.Items().at(0));
        if (!IsInDivision(call, guild)) continue;
        ranking.Add(row);
        call.AddGuild(guild, false);
    }
    call.Add("league_ranking", ranking);
}

void SendLeagueStats(Call& call) {
    call.Add(call.world.Common(), {"league_stats"});
}

constexpr Request REQUESTS[] = {
    {"logged/battle/getbattlesinfo", SendBattles},
    {"logged/battle/getbattle", SendBattle},
    {"logged/battle/getline", SendLine},
    {"logged/battle/delobserver", StopWatching},
    {"logged/battle/move", RollInBattle},
    {"logged/battle/tutorial", RollInTraining},
    {"logged/battle/sendgift", SendGift},
    {"logged/battle/claimskirmishenergy", ClaimSkirmishEnergy},
    {"logged/battle/getleague", SendLeague},
    {"logged/battle/getleagueranking", SendRanking},
    {"logged/battle/getleaguestats", SendLeagueStats},
    {"logged/bossevent/move", RollInBattle},
    {"logged/bossevent/getplayers", SendHunters},
};

}  // namespace

std::span<const Request> BattleRequests() {
    return REQUESTS;
}

}  // namespace server
