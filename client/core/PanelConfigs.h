#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/core/HeldValues.h"
#include "engine/core/Node.h"
#include "framework/databinding/Bridge.h"
#include "game/model/ItemConfigs.h"

namespace game::model {
class LevelUpRewards;
}

/// What those panels are opened with that the game opens by itself. Others' stand beside their panels.
namespace client {

/// A question that is answered with yes or no.
struct ConfirmPanelConfig {
    std::string translationTag;
    std::vector<std::string> parameters;
    std::function<void(bool)> onConfirm;
    /// Whether yes means to leave, which the answers then say and don't recommend.
    bool isGoodbye = false;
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

/// Places among the guild's members, from 1 on; 0 for none.
struct GuildRankingPositionChangedPanelConfig {
    std::int32_t oldPosition = 0;
    std::int32_t newPosition = 0;
};

/// A tour over what lies below it.
struct GuildMasterTipsConfig {
    /// What it points at, by the step's number; the first one isn't used.
    std::vector<engine::Ref<engine::Node>> cutoutPositions;
    std::function<void()> onFinished;
};

struct LevelUpPanelConfig {
    std::shared_ptr<const game::model::LevelUpRewards> rewards;
    std::function<void()> onClose;
    /// Where another screen has held them back already.
    HeldValues held;
};

/// Closing the panel without confirming calls nothing.
struct UseAttackPointsPanelConfig {
    std::function<void()> useGiftAction;
};

struct RewardsPopupConfig {
    game::model::ItemConfigs rewards;
    std::string label;
    std::function<void()> onClose;
    /// Where nothing is held back yet, it is what the latest update has brought.
    HeldValues held;
};

}  // namespace client
