#pragma once

#include <array>
#include <chrono>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <stdexcept>

#include "engine/core/Clock.h"
#include "server/Calendar.h"
#include "server/Documents.h"
#include "server/PictureFolder.h"
#include "server/Townsfolk.h"

namespace server {

/// A player's achievements for a guild in a season, numbered as on the wire.
enum Deed { LINES_WON, BATTLES_WON, GUILD_WON, BOSSES_BEATEN, BREAKER_TITLES, SEASON_WON, DEEDS };

/// A person as whom clients can log in. Everybody else in Tarnwick is only an entry in the common tree.
struct Player {
    /// Returns a number from the player's own data, such as "lvl" or "gems".
    std::int64_t Number(std::string_view name) const { return server::Number(At(own, {"player", name})); }

    std::int64_t id = 0;
    std::string token;
    /// The player's own part of the state tree.
    Json own;
    /// Updates that are waiting to be sent to the player.
    std::vector<Json> pendingUpdates;
    int connections = 0;
    /// The language from the latest login, such as "de".
    std::string language;
    /// The address for notifications while the game is closed; empty until a client has sent it.
    std::string notificationToken;

    std::set<std::int64_t> watchedBattles;
    std::set<std::string> outsideAccounts;
    std::set<std::string> usedCodes;
    /// The gifts of the latest roll that brought any. The player can send one of them.
    Json giftChoices;
    std::vector<Json> pendingPurchases;
    std::int64_t lastGift = 0;
    /// Points that the player has used while their guild had no battle. They count for its next one.
    std::int64_t attackPoints = 0;
    /// How often the player has done each `Deed` this season, by guild.
    std::map<std::int64_t, std::array<std::int64_t, DEEDS>> deeds;
    /// The latest step of the tutorial for which the player has received a reward.
    std::int64_t rewardedTutorialStep = 0;
};

/// Results for tests that can't leave them to chance. Each is used once; when there are none left, results
/// are random again.
struct ForcedResults {
    /// The three faces of each roll outside of trainings, numbered as on the wire.
    std::deque<std::array<int, 3>> dice;
    /// How many shields the victim of each critical attack by a player has. If the victim is a boss, 0 means
    /// that the player finds its weak spot, and 1 that they don't.
    std::deque<int> shields;
    /// The contents of chests, such as {"skin": 603} or {"gems": 25}.
    std::deque<Json> chests;
};

/// The result of a critical attack. If a shield blocks it, the shield breaks. An attack on a boss is blocked
/// if the player hasn't found the weak spot.
struct Crit {
    std::int64_t victim = 0;
    bool isBlocked = false;
    int shieldsLeft = 0;
};

/// Thrown if a request can't be granted, or if something can't happen. A client whose request is refused
/// receives the text as "error".
class Refusal : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The lowest division, in which new guilds start.
constexpr std::int64_t LAST_DIVISION = 3;

/// Items of the types up to this one are worn. Mounts and keys, which have higher types, are used up.
constexpr std::int64_t LAST_WORN = 6;

/// The points for three swords before the multiplier and any bonus, for a player of this level.
constexpr std::int64_t StrengthOf(std::int64_t level) {
    return 20 + 3 * level;
}

/// The experience at which a level begins.
constexpr std::int64_t FirstXpOf(std::int64_t level) {
    return 100 * level * (level - 1);
}

/// The town of Tarnwick, in memory only: a common tree, a tree for each player, and the rules that change
/// them.
class World {
public:
    struct Settings {
        /// The same seed gives the same random numbers, which dice, tokens and townsfolk share. Without a
        /// seed they can't be predicted.
        std::optional<std::uint32_t> seed;
        /// Stops the clock at this time, in seconds; only `Advance` moves it.
        std::optional<std::int64_t> now;
        /// The beginning of the addresses of pictures and other downloads, such as "http://127.0.0.1:8701".
        std::string http;
        /// The folder with the files that clients may download; see `PictureFolder`.
        std::filesystem::path files;
        /// The player as whom new devices and unknown tokens log in. With 0, each new device gets a new
        /// player, and unknown tokens are refused unless `hasTutorial` is set.
        std::int64_t guest = 0;
        /// Whether new players start with the tutorial, instead of having finished it. Unknown tokens, such
        /// as those from an earlier run of the server, then get a new player, too.
        bool hasTutorial = false;
        /// Accounts with other services that are linked to the player Wren, such as "google:wren".
        std::set<std::string> wrensAccounts = {};
        /// How active the townsfolk are: 1 for as active as real people, 0 to switch them off.
        double bustle = 0;
        /// The points for three swords in a training, whatever the player's level, because the goals are the
        /// same for everybody.
        std::int64_t trainingStrength = 250;
    };
    using Audience = std::function<bool(const Player&)>;

    explicit World(Settings settings);

    /// Returns the response to a request, even if it is refused. `asker` is the player who has logged in on
    /// the same connection, or 0.
    Json Answer(const Json& request, std::int64_t asker = 0);
    /// Moves the world's time to the present and does everything that has become due: battles, seasons,
    /// townsfolk. Players' energy, daily rewards and offers are renewed when they send a request.
    void CatchUp();
    /// Moves the clock forward and calls `CatchUp`.
    void Advance(std::int64_t seconds);
    /// Makes something happen to a player. `AllHappenings` has the names. Throws `Refusal` if the name is
    /// unknown. If a happening isn't possible now, it either throws, too, or does nothing.
    void Happen(std::string_view name, Player& player, std::int64_t number = 0);
    /// Schedules a happening for `seconds` from now, unless the townsfolk are switched off.
    void Schedule(std::string_view name, const Player& player, std::int64_t seconds) {
        _townsfolk.Schedule(name, player.id, seconds);
    }
    /// Fixed results for tests.
    ForcedResults luck;

    /// Starts maintenance for this many seconds; 0 ends it.
    void SetMaintenance(std::int64_t seconds);
    /// The world's time in seconds, which only `CatchUp` changes.
    std::int64_t Now() const { return _now; }
    std::int64_t TrainingStrength() const { return _settings.trainingStrength; }
    PictureFolder& Files() { return _files; }
    /// Returns a random integer from `from` to `to`, including both.
    int Random(int from, int to);
    /// Returns a random element. Throws `Refusal` if the list is empty.
    template <typename List>
    const auto& Any(const List& list) {
        if (std::empty(list)) throw Refusal("there is nothing to choose from");
        return list[static_cast<std::size_t>(Random(0, static_cast<int>(std::size(list)) - 1))];
    }

    const Json& Common() const { return _common; }
    Json FindBattle(std::int64_t battle) { return _calendar.FindBattle(battle); }
    std::map<std::int64_t, Player>& Players() { return _players; }
    /// Returns the player with this token. For an unknown one, returns the guest, a new player or null,
    /// depending on `Settings`.
    Player* FindPlayer(std::string_view token);
    Player* FindPlayer(std::int64_t id);
    /// Creates a player without a guild and with a default name in this language. If there is a guest,
    /// returns the guest instead.
    Player& CreatePlayer(std::string_view language = "");
    /// Returns the player with this id. One of the townsfolk becomes a player first: they keep their name,
    /// look, level and guild, but no longer act by themselves. Throws `Refusal` for an unknown id.
    Player& Enter(std::int64_t id);

    /// Changes a player's own tree and sends them the change.
    void Change(Player& player, const Json& update);
    /// Changes the common tree and sends the change to the players in the audience.
    void Change(const Json& update, const Audience& audience);
    /// Sends an update without storing it.
    void SendUpdate(Player& player, const Json& update);

    static std::int64_t GuildOf(const Player& player) { return player.Number("guild"); }
    static bool Everybody(const Player&) { return true; }
    static Audience GuildMates(std::int64_t guild);
    /// Marks a person as online or offline, and sends the change to all players.
    void SetOnline(std::int64_t person, bool isOnline);
    /// Stores which other services a player's accounts are linked to, and sends this to the player.
    void ShowAccounts(Player& player);
    /// Shows a player's new name, look or level to their guild.
    void ShowMember(const Player& player);
    /// Changes a guild's data about a member. This can also add a member, or remove one with "del".
    void ChangeMember(std::int64_t guild, std::int64_t person, const Json& change);
    /// Moves a person to this guild, or only removes them from their guild if `guild` is 0. Joining a guild
    /// withdraws all their applications.
    void Join(std::int64_t person, std::int64_t guild);
    /// Sends a guild a person's application to join. Returns the application's id.
    std::int64_t Apply(std::int64_t person, std::int64_t guild);
    /// Invites a person to a guild. Townsfolk answer some time later.
    void Invite(std::int64_t person, std::int64_t sender, std::int64_t guild);
    /// Removes a player's invitations that have this value at the path `key`.
    void RemoveInvitations(Player& player, Path key, std::int64_t value);
    /// Invited townsfolk who haven't answered yet, with the guild's id. Players' invitations are in their
    /// "invitation_list".
    std::map<std::int64_t, std::int64_t>& Invited() { return _invited; }
    /// Returns a text for players, in English if there is no translation.
    std::string Translate(std::string_view tag, std::string_view language) const;
    /// Returns the reason why the asker can't take this name; empty if they can.
    std::string FindNameProblem(std::string_view name, std::int64_t asker, std::string_view language) const;
    std::int64_t DivisionOf(std::int64_t guild) const;
    /// Whether the guild exists and can take another member.
    bool HasRoom(std::int64_t guild) const;
    /// Returns a person's profile in the form of "pinfo"; null for an unknown id.
    Json Profile(std::int64_t id) const;

    /// Gives the player what a reward, an offer or a gift contains. Returns how much energy they got instead
    /// of items to wear that they already had.
    std::int64_t GiveReward(Player& player, Json reward);
    /// Gives a reward and marks it as received. Call `HasReceived` first, because this function doesn't
    /// check. `mask` is the path of a bit mask in the player's own tree, in which `number`, counted from 1,
    /// is the reward's bit.
    void GiveOnce(Player& player, Path mask, std::int64_t number, const Json& reward);
    static bool HasReceived(const Player& player, Path mask, std::int64_t number);
    /// Takes an amount of energy or gems from the player. Throws `Refusal` if they don't have enough.
    void Spend(Player& player, std::string_view what, std::int64_t amount);
    /// Takes an amount of an item from the player. Throws `Refusal` if they don't have enough.
    void TakeSkins(Player& player, std::int64_t id, std::int64_t amount);
    /// Throws `Refusal` if the player can't have this offer now.
    void CheckOffer(const Player& player, std::int64_t id) const;
    /// Counts the purchase and gives the player what the offer contains.
    void GiveOffer(Player& player, std::int64_t id);
    void BuyOffer(Player& player, std::int64_t id) {
        CheckOffer(player, id);
        GiveOffer(player, id);
    }
    /// The purchases that were delivered, by the store's order id. Each receipt counts once, no matter who
    /// sends it.
    std::map<std::string, Json>& PaidOrders() { return _paidOrders; }
    /// Adds a gift to a player's "gifts"; does nothing for townsfolk. `gift` contains either "type" and
    /// "cnt", or a "reward", which is converted.
    void AddGift(std::int64_t playerId, Json gift);
    /// Returns a gift's contents in the form of a reward.
    static Json RewardOf(const Json& gift);
    /// Adds the player's attack points to their score in the guild's current or next battle, if there is one.
    void UseAttackPoints(Player& player);
    void AddXp(Player& player, std::int64_t amount);
    /// Converts a percentage of the player's present level to experience.
    static std::int64_t XpOfPercent(const Player& player, const Json& percent);
    /// Renews the daily reward, the free energy, the free offer and expired offers if this is due, which is
    /// once every 24 hours.
    void BeginDay(Player& player);
    /// Adds a message to the chat with another guild or of a boss event, or to the guild's own chat if
    /// `guild2` and `event` are 0.
    void AddChat(std::int64_t sender, const std::string& text, int type, std::int64_t guild2,
                 std::int64_t event);
    /// Returns the message as a player sees it, or nothing if they can't. In chats between two guilds, "g2"
    /// is the one that isn't theirs.
    std::optional<Json> ChatFor(const Player& player, const Json& entry) const;

    /// The players who get updates about a battle: both guilds, and everybody who watches it. For a boss
    /// event, all players.
    Audience Spectators(std::int64_t battle) const;
    /// Adds to a fighter's score. The fighter may be new on this line.
    void AddScore(std::int64_t battle, std::int64_t line, std::int64_t fighter, std::int64_t amount,
                  const std::optional<Crit>& crit = {});
    /// Makes a critical attack, which breaks one of the victim's shields in this battle if any are left. In a
    /// boss event, chance decides whether the attack succeeds.
    Crit Strike(std::int64_t battle, std::int64_t victim);
    /// Returns the battle that the guild is fighting now and its current line; {0, 0} if there is none.
    std::pair<std::int64_t, std::int64_t> CurrentLine(std::int64_t guild) const;

private:
    std::int64_t ClockTime() const;
    std::string NewToken();
    Player& AddPlayer(std::int64_t id);
    /// Withdraws all applications of a guild's new member, and the guild's invitation to them.
    void RemoveJoinRequestsOfMember(std::int64_t person, std::int64_t guild);
    /// Withdraws a guild's invitations and all applications to it, because its last member has left.
    void RemoveJoinRequestsOfGuild(std::int64_t guild);
    /// If a guild has no master, a deputy becomes the master, or otherwise the member with the highest level.
    void ChooseMaster(std::int64_t guild);
    /// Sends a player the profile of somebody who isn't in their guild.
    void SendProfile(Player& player, std::int64_t stranger);
    void SendProfileToGuild(std::int64_t guild, std::int64_t stranger);
    void RefillEnergy(Player& player);
    /// Stores how far the player is in the tutorial, which any request may contain, and gives the rewards
    /// that are due.
    void SaveTutorial(Player& player, const Json& request);
    void AddSkin(Player& player, std::int64_t id, std::int64_t amount);
    /// Whether the player has this item and a second one would be useless, because it is worn instead of used
    /// up.
    bool HasEnough(const Player& player, std::int64_t skin) const;
    /// Gives the player an item. If they already have enough of it, returns how much energy they get instead.
    std::int64_t GiveSkin(Player& player, std::int64_t id, std::int64_t amount);

    Settings _settings;
    std::mt19937 _random;
    std::chrono::nanoseconds _started = engine::TimeSource().NowWithSleep();
    std::int64_t _start = 0;
    std::int64_t _now = 0;
    std::int64_t _messages = 0;
    std::int64_t _newcomers = 0;
    /// The id of the latest application or invitation. Those in the sample world have lower ids.
    std::int64_t _lastJoinRequest = 100;
    std::int64_t _maintenanceEnd = 0;

    PictureFolder _files;
    Json _common;
    std::map<std::int64_t, Player> _players;
    std::map<std::int64_t, std::int64_t> _invited;
    std::map<std::string, Json> _paidOrders;
    /// How many shields are left, by battle and person.
    std::map<std::pair<std::int64_t, std::int64_t>, int> _shields;
    Calendar _calendar;
    Townsfolk _townsfolk;

    /// The player whose request is being answered, and the response so far.
    Player* _caller = nullptr;
    Json _reply;
};

}  // namespace server
