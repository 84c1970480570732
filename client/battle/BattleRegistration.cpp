/*
 * Adds the battle's types to the registry that the caller passes in. The calls group them by area:
 * dice and play buttons, gifts, critical attack panels, the battle panel, and the attack points
 * with the players.
 */
#include "client/core/Registration.h"

#include "client/battle/BossEventCritAttackPanel.h"
#include "client/battle/BossEventPlayButton.h"
#include "client/battle/CritAttackPanel.h"
#include "client/battle/DicesFollower.h"
#include "client/battle/DicesLightBehaviour.h"
#include "client/battle/GiftSendPanel.h"
#include "client/battle/RewardsPresenter.h"
#include "client/battle/TrainingDicesController.h"
#include "client/battle/TrainingPlayButton.h"
#include "client/battle/line/BattlePanel.h"
#include "client/battle/line/BattlePlayers.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterBattle(engine::TypeRegistry& types) {
    types.Add<Dice, DicesController, TrainingDicesController, ShowRollResultRequirements, RewardsPresenter,
              RollMultiplier, BattlePlayButton, BossEventPlayButton, TrainingPlayButton, DicesFollower,
              DicesLightBehaviour>();
    types.Add<GiftSendPanel, GiftSelectSetter, GiftPresenter, PlayerToHelp>();
    // `CritAttackPanelBase` is not listed, because its pure virtual `Attack` makes it abstract.
    // Each of these panels names it as its base in `Describe` instead.
    types.Add<CritAttackPanel, BossEventCritAttackPanel>();
    types.Add<BattlePanel, BattlePanelIsFullScreenCondition, BattlePanelShowBottomMenuCondition>();
    types.Add<AttackPointsSlot, AttackPointsTooltip, BattlePlayers, BattlePlayerVisualization, ScoringUser,
              ScoringUsers>();
}

}  // namespace client
