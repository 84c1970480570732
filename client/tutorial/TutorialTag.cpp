/*
 * Puts a tagged element on the tutorial's tag layer, and marks its labels dirty on activation if
 * it has a canvas.
 */
#include "client/tutorial/TutorialTag.h"

#include "client/tutorial/TutorialLayers.h"
#include "engine/canvas/Label.h"

namespace client {

void TutorialTag::Describe(engine::Descriptor<TutorialTag>& d) {
    d.Base<framework::TutorialTag>();
    d.Fields<&TutorialTag::_handRect>();
}

TutorialTag::TutorialTag()
    : framework::TutorialTag({.overrideSorting = true, .sortingOrder = TutorialLayers::TAGS}, true) {}

void TutorialTag::Activate() {
    framework::TutorialTag::Activate();
    // Tested after the base call, so that a canvas created by that call counts.
    if (!CanvasCreated()) return;
    for (engine::Label* const label : Owner().GetAllInChildren<engine::Label>(true)) label->SetDirty();
}

}  // namespace client
