#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/databinding/Bridge.h"
#include "framework/ui/PanelConfig.h"
#include "game/model/ItemConfigs.h"

namespace game::model {
class LevelUpRewards;
}

/// What panels that others open by name are opened with.
namespace client {

/// A question that is answered with yes or no.
struct ConfirmPanelConfig final : framework::PanelConfig {
    ConfirmPanelConfig(std::function<void(bool)> confirm, std::string tag,
                       std::vector<std::string> values = {})
        : translationTag(std::move(tag)), parameters(std::move(values)), onConfirm(std::move(confirm)) {}

    const std::string translationTag;
    const std::vector<std::string> parameters;
    const std::function<void(bool)> onConfirm;
};

struct GameUpdateRequiredPanelConfig final : framework::PanelConfig {
    explicit GameUpdateRequiredPanelConfig(framework::Text version) : minVersion(std::move(version)) {}

    const framework::Text minVersion;
};

/// Also for the panel in which players without a guild choose one.
struct GuildSearchPanelConfig final : framework::PanelConfig {
    GuildSearchPanelConfig(bool create, bool bottom, bool tap)
        : canCreateGuild(create), showBottom(bottom), tapToClose(tap) {}

    const bool canCreateGuild;
    const bool showBottom;
    const bool tapToClose;
};

struct LevelUpPanelConfig final : framework::PanelConfig {
    explicit LevelUpPanelConfig(std::shared_ptr<const game::model::LevelUpRewards> r,
                                std::function<void()> close = {})
        : rewards(std::move(r)), onClose(std::move(close)) {}

    const std::shared_ptr<const game::model::LevelUpRewards> rewards;
    const std::function<void()> onClose;
};

struct RewardsPopupConfig final : framework::PanelConfig {
    RewardsPopupConfig(game::model::ItemConfigs r, std::string l, std::function<void()> close = {})
        : rewards(std::move(r)), label(std::move(l)), onClose(std::move(close)) {}

    const game::model::ItemConfigs rewards;
    const std::string label;
    const std::function<void()> onClose;
};

}  // namespace client
