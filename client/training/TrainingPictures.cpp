#include "client/core/PanelPicture.h"
#include "client/training/TrainingRegistration.h"

namespace client {

std::span<const PanelPicture> TrainingPictures() {
    return {};
}

}  // namespace client
