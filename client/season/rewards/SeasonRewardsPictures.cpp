#include "client/core/PanelPicture.h"
#include "client/season/rewards/SeasonRewardsRegistration.h"

namespace client {

std::span<const PanelPicture> SeasonRewardsPictures() {
    return {};
}

}  // namespace client
