#include "client/training/TrainingRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterTraining(engine::TypeRegistry&) {}

}  // namespace client
