#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game::model {
class Gift;
}

/// What the panels around the season pass are opened with. Two need nothing: `PanelType::SeasonPassPanel`,
/// and `SeasonPassBuyPanel`, which sells the premium pass.
namespace client {

/// For `PanelType::SeasonRewardsPopup`: rewards that the server has claimed for the player.
struct SeasonPassRewardsPopupConfig {
    /// All are collected together.
    std::vector<std::shared_ptr<const game::model::Gift>> gifts;
    std::string labelTag;
    std::string descriptionTag;
    std::function<void()> onClose;
};

}  // namespace client
