#include "client/core/PanelPicture.h"
#include "client/season/SeasonRegistration.h"

namespace client {

std::span<const PanelPicture> SeasonPictures() {
    return {};
}

}  // namespace client
