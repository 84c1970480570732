#include "client/home/MainPanel.h"

#include <algorithm>
#include <utility>

#include "client/core/BattleLookup.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/home/BattleRewardSlot.h"
#include "client/home/BattleSlot.h"
#include "client/home/BossEventSlot.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleLog.h"
#include "game/model/BossEvents.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

namespace client {
namespace {

using game::model::Root;

constexpr float SECONDS_BETWEEN_REQUESTS = 30;

game::model::Gifts::List BattleGifts() {
    const auto* const gifts = GameServices::Data(&Root::gifts);
    return gifts ? gifts->GetBattleGifts() : game::model::Gifts::List();
}

bool HasGift(const game::model::Battle& battle, const game::model::Gifts::List& gifts, std::int64_t guild) {
    const std::int64_t guild1 = battle.Actions().GetGuild1(guild, true);
    const std::int64_t guild2 = battle.Actions().GetGuild2(guild, true);
    // Ignore the order of the guilds, as the player may have changed from one to the other since the battle.
    return std::ranges::any_of(gifts, [&](const auto& gift) {
        return gift && std::minmax(gift->guildId1, gift->guildId2) == std::minmax(guild1, guild2);
    });
}

/// Whether the player can roll now. This is possible even before the next battle begins, unless it's known to
/// have no lines.
bool CanFight(const GuildBattle& battle) {
    if (!battle || battle.IsOn()) return battle.IsOn();
    return !battle.battle->areLinesLoaded || battle.Rules().GetDetailedLinesCount() > 0;
}

/// Fills a list. If it's empty, hides it so that it takes up no space.
template <class TSlot, class TElements, class TSetup>
void ShowList(const engine::Ref<framework::Slots>& list, const TElements& elements, const TSetup& setup) {
    list->RebuildSlots<TSlot>(elements, setup);
    list->Owner().SetActive(!elements.empty());
}

/// Saves the season's number. In a new season, marks the ranking as unseen. Also removes the old ranking: if
/// the player looked at it now, the new one would count as seen.
void RememberSeason(const game::model::Season& season) {
    auto* const localData = GameServices::LocalData();
    if (!localData) return;
    const std::int32_t number = ValueOf(season.no);
    if (season.no && localData->savedSeasonNo.Get() == number) return;
    localData->savedSeasonNo.Set(number);
    localData->seenSeasonPlayerRankingRewards.Set(false);
    if (auto* const ranking = GameServices::Writable(&Root::playersSeasonRanking)) ranking->Clear();
}

}  // namespace

void MainPanel::Describe(engine::Descriptor<MainPanel>& d) {
    using Panel = MainPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_slots, &Panel::_battleRewards, &Panel::_newSeasonBanner, &Panel::_hasBattle,
                     &Panel::_fighters, &Panel::_canFight, &Panel::_isFightOn, &Panel::_finishedBattles,
                     &Panel::_events, &Panel::_futureEvents, &Panel::_finishedEvents,
                     &Panel::_drovikRanking>();
    d.Methods<&Panel::EnterBattle>();
}

void MainPanel::RequestRefreshedData() {
    GamePanel::RequestRefreshedData();
    auto* const game = GameServices::Gameplay();
    if (game && _drovikRanking->Owner().IsActive()) game->seasonActions.GetLeague();
}

void MainPanel::GetCurrentBattles() {
    const auto guild = FindGuild(MyGuildId());
    auto* const game = GameServices::Gameplay();
    if (!game || !guild || !guild->battleIds) return;
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    for (const std::int64_t id : guild->battleIds->Value()) {
        const auto battle = FindBattle(id);
        const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
        // Don't request battles that are over. Their results are in the list of battles, and the server may
        // have archived them.
        const bool isOver = rules && battle->liveTimestamp && IsOver(*rules, now);
        if (!isOver) game->battleActions.GetBattle(id, false);
    }
}

void MainPanel::EnterBattle() {
    const GuildBattle battle = GuildBattle::Find();
    if (battle.IsOn())
        PanelsManager::Show(PanelType::Battle,
                            BattlePanelConfig{.battleId = battle.battle->id, .line = battle.line});
    else if (battle)
        PanelsManager::Show(PanelType::BattlePreview,
                            BattlePreviewPanelConfig{.battleId = battle.battle->id});
}

void MainPanel::OnEvent(const game::model::Season& season) {
    RememberSeason(season);
}

void MainPanel::OnEvent(const game::model::RefreshDataEventData&) {
    // The battle screen requests its own battle. Requests are sent one at a time, so don't request the other
    // battles until the player returns to the home screen.
    _areBattlesOutdated = PanelsManager::GetShowedPanel<GamePanel>(PanelType::Battle) != nullptr;
    if (!_areBattlesOutdated) GetCurrentBattles();
}

void MainPanel::Awake() {
    GameServices::Subscribe<game::model::RefreshDataEventData>(this);
}

void MainPanel::OnEnable() {
    Listen(this);
    Refresh();
    RequestMissingBattles();
    if (std::exchange(_areBattlesOutdated, false)) GetCurrentBattles();
    if (auto* const runner = GameServices::CoroutineRunner())
        _requestRoutine = runner->Repeat(&Owner(), framework::Bind<&MainPanel::RequestMissingBattles>(this),
                                         SECONDS_BETWEEN_REQUESTS);
    if (const auto* const season = GameServices::Data(&Root::season)) RememberSeason(*season);
    // Players who have reached the home screen keep their account, so stop offering them to play as guests.
    auto* const localData = GameServices::LocalData();
    if (localData && localData->showPlayAsAGuestButton.Get()) localData->showPlayAsAGuestButton.Set(false);
}

void MainPanel::OnDisable() {
    StopListening(this);
    StopRoutine(_requestRoutine);
}

void MainPanel::Update() {
    // At login, wait for the battles, which arrive later than the player's data. If the player has just lost
    // their guild, `AreGuildBattlesLoaded` stays false, and the screen doesn't change any more.
    if (_isOutdated && AreGuildBattlesLoaded()) Refresh();
}

void MainPanel::Refresh() {
    _isOutdated = false;
    const GuildBattles battles = FindGuildBattles();
    RequestNextBattle(battles.current);
    ShowBattles(battles);
    ShowBossEvents();
    ShowRewards();
    _newSeasonBanner->Setup();
    _drovikRanking->Setup();
    ScheduleNextRefresh(battles.current);
}

void MainPanel::RequestMissingBattles() {
    auto* const game = GameServices::Gameplay();
    if (game && MyGuildId() != 0 && !AreGuildBattlesLoaded() && !game->battleActions.IsGettingBattlesList())
        game->battleActions.GetBattlesList();
}

MainPanel::GuildBattles MainPanel::FindGuildBattles() {
    const auto* const log = GameServices::Data(&Root::battleLog);
    if (!log) return {};
    const std::int64_t guild = MyGuildId();
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    GuildBattles battles;
    std::shared_ptr<game::model::Battle> last;
    for (const std::int64_t id : log->GetBattlesOrder(guild, now)) {
        const auto battle = log->GetBattle(id);
        if (!IsOver(*battle->GetActions<game::model::BattleActions>(), now))
            battles.current.push_back(battle);
        else if (!last)
            last = battle;
    }
    if (last && !HasGift(*last, BattleGifts(), guild)) battles.finished.push_back(last);
    return battles;
}

void MainPanel::ShowBattles(const GuildBattles& battles) {
    const auto setup = [](BattleSlot& slot, const auto& battle) { slot.Setup(battle); };
    ShowList<BattleSlot>(_slots, battles.current, setup);
    ShowList<BattleSlot>(_finishedBattles, battles.finished, setup);
    const GuildBattle battle = GuildBattle::Find();
    const auto* const game = GameServices::Gameplay();
    // After a battle, the list with the next one may still be loading.
    const bool isAsking = battles.current.empty() && game && game->battleActions.IsGettingBattlesList();
    const bool isKnown = AreGuildBattlesLoaded() && !isAsking;
    // Keep space for a battle until it's known whether there is one.
    _hasBattle->SetState(!battles.current.empty() || !isKnown);
    _fighters->Setup(battle);
    _canFight->SetState(isKnown ? CanFight(battle) : 2);
    _isFightOn->SetState(battle.IsOn());
}

void MainPanel::ShowBossEvents() {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto refresh = framework::Bind<&MainPanel::RefreshSoon>(this);
    const auto* const log = GameServices::Data(&Root::battleLog);
    ShowList<BossEventSlot>(_events, log ? log->GetActiveBossEvents(now) : Battles(),
                            [&](BossEventSlot& slot, const auto& event) {
                                // The event is still active at its end time. It's over one second later.
                                slot.Setup(event, event->Actions().GetEndTimestamp() + 1, refresh);
                            });
    const auto* const plans = GameServices::Data(&Root::bossEvents);
    using Plans = std::vector<std::shared_ptr<game::model::BossEvent>>;
    ShowList<BossEventSlot>(
        _futureEvents, plans ? plans->GetFutureEvents(now) : Plans(),
        [&](BossEventSlot& slot, const auto& plan) { slot.Setup(nullptr, plan->startTimestamp, refresh); });
    ShowList<BossEventSlot>(_finishedEvents, log ? log->GetFinishedBossEvents(now) : Battles(),
                            [&](BossEventSlot& slot, const auto& event) { slot.Setup(event, 0, refresh); });
}

void MainPanel::ShowRewards() {
    ShowList<BattleRewardSlot>(_battleRewards, BattleGifts(),
                               [](BattleRewardSlot& slot, const auto& gift) { slot.Setup(gift.get()); });
}

void MainPanel::RequestNextBattle(const Battles& current) {
    const std::int64_t id = current.empty() ? 0 : current.front()->id;
    const auto before = FindBattle(std::exchange(_battleId, id));
    auto* const game = GameServices::Gameplay();
    if (game && before && before->id != id &&
        IsOver(*before->GetActions<game::model::BattleActions>(), GameServices::GetCurrentTimestamp()))
        game->battleActions.GetBattlesList();
}

void MainPanel::ScheduleNextRefresh(const Battles& current) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    std::int64_t next = 0;
    const auto consider = [&](std::int64_t moment) {
        if (moment > now && (next == 0 || moment < next)) next = moment;
    };
    for (const auto& battle : current) {
        const auto& rules = *battle->GetActions<game::model::BattleActions>();
        consider(rules.GetStartTimestamp());
        consider(rules.GetEndTimestamp());
        const std::int32_t line = FindOpenLine(rules, now);
        if (line >= 0) consider(rules.GetLineTimestamps(line).end);
    }

    // Keep a call that is scheduled for the same time. Each new one waits a second before it checks the time,
    // so with frequent updates it would never run.
    if (std::exchange(_nextRefresh, next) == next) return;
    StopRoutine(_nextRefreshRoutine);
    if (next > 0)
        _nextRefreshRoutine = GameServices::CallAt(next, framework::Bind<&MainPanel::Refresh>(this));
}

}  // namespace client
