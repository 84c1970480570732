#pragma once

#include "client/battle/scene/BattleHero.h"
#include "client/core/BattleSceneEvents.h"
#include "client/core/RollResultEventData.h"
#include "framework/core/Listens.h"

namespace client {

/// What the scenes of battle lines and boss events have in common: who attacks whom, and which figure is
/// whose.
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

    /// Null when there is none.
    static BattleHero* FindFigure(const Figures& figures, std::int64_t fighterId);
    /// Among those for whom there was no place: the player always sees his own hero. Null when he isn't
    /// there.
    static const Fighter* FindMe(const Fighters& fighters, std::size_t firstLeft);
    /// A side's figures by their places, and one in reserve: whoever loses his place stays until another one
    /// has appeared there.
    struct Side {
        Figures& figures;
        engine::Ref<BattleHero>& reserve;
    };
    /// Fighters keep their figures when they change places. There is one or none for each place.
    static void SetUp(const Side& side, const std::vector<const Fighter*>& fighters, bool initialSetup,
                      const std::function<AvatarEmotion(const Fighter*)>& emotion);
    static void Empty(const Side& side);

    /// Whether the fighter has scored since the last time and may show it. Uses up the order to skip it.
    bool IsAttacking(const BattleHero& figure, const Fighters& fighters, bool initialSetup);
    void ForgetAttacks();

    std::vector<ScheduleHeroAttackEventData> _scheduledAttacks;

private:
    static void Arrange(const Side& side, const std::vector<const Fighter*>& fighters);

    /// Attackers whose next attack has been seen elsewhere.
    std::vector<std::int64_t> _skippedAttacks;
};

}  // namespace client
