/*
 * Lets a `RandomPlayer` loose on the game and compares labels on the screen with the client's
 * data. Each check reads the data, returns an empty string if the data or panel isn't there, and
 * otherwise passes label and expected text to `Compare`, which ignores invisible labels. It counts
 * the comparisons in `compared`, and the test finally uses two of these counts to prove that
 * checks really took place. The random player must be created after the game has started, and it
 * calls back between actions so that a game that has quit is started again.
 */
#include <cstdlib>

#include "client/core/BattleLookup.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "game/model/Battle.h"
#include "game/model/BossEventActions.h"
#include "game/model/ControlNodes.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/player/RandomPlayer.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;

/// Returns the value of an environment variable, or `normal` if it isn't set. To run the test with other
/// values:
///
///     RANDOM_PLAYER_SEED=7 RANDOM_PLAYER_MINUTES=20 client_player_tests
///
/// RANDOM_PLAYER_GAME="The Drovik" plays the second variant.
double Setting(const char* name, double normal) {
    const char* const value = std::getenv(name);
    // `atof` returns 0 for text that doesn't start with a number, so a mistyped value gives 0 and
    // not `normal`.
    return value ? std::atof(value) : normal;
}

class RandomPlayerTest : public GameOnDevice {
protected:
    // `Seed()` has to be static, because it is called for the base class's argument, before this
    // object's own members exist.
    RandomPlayerTest() : GameOnDevice({.seed = 3, .guest = WREN, .bustle = 10}, Seed()) {
        if (const char* const name = std::getenv("RANDOM_PLAYER_GAME")) productName = name;
    }

    static std::uint32_t Seed() { return static_cast<std::uint32_t>(Setting("RANDOM_PLAYER_SEED", 1)); }

    /// Compares the number on a label with the true one. Returns an empty string if they are the same or the
    /// label isn't visible.
    std::string Compare(const char* label, std::string truth) {
        if (!driver->Sees(label)) return "";
        // Counted only if the label is visible, because a check that never saw its label proves
        // nothing.
        ++compared[label];
        std::string shown = driver->Text(label);
        // Some labels shorten large numbers: 13645 is shown as 13.64k.
        const bool isShort = shown.ends_with('k') || shown.ends_with('M');
        // Compare only digits and slashes, because labels may also contain separators and words.
        for (std::string* const text : {&shown, &truth})
            std::erase_if(*text,
                          [](char c) { return c != '/' && !std::isdigit(static_cast<unsigned char>(c)); });
        // For a shortened label the digits must begin the true number: "13.64k" becomes "1364",
        // which 13645 starts with. "13.65k" would fail, so shortened numbers have to be cut off,
        // not rounded up. The suffix was read before the letters were erased, and "1,200/5,000" is
        // compared as "1200/5000".
        return (isShort ? truth.starts_with(shown) : shown == truth)
                   ? ""
                   : std::string(label) + " shows " + shown + ", not " + truth;
    }
    std::string CheckTopBar() {
        const auto* const me = GameServices::Data(&Root::player);
        const auto* const setup = GameServices::Data(&Root::setup);
        // The data may be missing after a start or reload. That is no fault, just nothing to
        // compare.
        if (!me || !me->id || !setup) return "";
        const auto text = [](const auto& value) { return std::to_string(ValueOf(value)); };
        // The bar counts from the start of the current level. If the level starts at 1000, the
        // next one at 1500 and the player has 1200, the label must show 200/500.
        const std::int64_t start = ValueOf(me->xpForCurrentLevel);
        const std::pair<const char*, std::string> counters[] = {
            {"TopBar/Bar/Energy", text(me->energy) + "/" + text(setup->energyLimit)},
            {"TopBar/Bar/Gems", text(me->gems)},
            {"TopBar/Bar/Shields", text(me->shields)},
            {"TopBar/Bar/Avatar/Level", text(me->level)},
            {"TopBar/Bar/Level/Xp", std::to_string(ValueOf(me->xp) - start) + "/" +
                                        std::to_string(ValueOf(me->xpForNextLevel) - start)}};
        for (const auto& [label, truth] : counters)
            if (std::string fault = Compare(label, truth); !fault.empty()) return fault;
        return "";
    }
    std::string CheckLevelUp() {
        const auto* const me = GameServices::Data(&Root::player);
        const auto* const rewards = GameServices::Data(&Root::levelUpRewards);
        if (!me || !rewards || !PanelsManager::GetShowedPanel<GamePanel>(PanelType::LevelUp)) return "";
        // The cast gives all three pairs the same type, which a braced list in a loop needs.
        for (const auto& [label, truth] : {std::pair("Star/Level", std::int64_t(ValueOf(me->level))),
                                           std::pair("Rewards/Energy", ValueOf(rewards->energy)),
                                           std::pair("Rewards/Gems", ValueOf(rewards->gems))})
            if (std::string fault = Compare(label, std::to_string(truth)); !fault.empty()) return fault;
        return "";
    }
    std::string CheckSeason() {
        constexpr const char* PROGRESS = "Notes/Season/Season/Bar";
        const auto* const me = GameServices::Data(&Root::player);
        const auto* const guilds = GameServices::Data(&Root::leagueStats);
        if (!me || !me->seasonPassData || !guilds || !driver->Sees(PROGRESS)) return "";
        const std::string shown = driver->Text(PROGRESS);
        const std::string points = std::to_string(ValueOf(me->seasonPassData->points));
        // Only the points before the slash are really compared. What follows is copied from the
        // label, so "120/500" is compared with the true points plus "/500". Without a slash,
        // `find` returns `npos`, and `std::min` turns that into the length, so that `substr`
        // returns an empty string instead of throwing.
        const std::string fault =
            Compare(PROGRESS, points + shown.substr(std::min(shown.find('/'), shown.size())));
        if (!fault.empty()) return fault;
        return Compare("Notes/Season/Season/Guild/Place",
                       std::to_string(guilds->GetGuildPlace(ValueOf(me->guildId))));
    }
    std::string CheckSeasonPass() {
        const auto* const me = GameServices::Data(&Root::player);
        if (!me || !me->seasonPassData) return "";
        return Compare("SeasonPass/Content/Tiers/Mine/Points",
                       std::to_string(ValueOf(me->seasonPassData->points)));
    }
    std::string CheckScore() {
        if (!PanelsManager::GetShowedPanel<GamePanel>(PanelType::Battle)) return "";
        // The panel's last settings tell which battle and line it shows, so the score is looked up
        // for exactly these.
        const auto settings = GameServices::GetService<PanelsManager>()->GetLastSettings(PanelType::Battle);
        const auto* const opened = framework::ConfigAs<BattlePanelConfig>(settings.first.get());
        const auto battle = opened ? FindBattle(opened->battleId) : nullptr;
        if (!battle) return "";
        // The score is requested from the view of the player's guild, so `team1` belongs to the
        // label for the own score and `team2` to the other.
        const auto score =
            battle->Actions().GetLineScore(GameServices::Data(&Root::player, &Player::guildId), opened->line);
        const std::string own = CompareScore("Score/Own/Score", score.team1, *opened);
        return own.empty() ? CompareScore("Score/Other/Score", score.team2, *opened) : own;
    }
    std::string CheckBossPlace() {
        if (!PanelsManager::GetShowedPanel<GamePanel>(PanelType::BossEvent)) return "";
        const auto settings =
            GameServices::GetService<PanelsManager>()->GetLastSettings(PanelType::BossEvent);
        const auto* const opened = framework::ConfigAs<BossEventPanelConfig>(settings.first.get());
        const auto battle = opened ? FindBattle(opened->bossEventId) : nullptr;
        const auto* const rules = battle ? battle->GetActions<game::model::BossEventActions>() : nullptr;
        if (!rules) return "";
        const auto ranking = rules->GetFighters(MyId(), 0);
        const auto me = std::ranges::find(ranking, MyId(), [](const auto& f) { return ValueOf(f->id); });
        // A player who isn't among the fighters has no place to compare.
        if (me == ranking.end()) return "";
        // The index starts at 0 and places at 1, so the first fighter in the ranking must be shown
        // as 1.
        return Compare("Standing/Place", std::to_string(me - ranking.begin() + 1));
    }
    /// Compares a score on the screen with the state tree and, if they differ, with the server's data. After
    /// a reload, a delayed list of fighters can replace newer scores in the state tree, while the screen
    /// still shows them.
    std::string CompareScore(const char* label, std::int64_t score, const BattlePanelConfig& opened) {
        std::string fault = Compare(label, std::to_string(score));
        if (fault.empty()) return fault;
        std::map<std::int64_t, std::int64_t> teams;
        server.With([&](const server::World& world) {
            const auto fighters = server::At(world.Common(), {"battle_log", std::to_string(opened.battleId),
                                                              "fighters", std::to_string(opened.line)});
            // Adds up `sc` for each `tm`. Entries of 40 and 25 for one team and 30 for another
            // give 65 and 30. The label may match any of these sums, since they aren't assigned to
            // a side here.
            for (const server::Json& fighter : fighters.Items())
                teams[server::Number(server::At(fighter, {"tm"}))] +=
                    server::Number(server::At(fighter, {"sc"}));
        });
        for (const auto& [team, sum] : teams)
            if (Compare(label, std::to_string(sum)).empty()) return "";
        // The fault names the score from the state tree, even though the server's sums were
        // compared as well.
        return fault;
    }

    /// How often each label has been compared.
    std::map<std::string, int> compared;
};

TEST_F(RandomPlayerTest, ScreensMatchThePlayersDataAfterRandomPlay) {
    const double minutes = Setting("RANDOM_PLAYER_MINUTES", 1.5);
    Start();
    EnterHome();
    // Printed before playing, so that a failed or aborted run can be repeated with the same seed.
    std::cout << "RANDOM_PLAYER_SEED=" << Seed() << std::endl;
    // The player keeps references to the driver and the server, so both must outlive it.
    RandomPlayer player(*driver, server, Seed());
    player.AddCheck([this] { return CheckTopBar(); });
    player.AddCheck([this] { return CheckScore(); });
    player.AddCheck([this] { return CheckSeason(); });
    player.AddCheck([this] { return CheckSeasonPass(); });
    player.AddCheck([this] { return CheckBossPlace(); });
    player.AddPopupCheck([this] { return CheckLevelUp(); });
    player.BetweenActions([this] {
        // This runs after each action and in each try of a pause, so it has to return quickly
        // while the game is running.
        if (!driver->GetEngine().HasQuit()) return;
        Start();
        EnterHome();
    });
    // Enter a battle first, because random taps may never lead to one.
    driver->Tap("Fight/Go");
    Until([this] { return driver->Sees("Score/Own/Score"); });
    // Run the checks once before any random action, while the battle has only just been opened.
    player.Pause();
    // This is game time: 1.5 minutes are 90 seconds, which take at least 22.5 real seconds.
    player.Play(static_cast<float>(minutes * 60));
    // A label that was never compared gets the count 0 here and fails, so a renamed label can't
    // silently switch off its check.
    EXPECT_GT(compared["TopBar/Bar/Energy"], 0);
    EXPECT_GT(compared["Score/Own/Score"], 0);
    for (const std::string& fault : player.Faults()) ADD_FAILURE() << fault;
}

}  // namespace
}  // namespace client
