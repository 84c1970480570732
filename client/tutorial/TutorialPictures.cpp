/*
 * Returns an empty span, so this folder contributes no panel pictures.
 */
#include "client/core/PanelPicture.h"

namespace client {

std::span<const PanelPicture> TutorialPictures() {
    return {};
}

}  // namespace client
