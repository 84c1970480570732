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

/// The first screen: the guild's battle with the way into it, and all that is on, ahead or waits for the
/// player. It follows the state tree and the clock by itself.
class MainPanel final : public GamePanel,
                        public framework::Listens<game::model::BattleLog, game::model::Gifts,
                                                  game::model::Guilds, game::model::Player,
                                                  game::model::Season, game::model::TutorialStoppedEventData>,
                        public framework::IEventListener<game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<MainPanel>& d);

    PanelType Type() const override { return PanelType::Main; }
    void RequestRefreshedData() override;
    /// Asks for the battles of the player's guild.
    static void GetCurrentBattles();

    void Refresh();
    /// To the line that is open, or to all those of the next battle.
    void EnterBattle();

    void OnEvent(const game::model::BattleLog&) override { RefreshSoon(); }
    void OnEvent(const game::model::Gifts&) override { RefreshSoon(); }
    void OnEvent(const game::model::Guilds&) override { RefreshSoon(); }
    void OnEvent(const game::model::Player&) override { RefreshSoon(); }
    void OnEvent(const game::model::Season& season) override;
    void OnEvent(const game::model::TutorialStoppedEventData&) override { RefreshSoon(); }
    /// Also while another screen covers this one.
    void OnEvent(const game::model::RefreshDataEventData&) override;

private:
    using Battles = std::vector<std::shared_ptr<game::model::Battle>>;
    struct GuildBattles {
        Battles current;
        /// Without those that are listed by their reward.
        Battles finished;
    };

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

    /// Once in this frame, however much has changed.
    void RefreshSoon() { _isOutdated = true; }
    /// If they aren't told: the login's question for them may have been refused.
    void AskForBattles();
    static GuildBattles FindGuildBattles();
    void ShowBattles(const GuildBattles& battles);
    void ShowBossEvents();
    void ShowRewards();
    /// What comes next, once the battle is over that was on at the last look.
    void AskAfterBattle(const Battles& current);
    /// When a battle or a line begins or ends, wherever the player is then.
    void ScheduleNextLook(const Battles& current);

    engine::Ref<framework::Slots> _slots;
    engine::Ref<framework::Slots> _finishedBattles;
    engine::Ref<framework::Slots> _events;
    engine::Ref<framework::Slots> _futureEvents;
    engine::Ref<framework::Slots> _finishedEvents;
    engine::Ref<framework::Slots> _battleRewards;
    engine::Ref<NewSeasonBanner> _newSeasonBanner;
    engine::Ref<framework::MultiSwitch> _hasBattle;
    engine::Ref<HomeFighters> _fighters;
    /// 1 while there is a line to fight on, 2 until it is known whether there is any.
    engine::Ref<framework::MultiSwitch> _canFight;
    engine::Ref<framework::MultiSwitch> _isFightOn;
    /// Shown in the game's second variant.
    engine::Ref<DrovikRanking> _drovikRanking;

    bool _isOutdated = false;
    /// Since a reload in battle.
    bool _areBattlesOutdated = false;
    /// The first of the current battles at the last look; 0 without one.
    std::int64_t _battleId = 0;
    std::int64_t _nextLook = 0;
    engine::RoutineHandle _nextLookRoutine;
    engine::RoutineHandle _questions;
};

}  // namespace client
