#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game::model {
class Gift;
}

/// Configurations of the panels about the season pass. Two panels need none: `PanelType::SeasonPassPanel`,
/// and `SeasonPassBuyPanel`, which sells the premium pass.
namespace client {

/// For `PanelType::SeasonRewardsPopup`, which gives the player rewards that they earned but didn't claim in
/// time.
struct SeasonPassRewardsPopupConfig {
    /// The popup collects all of them together.
    std::vector<std::shared_ptr<const game::model::Gift>> gifts;
    std::string labelTag;
    std::string descriptionTag;
    std::function<void()> onClose;
};

}  // namespace client
