/*
 * Adds the HUD's component types to the registry, and the currency settings as an asset type.
 */
#include "client/core/Registration.h"

#include "client/hud/AnimatorEventHelpers.h"
#include "client/hud/EnergyTimer.h"
#include "client/hud/ItemAnimator.h"
#include "client/hud/MultiSwitchNumber.h"
#include "client/hud/PlayerStatsBehaviour.h"
#include "client/hud/StatsAnimator.h"
#include "client/hud/TimerWithThresholdsBehaviour.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHud(engine::TypeRegistry& types) {
    // `ItemAnimator` itself isn't in the list, only the two final classes derived from it, each of
    // which registers as its own service.
    types.Add<AnimatorEventHelper, AnimatorMultiEventsHelper, CurrencyAnimator, EnergyTimer, HeroItemAnimator,
              MultiSwitchNumber, PlayerStatsBehaviour, PositionAnimationHelper, ShopItemAnimator,
              StatsAnimator, TimerWithThresholdsBehaviour>();
    types.AddAssets<CurrencyAnimationSettings>();
}

}  // namespace client
