#pragma once

#include <utility>

#include "client/core/PanelConfigs.h"
#include "framework/core/IEventData.h"

namespace client {

/// The player has risen again while the popup of a new level is open, which tells of this one too.
struct FurtherLevelEventData : framework::IEventData {
    explicit FurtherLevelEventData(LevelUpPanelConfig config) : level(std::move(config)) {}

    const LevelUpPanelConfig level;
};

}  // namespace client
