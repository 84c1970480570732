#pragma once

#include <vector>

#include "client/core/PanelType.h"
#include "engine/core/Math.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

/// A tour that a guild master takes once. The places are what it points to, step by step.
void OfferTips(PanelType tour, const std::vector<engine::Vec3>& places,
               game::LocalDataManager::Setting<bool>& wasSeen);

}  // namespace client
