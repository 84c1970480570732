/*
 * Adds the types of the battle scenes to the registry that the caller passes in: figures,
 * locations and map movement through Add, the animation settings through AddAssets, as they are an
 * asset.
 */
#include "client/core/Registration.h"

#include "client/battle/scene/BattleHeroFollower.h"
#include "client/battle/scene/BattleLocation.h"
#include "client/battle/scene/BossEventLocation.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterBattleScene(engine::TypeRegistry& types) {
    types.Add<BattleHero, BattleHeroAnimator, BattleBoss, BattleHeroFollower, BattlegroundNameSetter>();
    types.Add<BattleLocation, Location, BattleMapThreshold, BattleMoveBehaviour, BattleCamera>();
    types.Add<BossEventLocation, BossEventLocationBundle, BossEventLocationLoader>();
    types.AddAssets<BattleHeroAnimationSettings>();
}

}  // namespace client
