#pragma once

#include <utility>

#include "client/core/PanelConfigs.h"
#include "framework/core/IEventData.h"

namespace client {

/// The player has reached another level while the popup for a new level is open. The popup then includes this
/// level, too.
struct FurtherLevelEventData : framework::IEventData {
    explicit FurtherLevelEventData(LevelUpPanelConfig config) : level(std::move(config)) {}

    const LevelUpPanelConfig level;
};

}  // namespace client
