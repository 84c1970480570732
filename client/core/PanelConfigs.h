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

/// Configurations of various panels. Most panels about guilds, battles, the shop and other subjects have
/// theirs in other headers.
namespace client {

/// A yes-or-no question.
struct ConfirmPanelConfig {
    std::string translationTag;
    std::vector<std::string> parameters;
    std::function<void(bool)> onConfirm;
    /// Whether "yes" means to leave. The buttons then say so, and "yes" isn't the recommended answer.
    bool isGoodbye = false;
};

struct GameUpdateRequiredPanelConfig {
    framework::Text minVersion;
};

/// For the guild search, and for the panel in which players without a guild choose one.
struct GuildSearchPanelConfig {
    bool canCreateGuild = false;
    bool showBottom = false;
    bool tapToClose = false;
};

/// Positions in the ranking of the guild's members, counted from 1.
struct GuildRankingPositionChangedPanelConfig {
    std::int32_t oldPosition = 0;
    std::int32_t newPosition = 0;
};

/// A tour that explains parts of the panel behind it.
struct GuildMasterTipsConfig {
    /// The node that each step points at. Steps are counted from 1, so the first entry isn't used.
    std::vector<engine::Ref<engine::Node>> cutoutPositions;
    std::function<void()> onFinished;
};

struct LevelUpPanelConfig {
    std::shared_ptr<const game::model::LevelUpRewards> rewards;
    std::function<void()> onClose;
    /// Values that are already held back. If empty, the panel holds back the level's rewards itself.
    HeldValues held;
};

/// `useGiftAction` is called only if the player confirms.
struct UseAttackPointsPanelConfig {
    std::function<void()> useGiftAction;
};

struct RewardsPopupConfig {
    game::model::ItemConfigs rewards;
    std::string label;
    std::function<void()> onClose;
    /// Values that are already held back. If empty, the popup holds back the rewards in the latest update of
    /// the player's data.
    HeldValues held;
};

}  // namespace client
