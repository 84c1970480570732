#include "client/battle/BattleRegistration.h"

#include "client/battle/BossEventPlayButton.h"
#include "client/battle/RewardsPresenter.h"
#include "client/battle/TrainingDicesController.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterBattle(engine::TypeRegistry& types) {
    types.Add<Dice, DicesController, TrainingDicesController, ShowRollResultRequirements, RewardsPresenter,
              RollMultiplier, BattlePlayButton, BossEventPlayButton>();
}

}  // namespace client
