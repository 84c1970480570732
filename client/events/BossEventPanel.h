#pragma once

#include "client/battle/BossEventPlayButton.h"
#include "client/battle/line/AttackPointsTooltip.h"
#include "client/battle/line/BattleBasePanel.h"
#include "client/battle/scene/BossEventLocation.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/UpdateEvents.h"
#include "client/events/BossEventRankingPreview.h"
#include "client/events/BossEventStreakBehaviour.h"
#include "game/model/Events.h"

namespace game::model {
class BattleLog;
}

namespace client {

/// Where the player fights a boss, together with everybody else.
class BossEventPanel final : public BattleBasePanel,
                             public framework::Listens<ScoreUpdateExecute, game::model::BattleActionEventData,
                                                       game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<BossEventPanel>& d);

    PanelType Type() const override { return PanelType::BossEvent; }
    void RequestRefreshedData() override;

    void OpenRanking();

    void OnEvent(const ScoreUpdateExecute& event) override;
    void OnEvent(const game::model::BattleActionEventData& event) override;
    void OnEvent(const game::model::BattleLog& battles) override;

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override;
    void OnDisable() override;

    void StartFollowing();
    void FetchBattle();
    void InitialSetup();
    void ShowFighters();

    void UpdateBattleState();
    void UpdateAttackMultiplier();
    void UpdateRanking(bool initialSetup);
    void UpdateBattleData(const game::model::BattleData& data, bool updateHeroes);

    /// 0 while the event is on. The scores may be those of one update.
    std::int32_t TeamWon(std::int64_t score1, std::int64_t score2) const;

    engine::Ref<BossEventPlayButton> _playButton;
    engine::Ref<BossEventStreakBehaviour> _streak;
    engine::Ref<framework::MultiSwitch> _playButtonSwitch;
    engine::Ref<framework::MultiSwitch> _dicesSwitch;
    engine::Ref<AttackPointsTooltip> _attackPoints;
    engine::Ref<BossEventLocation> _location;
    engine::Ref<framework::TextSetter> _rankingText;
    engine::Ref<BossEventRankingPreview> _rankingPreview;
};

}  // namespace client
