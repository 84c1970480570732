#pragma once

#include <vector>

#include "client/core/PanelType.h"
#include "engine/core/Ref.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

/// A tour that a guild master takes once. The places are what it points to, step by step.
void OfferTips(PanelType tour, const std::vector<engine::Ref<engine::Node>>& places,
               game::LocalDataManager::Setting<bool>& wasSeen);

}  // namespace client
