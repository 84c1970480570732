/*
 * Provides an empty list, so there are no pictures for the first play.
 */
#include "client/core/PanelPicture.h"

namespace client {

std::span<const PanelPicture> FirstPlayPictures() {
    return {};
}

}  // namespace client
