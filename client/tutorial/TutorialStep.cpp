/*
 * Picks one of the step's two flags by the marker's runtime type: the hand, or anything else.
 */
#include "client/tutorial/TutorialStep.h"

#include "client/tutorial/TutorialMarker.h"

namespace client {

bool TutorialStep::ShouldActivateMarker(const framework::TutorialMarker& marker) const {
    return dynamic_cast<const TutorialHand*>(&marker) ? showHand : showMarker;
}

}  // namespace client
