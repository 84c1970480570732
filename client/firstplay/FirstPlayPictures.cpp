#include "client/core/PanelPicture.h"
#include "client/firstplay/FirstPlayRegistration.h"

namespace client {

std::span<const PanelPicture> FirstPlayPictures() {
    return {};
}

}  // namespace client
