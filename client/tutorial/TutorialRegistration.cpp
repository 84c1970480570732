#include "client/tutorial/TutorialRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterTutorial(engine::TypeRegistry&) {}

}  // namespace client
