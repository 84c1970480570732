/*
 * Lists pictures of the battle panels, each with a function that prepares what the panel needs and
 * opens it. Some functions use the battles that are already in the data, while others simulate an
 * update or make up a result first. Where a picture shows the panel after an action, a second step
 * waits until the panel is ready and then acts on it, for example by rolling the dice.
 */
#include "client/battle/BattlePictures.h"

#include "client/battle/CritAttackPanelBase.h"
#include "client/battle/PlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GuildBattle.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Root;

// Must be the same as the key of the gift in the update that `ShowReport` simulates, since the
// gift is looked up by this id.
constexpr std::int64_t REPORT = 77001;
/// A finished battle of the guild, the first one of this season.
constexpr std::int64_t FORMER_BATTLE = 8900;

void EnterBattle() {
    const GuildBattle battle = GuildBattle::Find();
    const BattlePanelConfig config{.battleId = battle.battle->id, .line = battle.line};
    // Wait for other panels: after a picture of a roll, the panel for its gifts may still be loading.
    PanelsManager::ShowWhenReady(PanelType::Battle, framework::MakeConfig(config));
}

// Imitates a tap by pressing and releasing the button with the same event, which names the button
// as its target.
void Roll(const GamePanel& panel) {
    auto* const button = panel.Owner().GetInChildren<PlayButton>();
    engine::PointerEvent tap;
    tap.tap.runTarget = &button->Owner();
    button->OnPointerDown(tap);
    button->OnPointerUp(tap);
}

void ShowAttackPoints(const GamePanel& panel) {
    panel.Owner().GetInChildren<AttackPointsTooltip>()->UseAttackPoints();
}

// `DO` is a template argument, so that each combination becomes a function without parameters, as
// the table needs.
template <void (*DO)(const GamePanel& panel)>
void EnterBattleAnd() {
    EnterBattle();
    WhenReady<GamePanel>(PanelType::Battle, DO);
}

void OfferGifts() {
    SimulateUpdate(
        R"({"giftselect": [{"t": 2, "v": 10, "pl": 1002}, {"t": 1, "v": 10, "pl": 1016}, {"t": 3, "v": 10, "pl": 1005}]})");
    // The update is merged in the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2, [] { PanelsManager::Show(PanelType::GiftSend); });
}

/// Opens the panel for a critical attack in the guild's running or next battle, or in a boss event.
template <PanelType TYPE, bool IS_BLOCKED = false>
void AttackCritically() {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto* const log = GameServices::Data(&Root::battleLog);
    const std::int64_t guild = MyGuildId();
    const auto battles =
        TYPE == PanelType::CritAttack ? log->GetActiveBattles(guild, now) : log->GetBossEvents();
    // Takes the first battle of the list, so the data must contain at least one of the chosen
    // kind.
    const auto& battle = battles.at(0);
    const auto opponents = battle->Actions().GetTeams(guild, 2).team2;
    // The result is made up here, so the picture doesn't depend on a real attack.
    const auto result = std::make_shared<game::model::CritResult>();
    result->blocked = IS_BLOCKED;
    // An opposing team without members gives the id 0.
    result->opponentId = opponents.empty() ? 0 : ValueOf(opponents.front()->id);
    result->score = 480;
    result->opponentShieldsLeft = IS_BLOCKED ? 2 : 0;
    result->xp = 25;
    PanelsManager::Show(TYPE, CritAttackConfig{.critResult = result, .battleId = battle->id, .lineNo = 2});
}

// The outcome is already fixed in the panel's config by `IS_BLOCKED` before the attack starts.
template <PanelType TYPE, bool IS_BLOCKED>
void StrikeCritically() {
    AttackCritically<TYPE, IS_BLOCKED>();
    WhenReady<CritAttackPanelBase>(TYPE, [](auto& panel) { panel.Attack(1); });
}

// Passes on only the id, while the panel for the rewards gets the values themselves.
void ShowSummary(const game::model::Gift& report) {
    PanelsManager::Show(PanelType::BattleSummary, BattleSummaryPanelConfig{report.id});
}

// 11, 12, 6 and 3 are the same numbers as `g1`, `g2`, `r1` and `r2` in the update of `ShowReport`.
// Change them together.
void ShowBattleRewards(const game::model::Gift& report) {
    PanelsManager::Show(PanelType::BattleRewards,
                        BattleRewardsPanelConfig{{}, 11, 12, 6, 3, report.details->GetAll()});
}

// The text tells apart several pictures of one panel and is empty for the plain one. Each pair of
// panel and text occurs once.
constexpr PanelPicture PICTURES[] = {
    {PanelType::GiftSend, "", OfferGifts, 4},
    {PanelType::CritAttack, "", AttackCritically<PanelType::CritAttack>, 2},
    {PanelType::CritAttack, "hit", StrikeCritically<PanelType::CritAttack, false>, 5},
    {PanelType::CritAttack, "blocked", StrikeCritically<PanelType::CritAttack, true>, 5},
    {PanelType::BossEventCritAttack, "", AttackCritically<PanelType::BossEventCritAttack>, 3},
    {PanelType::BossEventCritAttack, "hit", StrikeCritically<PanelType::BossEventCritAttack, false>, 5},
    {PanelType::BossEventCritAttack, "missed", StrikeCritically<PanelType::BossEventCritAttack, true>, 5},
    {PanelType::Battle, "", EnterBattle, 3},
    {PanelType::Battle, "rolled", EnterBattleAnd<Roll>, 2.5f},
    {PanelType::Battle, "points", EnterBattleAnd<ShowAttackPoints>},
    {PanelType::BattlePreview, "",
     [] {
         // The running battle, or otherwise the next one.
         PanelsManager::Show(PanelType::BattlePreview,
                             BattlePreviewPanelConfig{.battleId = GuildBattle::Find().battle->id});
     },
     3},
    {PanelType::BattlePreview, "over",
     [] {
         PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = FORMER_BATTLE});
     },
     5},
    {PanelType::BattleSummary, "", [] { ShowReport(ShowSummary); }, 4},
    {PanelType::BattleRewards, "", [] { ShowReport(ShowBattleRewards); }, 3},
};

}  // namespace

void ShowReport(void (*open)(const game::model::Gift& report)) {
    SimulateUpdate(
        R"({"gifts": {"77001": {"layout": 2, "type": 1, "cnt": 2350, "type2": 2, "cnt2": 45, "type3": 10, "cnt3": 30,
        "g1": 11, "g2": 12, "r1": 6, "r2": 3, "season_day": 7, "champion_id": 1003, "champion_sc": 1386,
        "tank_id": 1106, "tank_sc": 8, "own_sc": 312, "own_shc": 2, "details": {
            "Battle": {"xp": 500, "en": 10}, "WinBattle": {"xp": 1500, "en": 25, "spass": 20},
            "Line2nd": {"xp": 350, "en": 10, "spass": 10}}}}})");
    // `open` needs the gift from the state tree, and the update is merged only in the next frame,
    // so the lookup happens after two frames. The function pointer is captured by value because
    // `ShowReport` has returned by then.
    GameServices::CoroutineRunner()->ScheduleWithFrames(
        2, [open] { open(*GameServices::Data(&Root::gifts)->Get(REPORT)); });
}

// The table exists for the whole run of the program, so the span stays valid.
std::span<const PanelPicture> BattlePictures() {
    return PICTURES;
}

}  // namespace client
