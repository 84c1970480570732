#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/databinding/Bridge.h"
#include "game/model/ItemConfigs.h"

namespace game::model {
class LevelUpRewards;
}

/// What those panels are opened with that the panels manager itself opens. Others' stand beside their panels.
namespace client {

/// A question that is answered with yes or no.
struct ConfirmPanelConfig {
    std::string translationTag;
    std::vector<std::string> parameters;
    std::function<void(bool)> onConfirm;
};

struct GameUpdateRequiredPanelConfig {
    framework::Text minVersion;
};

/// Also for the panel in which players without a guild choose one.
struct GuildSearchPanelConfig {
    bool canCreateGuild = false;
    bool showBottom = false;
    bool tapToClose = false;
};

struct LevelUpPanelConfig {
    std::shared_ptr<const game::model::LevelUpRewards> rewards;
    std::function<void()> onClose;
};

struct RewardsPopupConfig {
    game::model::ItemConfigs rewards;
    std::string label;
    std::function<void()> onClose;
};

}  // namespace client
