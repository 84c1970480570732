#include "client/core/PanelPicture.h"
#include "client/season/pass/SeasonPassRegistration.h"

namespace client {

std::span<const PanelPicture> SeasonPassPictures() {
    return {};
}

}  // namespace client
