#pragma once

#include <span>

namespace engine {
class TypeRegistry;
}

namespace client {

struct PanelPicture;

/// Makes the components of this folder known to data.
void RegisterTraining(engine::TypeRegistry& types);

/// This folder's panels, each in all states worth a look.
std::span<const PanelPicture> TrainingPictures();

}  // namespace client
