#include "client/core/PanelPicture.h"
#include "client/tutorial/TutorialRegistration.h"

namespace client {

std::span<const PanelPicture> TutorialPictures() {
    return {};
}

}  // namespace client
