/*
 * Passes the tutorial's component types to the given registry in one call: the manager, the tags
 * and what points at them, and the parts that cover the screen, catch taps or show messages.
 */
#include "client/core/Registration.h"

#include "client/tutorial/CoverEnabledBehaviour.h"
#include "client/tutorial/TutorialBlockInput.h"
#include "client/tutorial/TutorialGuildMasterMessage.h"
#include "client/tutorial/TutorialManager.h"
#include "client/tutorial/TutorialMarker.h"
#include "client/tutorial/TutorialTag.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterTutorial(engine::TypeRegistry& types) {
    types.Add<TutorialManager, TutorialTag, TutorialMarker, TutorialHand, TutorialBlockInput,
              CoverEnabledBehaviour, TutorialGuildMasterMessage>();
}

}  // namespace client
