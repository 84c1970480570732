#pragma once

/// The energy that each fighter gets once for a battle.
namespace client::SkirmishEnergy {

/// Not known means that there may be some.
bool IsClaimed();

}  // namespace client::SkirmishEnergy
