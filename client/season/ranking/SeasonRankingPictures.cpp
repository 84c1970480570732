#include "client/core/PanelPicture.h"
#include "client/season/ranking/SeasonRankingRegistration.h"

namespace client {

std::span<const PanelPicture> SeasonRankingPictures() {
    return {};
}

}  // namespace client
