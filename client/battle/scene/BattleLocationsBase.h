#pragma once

#include "client/battle/scene/BattleHero.h"
#include "client/core/BattleSceneEvents.h"
#include "client/core/RollResultEventData.h"
#include "framework/core/Listens.h"

namespace client {

/// Base of the scenes for battle lines and boss events. Decides whose attacks are shown, and which figure
/// shows which fighter.
class BattleLocationsBase : public engine::Component,
                            public IBattleHeroesProvider,
                            public framework::Listens<ScheduleHeroAttackEventData, SkipHeroAttackEventData,
                                                      RollResultEventData, BattleHeroesEventData> {
public:
    void OnEvent(const ScheduleHeroAttackEventData& attack) override;
    void OnEvent(const SkipHeroAttackEventData& attack) override;
    void OnEvent(const RollResultEventData& roll) override;
    using framework::IEventListener<BattleHeroesEventData>::OnEvent;

protected:
    using Fighter = BattleHero::Fighter;
    using Fighters = std::vector<Fighter>;
    using Figures = std::vector<engine::Ref<BattleHero>>;

    void OnEnable() override;
    void OnDisable() override;

    /// Returns null if none of the figures shows this fighter.
    static BattleHero* FindFigure(const Figures& figures, std::int64_t fighterId);
    /// Finds the player among the fighters from index `firstLeft` on, who haven't got a place yet. Returns
    /// null if the player isn't there.
    static const Fighter* FindMe(const Fighters& fighters, std::size_t firstLeft);
    /// The figures of one side, one for each place, and a figure in reserve. The reserve can show one fighter
    /// who has lost their place until the successor has appeared.
    struct Side {
        Figures& figures;
        engine::Ref<BattleHero>& reserve;
    };
    /// Shows one fighter, or nobody for null, at each place. Fighters keep their figures when they change
    /// places.
    static void SetUp(const Side& side, const std::vector<const Fighter*>& fighters, bool initialSetup,
                      const std::function<AvatarEmotion(const Fighter*)>& emotion);
    static void Empty(const Side& side);

    /// Returns whether the figure's fighter has just scored and should attack. An attack in `_skippedAttacks`
    /// is skipped only once.
    bool IsAttacking(const BattleHero& figure, const Fighters& fighters, bool initialSetup);
    void ForgetAttacks();

    std::vector<ScheduleHeroAttackEventData> _scheduledAttacks;

private:
    static void Arrange(const Side& side, const std::vector<const Fighter*>& fighters);

    /// Fighters who don't attack at the next `BattleHeroesEventData`, because another panel presents their
    /// attack.
    std::vector<std::int64_t> _skippedAttacks;
};

}  // namespace client
