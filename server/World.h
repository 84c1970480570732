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

/// What a player can do for a guild in a season, numbered as on the wire.
enum Deed { LINES_WON, BATTLES_WON, GUILD_WON, BOSSES_BEATEN, BREAKER_TITLES, SEASON_WON, DEEDS };

/// Somebody with a client. All others in Tarnwick are entries of the common tree.
struct Player {
    /// Of the own record, such as "lvl" or "gems".
    std::int64_t Number(std::string_view name) const { return server::Number(At(own, {"player", name})); }

    std::int64_t id = 0;
    std::string token;
    /// The part of the state tree that nobody else sees.
    Json own;
    /// Updates that wait for the next frame to this player.
    std::vector<Json> news;
    int connections = 0;
    /// As the last login told, such as "de".
    std::string language;
    /// How to reach the device while the game is closed; empty when the player doesn't want that.
    std::string notificationToken;

    std::set<std::int64_t> watchedBattles;
    std::set<std::string> outsideAccounts;
    std::set<std::string> usedCodes;
    /// To whom a roll lets the player send something.
    Json giftChoices;
    std::vector<Json> pendingPurchases;
    std::int64_t lastGift = 0;
    /// How often in this season, by the guild.
    std::map<std::int64_t, std::array<std::int64_t, DEEDS>> deeds;
    /// The last step of the tutorial that has brought something.
    std::int64_t rewardedTutorialStep = 0;
};

/// What chance will bring next, for tests that need it. Each is used once; without any, chance decides.
struct Luck {
    /// The three faces of a roll, numbered as on the wire.
    std::deque<std::array<int, 3>> dice;
    /// The shields of whoever is hit by a critical attack.
    std::deque<int> shields;
    /// What lies in a chest, such as {"skin": 603} or {"gems": 25}.
    std::deque<Json> chests;
};

/// A critical attack. A shield stops most of it and breaks.
struct Crit {
    std::int64_t victim = 0;
    bool isBlocked = false;
    int shieldsLeft = 0;
};

/// The request can't be granted; the text goes to the client as "error".
class Refusal : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Where new guilds begin.
constexpr std::int64_t LAST_DIVISION = 3;

/// The kinds of items up to this one are worn; the others are used up.
constexpr std::int64_t LAST_WORN = 6;

/// What three swords bring before any bonus, by the level of who rolls them.
constexpr std::int64_t StrengthOf(std::int64_t level) {
    return 20 + 3 * level;
}

/// The experience with which a level begins.
constexpr std::int64_t FirstXpOf(std::int64_t level) {
    return 100 * level * (level - 1);
}

/// Tarnwick in memory: one common tree, one tree for each player, and the rules that change them.
class World {
public:
    struct Settings {
        /// The same seed gives the same dice and the same tokens. Without one they can't be guessed.
        std::optional<std::uint32_t> seed;
        /// Stops the clock at this second; only Advance moves it.
        std::optional<std::int64_t> now;
        /// Begins the addresses of pictures.
        std::string http;
        /// The files that clients may download; see PictureFolder.
        std::filesystem::path files;
        /// Who a new device or an unknown token plays as; 0: a new device gets a new player, and tokens are
        /// checked.
        std::int64_t guest = 0;
        /// Newcomers begin with the tutorial, and so does who comes with the token of an earlier server. Else
        /// they have it behind them.
        bool hasTutorial = false;
        /// Accounts elsewhere that are Wren's, such as "google:wren".
        std::set<std::string> wrensAccounts = {};
        /// How busy the townsfolk are: 1 as people are, 0 not at all.
        double bustle = 0;
        /// What three swords bring in a training, whatever the player's level: the goals are made for it.
        std::int64_t trainingStrength = 250;
    };
    using Audience = std::function<bool(const Player&)>;

    explicit World(Settings settings);

    /// The reply to a request, refusals included. The asker, if any, has logged in on the same connection.
    Json Answer(const Json& request, std::int64_t asker = 0);
    /// Brings about what the time since the last call held: battles, seasons, townsfolk.
    void Pass();
    /// Lets so much time go by, with all that it brings.
    void Advance(std::int64_t seconds);
    /// Makes something happen to a player; the names are in Happenings.h. Throws Refusal for an unknown one.
    void Happen(std::string_view name, Player& player, std::int64_t number = 0);
    /// The same in a while, where townsfolk live.
    void Expect(std::string_view name, const Player& player, std::int64_t seconds) {
        _townsfolk.Expect(name, player.id, seconds);
    }
    /// What the next rolls and chests bring.
    Luck luck;

    /// Closes the town for so long; 0 opens it again.
    void Maintain(std::int64_t seconds);
    /// The second up to which everything has happened.
    std::int64_t Now() const { return _now; }
    std::int64_t TrainingStrength() const { return _settings.trainingStrength; }
    PictureFolder& Files() { return _files; }
    /// An int in [from, to].
    int Random(int from, int to);
    /// One of a list. Throws Refusal when there is none.
    template <typename List>
    const auto& Any(const List& list) {
        if (std::empty(list)) throw Refusal("there is nothing to choose from");
        return list[static_cast<std::size_t>(Random(0, static_cast<int>(std::size(list)) - 1))];
    }

    const Json& Common() const { return _common; }
    Json FindBattle(std::int64_t battle) { return _calendar.FindBattle(battle); }
    std::map<std::int64_t, Player>& Players() { return _players; }
    Player* FindPlayer(std::string_view token);
    Player* FindPlayer(std::int64_t id);
    /// Returns a newcomer without a guild, named in this language, or the guest.
    Player& CreatePlayer(std::string_view language = "");
    /// Gives any of the townsfolk a client, with what they have and are. They no longer act by themselves.
    Player& Enter(std::int64_t id);

    /// Changes a player's own tree and tells them.
    void Change(Player& player, const Json& update);
    /// Changes the common tree and tells those who may know.
    void Change(const Json& update, const Audience& audience);
    /// Says something without keeping it.
    void Tell(Player& player, const Json& update);

    static std::int64_t GuildOf(const Player& player) { return player.Number("guild"); }
    static bool Everybody(const Player&) { return true; }
    static Audience GuildMates(std::int64_t guild);
    /// Lights somebody's lamp, or puts it out.
    void SetOnline(std::int64_t person, bool isOnline);
    /// Tells a player which of the accounts elsewhere are linked.
    void ShowAccounts(Player& player);
    /// Shows the others a player's new name, look or level.
    void ShowMember(const Player& player);
    /// Changes what a guild shows of somebody, who may be new there or leave with "del".
    void ChangeMember(std::int64_t guild, std::int64_t person, const Json& change);
    /// Moves somebody from their guild, if any, into this one; 0 for none. Who has found a guild no longer
    /// looks for others.
    void Join(std::int64_t person, std::int64_t guild);
    /// Asks a guild to take somebody in. Answers the application's id.
    std::int64_t Apply(std::int64_t person, std::int64_t guild);
    /// Asks somebody to come into a guild. Townsfolk think about it for a while.
    void Invite(std::int64_t person, std::int64_t sender, std::int64_t guild);
    /// Those of a player's invitations that have this number at this place.
    void RemoveInvitations(Player& player, Path key, std::int64_t value);
    /// Whom a guild has asked and who hasn't answered yet; players have theirs in "invitation_list".
    std::map<std::int64_t, std::int64_t>& Invited() { return _invited; }
    /// A text for players, in English where there is none in their language.
    std::string Say(std::string_view tag, std::string_view language) const;
    /// Empty for a name that the asker can take.
    std::string WhyNotNamed(std::string_view name, std::int64_t asker, std::string_view language) const;
    std::int64_t DivisionOf(std::int64_t guild) const;
    /// False also for one that doesn't exist.
    bool HasRoom(std::int64_t guild) const;
    /// Anybody's profile in the form of "pinfo"; null for somebody unknown.
    Json Profile(std::int64_t id) const;

    /// Gives what a reward, an offer or a gift names. Answers how much energy came instead of things to wear
    /// that the player has already.
    std::int64_t Earn(Player& player, Json reward);
    /// One of a row of rewards. Those that the player has had are marked in a number of the own tree, which
    /// this path leads to.
    void GiveOnce(Player& player, Path mask, std::int64_t number, const Json& reward);
    static bool HasHad(const Player& player, Path mask, std::int64_t number);
    /// Throws Refusal when there isn't enough.
    void Spend(Player& player, std::string_view what, std::int64_t amount);
    /// Uses up what the player owns of an item.
    void TakeSkins(Player& player, std::int64_t id, std::int64_t amount);
    /// Throws Refusal when the player can't have the offer now.
    void CheckOffer(const Player& player, std::int64_t id) const;
    /// Counts the purchase and gives what the offer holds.
    void GiveOffer(Player& player, std::int64_t id);
    void BuyOffer(Player& player, std::int64_t id) {
        CheckOffer(player, id);
        GiveOffer(player, id);
    }
    /// What was given for a receipt of the store, by its order: each counts once, whoever brings it.
    std::map<std::string, Json>& PaidOrders() { return _paidOrders; }
    /// "type" and "cnt" say what it is, or "reward", which may hold several things.
    void AddGift(std::int64_t playerId, Json gift);
    /// What such a gift holds, in the form of a reward.
    static Json RewardOf(const Json& gift);
    void AddXp(Player& player, std::int64_t amount);
    /// What a share of the player's present level is worth.
    static std::int64_t XpOfPercent(const Player& player, const Json& percent);
    /// Once in 24 hours: new daily rewards, offers and energy.
    void BeginDay(Player& player);
    /// `guild2` and `event` choose the channel and may be 0.
    void AddChat(std::int64_t sender, const std::string& text, int type, std::int64_t guild2,
                 std::int64_t event);
    /// The message as a player sees it: the other guild is always the one that isn't theirs.
    std::optional<Json> ChatFor(const Player& player, const Json& entry) const;

    /// Who hears of a battle: both guilds and whoever watches it; of a boss event everybody.
    Audience Spectators(std::int64_t battle) const;
    /// Adds to a fighter's score, who may be new on this line.
    void AddScore(std::int64_t battle, std::int64_t line, std::int64_t fighter, std::int64_t amount,
                  const std::optional<Crit>& crit = {});
    /// Breaks one of the shields that somebody has in a battle, if any is left.
    Crit Strike(std::int64_t battle, std::int64_t victim);
    /// The battle that the guild fights now, and the line that is on; 0 when there is peace.
    std::pair<std::int64_t, std::int64_t> CurrentLine(std::int64_t guild) const;

private:
    std::int64_t ClockTime() const;
    std::string NewToken();
    Player& AddPlayer(std::int64_t id);
    /// Takes back all applications of a guild's new member, and the guild's invitation.
    void EndRequests(std::int64_t person, std::int64_t guild);
    /// Takes back a guild's invitations and all applications there, because its last member has left.
    void EndRequestsOf(std::int64_t guild);
    /// A guild without a master is led by a deputy, or else by whoever has the highest level.
    void ChooseMaster(std::int64_t guild);
    /// Tells who somebody is whom the player's guild doesn't know.
    void Introduce(Player& player, std::int64_t stranger);
    void IntroduceToGuild(std::int64_t guild, std::int64_t stranger);
    void Renew(Player& player);
    /// Any request may tell how far the tutorial has come.
    void SaveTutorial(Player& player, const Json& request);
    void AddSkin(Player& player, std::int64_t id, std::int64_t amount);
    /// Of what is worn one is enough.
    bool HasEnough(const Player& player, std::int64_t skin) const;
    /// Answers how much energy came instead of what the player has enough of.
    std::int64_t GiveSkin(Player& player, std::int64_t id, std::int64_t amount);

    Settings _settings;
    std::mt19937 _random;
    std::chrono::nanoseconds _started = engine::TimeSource().NowWithSleep();
    std::int64_t _start = 0;
    std::int64_t _now = 0;
    std::int64_t _messages = 0;
    std::int64_t _newcomers = 0;
    /// The number of the latest application or invitation. Those that a new town has are below it.
    std::int64_t _lastCandidate = 100;
    std::int64_t _maintenanceEnd = 0;

    PictureFolder _files;
    Json _common;
    std::map<std::int64_t, Player> _players;
    std::map<std::int64_t, std::int64_t> _invited;
    std::map<std::string, Json> _paidOrders;
    /// By the battle and whose they are.
    std::map<std::pair<std::int64_t, std::int64_t>, int> _shields;
    Calendar _calendar;
    Townsfolk _townsfolk;

    /// Whose request is being answered, and the answer so far.
    Player* _caller = nullptr;
    Json _reply;
};

}  // namespace server
