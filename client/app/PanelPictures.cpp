#include "client/app/PanelPictures.h"

#include <chrono>
#include <stdexcept>
#include <thread>

#include "client/battle/CritAttackPanelBase.h"
#include "client/battle/PlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/battle/line/BattlePanelConfig.h"
#include "client/battle/preview/BattlePreviewConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/events/BossEventConfigs.h"
#include "client/guild/GuildPanelConfigs.h"
#include "client/heroes/HeroPanelConfigs.h"
#include "client/home/GuildBattle.h"
#include "client/notices/QmarkPanel.h"
#include "engine/core/Engine.h"
#include "framework/databinding/Root.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"

namespace client {
namespace {

using game::model::GameState;
using game::model::Root;

template <class TConfig>
void Show(PanelType type, TConfig config) {
    PanelsManager::Show(type, std::move(config));
}

constexpr float FRAME_SECONDS = 1.0f / 60;
constexpr std::chrono::seconds LONGEST_WAIT(30);

void Enter(GameState state, framework::Text text = {}) {
    game::model::RaiseEvent<game::model::GameStateEventData>(state, std::move(text));
}

LevelUpPanelConfig NewLevel() {
    constexpr std::string_view REWARDS = R"({"en": 10, "gems": 5, "attack": [23, 24], "crit": [460, 480]})";
    return {.rewards = framework::ReadTree<game::model::LevelUpRewards>(REWARDS, "a new level")};
}

RewardsPopupConfig Rewards() {
    return {.rewards = {std::make_shared<game::model::EnergyItemConfig>(30),
                        std::make_shared<game::model::GemItemConfig>(50),
                        std::make_shared<game::model::XpItemConfig>(1200)},
            .label = GameServices::Localization()->Translate("T_SPECIAL_GIFT")};
}

void EnterBattle() {
    const GuildBattle battle = GuildBattle::Find();
    Show(PanelType::Battle, BattlePanelConfig{.battleId = battle.battle->id, .line = battle.line});
}

void Roll() {
    auto* const button = engine::Engine::Current().GetScene().FindFirst<PlayButton>();
    engine::PointerEvent tap;
    button->OnPointerDown(tap);
    button->OnPointerUp(tap);
}

void ShowAttackPoints() {
    engine::Engine::Current().GetScene().FindFirst<AttackPointsTooltip>()->UseAttackPoints();
}

/// As if it came from the server. After the next login all is as before.
void Tell(const std::string& update) {
    GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
        {{framework::ReadTree<Root>(update)}});
}

/// The change may name the time in an hour as {0}.
void ChangeBattles(std::string_view change) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto* const log = GameServices::Data(&Root::battleLog);
    const std::int64_t guild = GameServices::Data(&Root::player, &game::model::Player::guildId);
    std::string battles;
    for (const auto& battle : log->GetActiveBattles(guild, now))
        battles += (battles.empty() ? "\"" : ", \"") + std::to_string(battle->id) + "\": {" +
                   framework::SafeFormat(change, now + 3600) + "}";
    Tell(R"({"battle_log": {)" + battles + "}}");
}

void OfferGifts() {
    Tell(
        R"({"giftselect": [{"t": 2, "v": 10, "pl": 1002}, {"t": 1, "v": 10, "pl": 1016}, {"t": 3, "v": 10, "pl": 1005}]})");
    // The news comes with the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2, [] { PanelsManager::Show(PanelType::GiftSend); });
}

/// In the battle that goes on, or in the boss event.
void AttackCritically(PanelType type, bool isBlocked) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto* const log = GameServices::Data(&Root::battleLog);
    const std::int64_t guild = GameServices::Data(&Root::player, &game::model::Player::guildId);
    const auto battles =
        type == PanelType::CritAttack ? log->GetActiveBattles(guild, now) : log->GetBossEvents();
    const auto& battle = battles.at(0);
    const auto opponents = battle->Actions().GetTeams(guild, 2).team2;
    const auto result = std::make_shared<game::model::CritResult>();
    result->blocked = isBlocked;
    result->opponentId = opponents.empty() ? 0 : ValueOf(opponents.front()->id);
    result->score = 480;
    result->opponentShieldsLeft = isBlocked ? 2 : 0;
    result->xp = 25;
    Show(type, CritAttackConfig{.critResult = result, .battleId = battle->id, .lineNo = 2});
}

template <PanelType TYPE, bool IS_BLOCKED>
void StrikeCritically() {
    AttackCritically(TYPE, IS_BLOCKED);
    GameServices::CoroutineRunner()->ScheduleWithSeconds(
        [] {
            if (auto* const panel = PanelsManager::GetShowedPanel<CritAttackPanelBase>(TYPE))
                panel->Attack(1);
        },
        1);
}

std::int64_t BossEvent() {
    const auto* const log = GameServices::Data(&Root::battleLog);
    return log->GetCurrentBossEvent(GameServices::GetCurrentTimestamp()).value_or(0);
}

BossEventRewardPanelConfig BossReward() {
    constexpr std::string_view GIFT =
        R"({"layout": 13, "rank": 2, "r1": 48250, "skin1": 508, "type": 11, "cnt": 200, "type2": 2, "cnt2": 150})";
    return {.gift = framework::ReadTree<game::model::Gift>(GIFT, "the boss is gone")};
}

/// The one that is on, or else the next one.
void ShowBattle() {
    Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = GuildBattle::Find().battle->id});
}

constexpr std::int64_t REPORT = 77001;

/// Sends the report of a battle that the player's guild has won, and opens it.
void ShowReport(void (*open)(const game::model::Gift& report)) {
    Tell(
        R"({"gifts": {"77001": {"layout": 2, "type": 1, "cnt": 2350, "type2": 2, "cnt2": 45, "type3": 10, "cnt3": 30,
        "g1": 11, "g2": 12, "r1": 6, "r2": 3, "season_day": 7, "champion_id": 1003, "champion_sc": 1386,
        "tank_id": 1106, "tank_sc": 8, "own_sc": 312, "own_shc": 2, "details": {
            "Battle": {"xp": 500, "en": 10}, "WinBattle": {"xp": 1500, "en": 25, "spass": 20},
            "Line2nd": {"xp": 350, "en": 10, "spass": 10}}}}})");
    GameServices::CoroutineRunner()->ScheduleWithFrames(
        2, [open] { open(*GameServices::Data(&Root::gifts)->Get(REPORT)); });
}

void ShowSummary(const game::model::Gift& report) {
    Show(PanelType::BattleSummary, BattleSummaryPanelConfig{report.id});
}

void ShowBattleRewards(const game::model::Gift& report) {
    Show(PanelType::BattleRewards, BattleRewardsPanelConfig{{}, 11, 12, 6, 3, report.details->GetAll()});
}

constexpr PanelPicture PICTURES[] = {
    // Start and maintenance
    {PanelType::Loading, "", [] { Enter(GameState::Startup); }},
    {PanelType::PrivacyPolicy},
    {PanelType::SocialLogin},
    {PanelType::GameUpdateRequired, "", [] { Enter(GameState::UpdateRequired, "2.0.0"); }},
    {PanelType::ServerMaintenance, "", [] { Enter(GameState::Maintenance); }},
    {PanelType::UpdateAvailable},

    // Alerts and questions
    {PanelType::Confirm, "",
     [] { Show(PanelType::Confirm, ConfirmPanelConfig{.translationTag = "T_EXIT_GAME_WARNING"}); }},
    {PanelType::QmarkPanel, "",
     [] { Show(PanelType::QmarkPanel, QmarkPanelConfig{.tag = "T_SUMMARY_DETAILS_CHAMPION_INFO"}); }},

    // The top bar and rewards
    {PanelType::LevelUp, "", [] { Show(PanelType::LevelUp, NewLevel()); }, 4},
    {PanelType::RewardsPopup, "", [] { Show(PanelType::RewardsPopup, Rewards()); }},

    // Account and settings
    {PanelType::Settings},
    {PanelType::LanguagePanel},
    {PanelType::AccountManagement},
    {PanelType::ChangePlayerName},
    {PanelType::EditPlayer},
    {PanelType::RateUsPopup},

    // Players
    {PanelType::HeroPreview, "",
     [] { Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = 1101}); }},
    {PanelType::HeroPreview, "mate",
     [] { Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = 1003}); }},
    {PanelType::Hero},
    {PanelType::HeroHistory, "",
     [] { Show(PanelType::HeroHistory, HeroHistoryPanelConfig{.heroId = 1001}); }},

    // Guild
    {PanelType::GuildRankingPositionChangedPanel, "",
     [] {
         Show(PanelType::GuildRankingPositionChangedPanel, GuildRankingPositionChangedPanelConfig{5, 3});
     },
     3},
    {PanelType::GuildSearch, "",
     [] { Show(PanelType::GuildSearch, GuildSearchPanelConfig{.tapToClose = true}); }, 3},
    {PanelType::ChooseGuildPanelV2, "", nullptr, 3},
    {PanelType::GuildKicked, "",
     [] {
         Tell(R"({"player": {"kicked_from_guild": 12}})");
         // The news comes with the next frame.
         GameServices::CoroutineRunner()->ScheduleWithFrames(
             2, [] { PanelsManager::Show(PanelType::GuildKicked); });
     },
     3},
    {PanelType::GuildJoin, "", [] { Show(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 12}); }},

    // Heroes
    {PanelType::HeroEdit},

    // Battles
    {PanelType::GiftSend, "", OfferGifts, 4},
    {PanelType::CritAttack, "", [] { AttackCritically(PanelType::CritAttack, false); }, 2},
    {PanelType::CritAttack, "hit", StrikeCritically<PanelType::CritAttack, false>, 6},
    {PanelType::CritAttack, "blocked", StrikeCritically<PanelType::CritAttack, true>, 6},
    {PanelType::BossEventCritAttack, "", [] { AttackCritically(PanelType::BossEventCritAttack, false); }, 3},
    {PanelType::BossEventCritAttack, "hit", StrikeCritically<PanelType::BossEventCritAttack, false>, 6},
    {PanelType::Battle, "", EnterBattle, 3},
    {PanelType::Battle, "rolled",
     [] {
         EnterBattle();
         GameServices::CoroutineRunner()->ScheduleWithSeconds(Roll, 1);
     },
     4},
    {PanelType::Battle, "points",
     [] {
         EnterBattle();
         GameServices::CoroutineRunner()->ScheduleWithSeconds(ShowAttackPoints, 1);
     },
     2},
    {PanelType::BattlePreview, "", ShowBattle, 3},
    {PanelType::BattleSummary, "", [] { ShowReport(ShowSummary); }, 4},
    {PanelType::BattleRewards, "", [] { ShowReport(ShowBattleRewards); }, 3},

    // Boss events
    {PanelType::BossEvent, "",
     [] { Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = BossEvent()}); }, 2},
    {PanelType::BossEventRanking, "",
     [] { Show(PanelType::BossEventRanking, BossEventRankingPanelConfig{.bossEventId = BossEvent()}); }},
    {PanelType::BossEventReward, "", [] { Show(PanelType::BossEventReward, BossReward()); }},

    // Home
    {PanelType::Main},
    {PanelType::Main, "before-battle", [] { ChangeBattles(R"("livets": {0}, "finline": 0)"); }},
    {PanelType::BattlePreview, "before",
     [] {
         ShowBattle();
         // After the server's own account of the battle.
         GameServices::CoroutineRunner()->ScheduleWithSeconds(
             [] { ChangeBattles(R"("livets": {0}, "finline": 0)"); }, 1);
     },
     3},
    {PanelType::Main, "reward", [] { ShowReport([](const game::model::Gift&) {}); }},
    {PanelType::Main, "peace", [] { ChangeBattles(R"("del": 1)"); }},
};

bool IsShown(PanelType type) {
    return PanelsManager::GetShowedPanel<GamePanel>(type);
}

std::string OpenPanels() {
    std::string names;
    for (const PanelType type : GameServices::GetService<PanelsManager>()->BackStack())
        names += " " + std::string(engine::EnumName(type));
    return names;
}

/// Lets the game go on much faster than the server, which lives in real time. But as long as the server owes
/// an answer the game must not get far ahead, or it takes the answer for lost and starts anew.
class Course {
public:
    explicit Course(const LetPass& letPass) : _letPass(letPass) {}

    /// False when it doesn't come true.
    bool WaitFor(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + LONGEST_WAIT;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Pass(FRAME_SECONDS);
        }
        return true;
    }
    /// In few frames, so that the server hardly gets on meanwhile.
    void Settle(float seconds) {
        constexpr float STEP = 0.15f;
        while (seconds > 0) seconds -= Pass(STEP);
    }

private:
    /// How long it really was.
    float Pass(float seconds) {
        constexpr std::chrono::milliseconds MOMENT(1);
        constexpr float FARTHEST_AHEAD = 3;
        const auto* const game = GameServices::Gameplay();
        _ahead = game && game->RequestsInProgressCount() > 0 ? _ahead + seconds : 0;
        if (_ahead > FARTHEST_AHEAD) seconds = std::chrono::duration<float>(MOMENT).count();
        _letPass(seconds);
        std::this_thread::sleep_for(MOMENT);
        return seconds;
    }

    const LetPass& _letPass;
    float _ahead = 0;
};

}  // namespace

std::string PanelPicture::Name() const {
    return std::string(engine::EnumName(type)) + (name.empty() ? "" : "-" + std::string(name));
}

std::span<const PanelPicture> PanelPictures() {
    return PICTURES;
}

void GoHome(const LetPass& letPass) {
    Course course(letPass);
    const auto hasStarted = [] { return !IsShown(PanelType::Loading); };
    if (!course.WaitFor(hasStarted)) throw std::runtime_error("the game doesn't start; is there a server?");
    PanelsManager::Show(PanelType::Main);
    const auto isHome = [] { return IsShown(PanelType::Main); };
    if (!course.WaitFor(isHome)) throw std::runtime_error("there is no way home");
    course.Settle(0.5f);
}

void Open(const PanelPicture& picture, const LetPass& letPass) {
    Course course(letPass);
    if (picture.open)
        picture.open();
    else
        PanelsManager::Show(picture.type);
    const auto isShown = [&picture] { return IsShown(picture.type); };
    if (!course.WaitFor(isShown))
        throw std::runtime_error(picture.Name() + " doesn't appear; open are" + OpenPanels());
    course.Settle(picture.seconds);
    if (!isShown()) throw std::runtime_error(picture.Name() + " doesn't stay");
}

}  // namespace client
