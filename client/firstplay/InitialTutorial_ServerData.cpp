/*
 * Builds made-up guilds, profiles, a chat entry, a battle and a gift out of model nodes, and
 * merges them into the shared state tree. The public functions fill fresh nodes through `Set`,
 * collect them in an entries map and pass that to `Merge`, which updates one branch of `Root`.
 * `Setup` has to come before `CreateTrainingData`, because fighters take their names and looks
 * from guild members that are already in the tree. Bots are linked by id alone: the ids in the
 * tables below recur in the hard-coded fighters of the finished lines.
 */
#include "client/firstplay/InitialTutorial_ServerData.h"

#include "client/battle/Trainings.h"
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleLog.h"
#include "game/model/Chat.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

namespace {

using framework::Leaf;
using framework::Text;
using namespace game::model;

// Guilds, gifts and players are kept in separate maps, so equal ids don't collide: -1 is a guild
// here, a gift below and a player in `FIRST_DUMMY`.
constexpr std::int64_t TRAINING_CAMP = 0;
constexpr std::int64_t BAND_OF_DUMMIES = -1;
constexpr std::int64_t GUILD_MASTER = -2;
constexpr std::int64_t ATTACK_POINTS_GIFT = -1;

/// The ids of a hero's six skins, in the order of their groups.
using Look = std::array<std::uint64_t, PlayerSkin::PART_COUNT>;
/// The ids of the icon, its colour, the crown, the flag and the flag's two colours.
using Banner = std::array<std::int32_t, 6>;

struct Bot {
    std::int64_t id;
    const char* nameTag;
    Look look;
    bool isGuildMaster = false;
};

// Ids must differ from those of `DUMMIES`, since heroes and dummies share the map of player
// profiles. The finished lines refer to -3 and -4 directly, so changing an id here means changing
// it in `GetFighters`, too.
constexpr Bot HEROES[] = {{-3, "T_TUTORIAL_HERO_2", {19, 178, 302, 13, 256, 155}},
                          {GUILD_MASTER, "T_TUTORIAL_HERO_1", {18, 277, 99, 129, 35, 161}, true},
                          {-4, "T_TUTORIAL_HERO_3", {17, 121, 337, 13, 256, 155}},
                          {-5, "T_TUTORIAL_HERO_4", {354, 276, 328, 13, 256, 155}},
                          {-6, "T_TUTORIAL_HERO_5", {17, 70, 97, 13, 256, 155}}};
constexpr Look STRAW = {0, 43, 44, 45, 42, 46};
// The finished lines use -11 and -13 from this table as the opposing fighters.
constexpr Bot DUMMIES[] = {{-11, "T_DUMMY", STRAW, true}, {-12, "T_DUMMY", STRAW}, {-13, "T_DUMMY", STRAW},
                           {-14, "T_DUMMY", STRAW},       {-15, "T_DUMMY", STRAW}, {-16, "T_DUMMY", STRAW}};
/// An opponent in the first two trainings, who isn't in a guild.
constexpr Bot FIRST_DUMMY = {-1, "T_DUMMY", STRAW};

/// For each finished line, whether the training camp has won it.
constexpr bool WON_LINES[] = {false, true, true, true, false, true, true, false, false};

// `T` is deduced from the leaf alone, so that literals such as 0 or a tag convert to the leaf's
// type.
template <class T>
void Set(Leaf<T>& leaf, std::type_identity_t<T> value) {
    // Puts a new primitive in place instead of updating the old one. A leaf that is shared with
    // another node therefore keeps its value there.
    leaf = std::make_shared<framework::Primitive<T>>();
    leaf->Update(std::move(value));
}

/// Merges entries into a node of the state tree. Creates the node if it doesn't exist yet.
template <class TNode>
std::shared_ptr<TNode> Merge(std::shared_ptr<TNode> Root::*field, typename TNode::Entries entries) {
    // Without a root, the entries still go into a fresh node, which is returned but not attached
    // to anything. Callers can thus pass the result on without a null check.
    Root* const root = GameServices::Writable();
    std::shared_ptr<TNode> node = root ? root->*field : nullptr;
    if (!node) node = std::make_shared<TNode>();
    node->Update(std::move(entries));
    if (root) root->*field = node;
    return node;
}

// Returns no text if there is no localization service. The name is then set, but empty of a value.
Text Translate(const char* tag) {
    auto* const localization = GameServices::Localization();
    return localization ? Text(localization->Translate(tag)) : std::nullopt;
}

std::shared_ptr<PlayerSkin> GetSkin(const Look& look) {
    const auto skin = std::make_shared<PlayerSkin>();
    skin->Load(look);
    return skin;
}

// The order of the ids must match `Banner`. For example, {1, 4, 6, 6, 1, 0} gives icon 1 in colour
// 4, crown 6, and flag 6 with the colours 1 and 0.
std::shared_ptr<GuildBannerLook> GetBanner(const Banner& ids) {
    const auto banner = std::make_shared<GuildBannerLook>();
    banner->iconId = ids[0];
    banner->iconColorId = ids[1];
    banner->crownId = ids[2];
    banner->flagId = ids[3];
    banner->flagColorId = ids[4];
    banner->flagColor2Id = ids[5];
    return banner;
}

void AddProfile(const Bot& bot, std::int64_t guildId) {
    const auto profile = std::make_shared<PlayerInfo>();
    Set(profile->nameData, Translate(bot.nameTag));
    profile->skin = GetSkin(bot.look);
    Set(profile->guildId, guildId);
    PlayersInfo::Entries profiles;
    profiles.Set(bot.id, profile);
    Merge(&Root::playersInfo, std::move(profiles));
}

/// Creates a guild member for the bot, and a player profile, too.
std::shared_ptr<GuildMember> CreateGuildMember(const Bot& bot, std::int64_t guildId, Text countryCode) {
    const auto member = std::make_shared<GuildMember>();
    Set(member->nameData, Translate(bot.nameTag));
    member->skin = GetSkin(bot.look);
    Set(member->guildMaster, bot.isGuildMaster);
    Set(member->countryCode, std::move(countryCode));
    // This writes to the state tree at once, so a bot's profile is there before its guild has been
    // merged.
    AddProfile(bot, guildId);
    return member;
}

std::shared_ptr<GuildMembers> CreateMembers(GuildMembers::Entries entries) {
    const auto members = std::make_shared<GuildMembers>();
    members->Update(std::move(entries));
    return members;
}

/// Returns the members of the training camp, including the player. The player's entry shares its name and
/// look with `Root::player`, so it stays up to date.
std::shared_ptr<GuildMembers> GetMembers() {
    const auto member = std::make_shared<GuildMember>();
    // If the player's data isn't there, the entry is still added below, without a name or look.
    if (const Player* const player = GameServices::Data(&Root::player)) {
        member->nameData = player->name;
        member->skin = player->skin;
    }
    GuildMembers::Entries members;
    members.Set(MyId(), member);
    // The heroes take on the player's own country code.
    for (const Bot& hero : HEROES)
        members.Set(hero.id, CreateGuildMember(hero, TRAINING_CAMP,
                                               GameServices::Data(&Root::player, &Player::countryCode)));
    return CreateMembers(std::move(members));
}

std::shared_ptr<GuildMembers> GetEnemyMembers() {
    GuildMembers::Entries members;
    for (const Bot& dummy : DUMMIES) members.Set(dummy.id, CreateGuildMember(dummy, BAND_OF_DUMMIES, ""));
    return CreateMembers(std::move(members));
}

std::shared_ptr<Guild> CreateGuild(const char* nameTag, const Banner& banner,
                                   std::shared_ptr<GuildMembers> members) {
    constexpr std::int64_t POWER = 999;
    const auto guild = std::make_shared<Guild>();
    Set(guild->name, Translate(nameTag));
    Set(guild->power, POWER);
    guild->banner = GetBanner(banner);
    guild->members = std::move(members);
    return guild;
}

std::shared_ptr<FighterLog> CreateFighterLog(std::int64_t id, std::int32_t team, std::int64_t score,
                                             bool isLineOwner) {
    const auto fighter = std::make_shared<FighterLog>();
    Set(fighter->id, id);
    Set(fighter->score, score);
    Set(fighter->team, team);
    Set(fighter->lineOwner, isLineOwner);
    Set(fighter->shieldsCrushed, 0);
    Set(fighter->shieldCrushedTimestamp, GameServices::GetCurrentTimestamp());
    // Finds the bot or player by id among the guilds in the tree. If the guilds haven't been
    // merged yet, or the id is in none of them, the fighter keeps its id and score but has no name
    // or look.
    const Guilds* const guilds = GameServices::Data(&Root::guilds);
    if (const auto member = guilds ? guilds->FindGuildMember(id) : nullptr) {
        Set(fighter->nameData, member->Name());
        fighter->skin = member->skin;
    }
    return fighter;
}

std::shared_ptr<Fighters> CreateFighters(const std::vector<std::shared_ptr<FighterLog>>& fighters) {
    const auto line = std::make_shared<Fighters>();
    line->Update(fighters);
    return line;
}

/// Returns the fighters of a finished line, with random scores.
std::shared_ptr<Fighters> GetFighters(bool isWon) {
    std::mt19937& random = Trainings::Random();
    // Both bounds are inclusive and the ranges don't overlap, so the winning side has the higher
    // total whatever the draw: two winners score 2000 to 3998 together, two losers 1000 to 1998.
    std::uniform_int_distribution<std::int64_t> high(1000, 1999);
    std::uniform_int_distribution<std::int64_t> low(500, 999);
    auto& ours = isWon ? high : low;
    auto& theirs = isWon ? low : high;
    return CreateFighters(
        {CreateFighterLog(-3, 1, ours(random), true), CreateFighterLog(-4, 1, ours(random), true),
         CreateFighterLog(-11, 2, theirs(random), true), CreateFighterLog(-13, 2, theirs(random), true)});
}

/// Returns the fighters of a training.
std::shared_ptr<Fighters> GetFighters(std::int64_t battleId) {
    // The argument's type picks the overload: a `bool` gives random scores, a `std::int64_t` a
    // training's real ones. Another integer type, such as a plain `int`, would be ambiguous.
    std::vector<std::shared_ptr<FighterLog>> fighters;
    const auto add = [&fighters](const TrainingData::Team& team, std::int32_t number) {
        for (const BattleData::Fighter& fighter : team)
            fighters.push_back(CreateFighterLog(fighter.id, number, fighter.currentScore, fighter.lineOwner));
    };
    // For an unknown training, the result is a line without fighters, not null.
    if (const Trainings::Training training = Trainings::Find(battleId)) {
        add(training->team1, 1);
        add(training->team2, 2);
    }
    return CreateFighters(fighters);
}

}  // namespace

namespace InitialTutorial_ServerData {

void Setup() {
    // The members are created while the arguments are evaluated, which already adds the bots'
    // profiles. The guilds themselves follow together in one merge, so one event covers both.
    Guilds::Entries guilds;
    guilds.Set(TRAINING_CAMP, CreateGuild("T_TUTORIAL_TRAINING_CAMP", {1, 4, 6, 6, 1, 0}, GetMembers()));
    guilds.Set(BAND_OF_DUMMIES,
               CreateGuild("T_TUTORIAL_BAND_OF_DUMMIES", {1, 2, 2, 2, 1, 2}, GetEnemyMembers()));
    // Raise the event that follows an update from the server, so that components show the new guilds and
    // members.
    RaiseEvent(Merge(&Root::guilds, std::move(guilds)));
    AddProfile(FIRST_DUMMY, TRAINING_CAMP);

    constexpr std::int64_t NANOSECONDS = 1'000'000'000;
    const auto entry = std::make_shared<ChatEntry>();
    Set(entry->senderId, MyId());
    Set(entry->message, "{{SERVER-JOINED-TO-GUILD}}");
    Set(entry->type, ChatMessageType::Special);
    Set(entry->guild2Id, 0);
    Chat::Entries chat;
    // The key is the current time in nanoseconds after an underscore: 1700000000 seconds become
    // "_1700000000000000000". The clock counts whole seconds here, so two calls within the same
    // second produce the same key.
    chat.Set("_" + std::to_string(GameServices::GetCurrentTimestamp() * NANOSECONDS), entry);
    Merge(&Root::chat, std::move(chat));
}

void CreateTrainingData() {
    constexpr std::int32_t LINE_SECONDS = 180;
    constexpr std::int32_t FINISHED_LINES = std::size(WON_LINES);
    const auto battle = std::make_shared<Battle>();
    Set(battle->type, "battle");
    Set(battle->guild1Id, TRAINING_CAMP);
    Set(battle->guild2Id, BAND_OF_DUMMIES);
    Set(battle->lineDurationSec, LINE_SECONDS);
    Set(battle->linesCount, FINISHED_LINES + 1);
    Set(battle->finishedLinesCount, FINISHED_LINES);
    Set(battle->totalScore1, 7);
    Set(battle->totalScore2, 7);
    Set(battle->seasonDay, 25);
    // Dates the start back by the time that the finished lines took: 9 * 180 = 1620 seconds ago.
    // The last line thus begins now and has its full 180 seconds left.
    Set(battle->liveTimestamp, GameServices::GetCurrentTimestamp() - FINISHED_LINES * LINE_SECONDS);

    BattleLines::Entries lines;
    for (std::int32_t i = 0; i < FINISHED_LINES; ++i) lines.Set(i, GetFighters(WON_LINES[i]));
    // Copies the scores as they are at this moment, so the third training must already exist in
    // `Trainings`.
    lines.Set(FINISHED_LINES, GetFighters(THIRD_TRAINING));
    battle->lines = std::make_shared<BattleLines>();
    battle->lines->Update(std::move(lines));

    // Remove the lines of an earlier run first: a merge never lowers a fighter's score.
    const BattleLog* const log = GameServices::Writable(&Root::battleLog);
    if (const auto known = log ? log->GetBattle(THIRD_TRAINING) : nullptr) known->lines = nullptr;
    BattleLog::Entries battles;
    // The battle has the same id as the training, which is how the two are matched.
    battles.Set(THIRD_TRAINING, battle);
    Merge(&Root::battleLog, std::move(battles));
}

// The gift has a fixed id, so there is at most one at a time: a second call replaces the amount
// and the callback of the first.
void AddAttackPointsGift(std::int64_t amount, std::function<void()> onUse) {
    const auto gift = std::make_shared<Gift>();
    Set(gift->senderId, GUILD_MASTER);
    Set(gift->amount, amount);
    Set(gift->type, GiftType::SuperScore);
    Set(gift->layout, Gift::Group::Normal);
    // The timestamp and the callback are plain fields, not leaves, so they are assigned without
    // `Set`.
    gift->timestamp = GameServices::GetCurrentTimestamp();
    gift->onUse = std::move(onUse);

    // Remove an earlier gift first: a merge would keep its `onUse`.
    if (Gifts* const known = GameServices::Writable(&Root::gifts)) known->Remove(ATTACK_POINTS_GIFT);
    Gifts::Entries gifts;
    gifts.Set(ATTACK_POINTS_GIFT, gift);
    RaiseEvent(Merge(&Root::gifts, std::move(gifts)));
}

}  // namespace InitialTutorial_ServerData
}  // namespace client
