#pragma once

#include "client/core/GamePanel.h"
#include "client/guild/DrovikRanking.h"
#include "client/home/HomeFighters.h"
#include "client/season/NewSeasonBanner.h"
#include "engine/core/Routine.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"

namespace game::model {
class BattleLog;
class Gifts;
class Guilds;
class Player;
class Season;
struct RefreshDataEventData;
struct TutorialStoppedEventData;
}  // namespace game::model

namespace client {

/// The home screen: the guild's battle with the button to enter it, and everything that is running, coming up
/// or ready to collect. Updates itself when the data changes and when something begins or ends.
class MainPanel final : public GamePanel,
                        public framework::Listens<game::model::BattleLog, game::model::Gifts,
                                                  game::model::Guilds, game::model::Player,
                                                  game::model::Season, game::model::TutorialStoppedEventData>,
                        public framework::IEventListener<game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<MainPanel>& d);

    PanelType Type() const override { return PanelType::Main; }
    void RequestRefreshedData() override;
    /// Requests the battles of the player's guild, except for those that are over.
    static void GetCurrentBattles();

    void Refresh();
    /// Opens the current line of the running battle, or the overview of the next battle's lines.
    void EnterBattle();

    void OnEvent(const game::model::BattleLog&) override { RefreshSoon(); }
    void OnEvent(const game::model::Gifts&) override { RefreshSoon(); }
    void OnEvent(const game::model::Guilds&) override { RefreshSoon(); }
    void OnEvent(const game::model::Player&) override { RefreshSoon(); }
    void OnEvent(const game::model::Season& season) override;
    void OnEvent(const game::model::TutorialStoppedEventData&) override { RefreshSoon(); }
    /// Called even while another screen covers this one.
    void OnEvent(const game::model::RefreshDataEventData&) override;

private:
    using Battles = std::vector<std::shared_ptr<game::model::Battle>>;
    struct GuildBattles {
        Battles current;
        /// The latest battle that is over, unless its reward is listed instead.
        Battles finished;
    };

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

    /// Refreshes the screen in the next `Update`, once for any number of changes. If the battles haven't
    /// arrived yet, waits for them.
    void RefreshSoon() { _isOutdated = true; }
    /// Requests the list of battles if it's missing, as the request at login may have been refused.
    void RequestMissingBattles();
    static GuildBattles FindGuildBattles();
    void ShowBattles(const GuildBattles& battles);
    void ShowBossEvents();
    void ShowRewards();
    /// Requests the list of battles if the current battle has ended since the last refresh.
    void RequestNextBattle(const Battles& current);
    /// Schedules a refresh for the next time that a battle or a line begins or ends, even if another screen
    /// is open then.
    void ScheduleNextRefresh(const Battles& current);

    engine::Ref<framework::Slots> _slots;
    engine::Ref<framework::Slots> _finishedBattles;
    engine::Ref<framework::Slots> _events;
    engine::Ref<framework::Slots> _futureEvents;
    engine::Ref<framework::Slots> _finishedEvents;
    engine::Ref<framework::Slots> _battleRewards;
    engine::Ref<NewSeasonBanner> _newSeasonBanner;
    engine::Ref<framework::MultiSwitch> _hasBattle;
    engine::Ref<HomeFighters> _fighters;
    /// 1 if the player can fight, 2 until the battles have loaded. Before the next battle it's also 1, unless
    /// that battle is known to have no lines.
    engine::Ref<framework::MultiSwitch> _canFight;
    engine::Ref<framework::MultiSwitch> _isFightOn;
    /// Shown only in the game's second variant.
    engine::Ref<DrovikRanking> _drovikRanking;

    bool _isOutdated = false;
    /// Whether the game was reloaded while the battle screen was open. The battles are then requested when
    /// the player returns to this screen.
    bool _areBattlesOutdated = false;
    /// The first of the current battles at the last refresh; 0 if there was none.
    std::int64_t _battleId = 0;
    std::int64_t _nextRefresh = 0;
    engine::RoutineHandle _nextRefreshRoutine;
    engine::RoutineHandle _requestRoutine;
};

}  // namespace client
