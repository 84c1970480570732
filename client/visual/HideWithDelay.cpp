/*
 * Hides the owner directly, or through the service for delayed calls if there is a delay.
 */
#include "client/visual/HideWithDelay.h"

#include "engine/core/Node.h"
#include "framework/core/Bind.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {

void HideWithDelay::Describe(engine::Descriptor<HideWithDelay>& d) {
    d.Fields<&HideWithDelay::_delayMilliseconds>();
}

void HideWithDelay::OnEnable() {
    // A negative delay counts as 0.
    if (_delayMilliseconds < 1) return HideOwner();
    // `Core()` is dereferenced below, so this has to come first. Without services the node stays
    // active.
    if (!framework::Services::Initialized()) return;
    framework::Services::Core()->CallDelayer().TryToDelayCall(
        _delayMilliseconds, framework::Bind<&HideWithDelay::HideOwner>(this));
}

void HideWithDelay::HideOwner() {
    Owner().SetActive(false);
}

}  // namespace client
