/*
 * Sends the name that the player chose and closes the panel only on success, so that they can try
 * again after a failure.
 */
#include "client/account/ChangePlayerNamePanel.h"

#include "framework/core/Bind.h"

namespace client {

void ChangePlayerNamePanel::Describe(engine::Descriptor<ChangePlayerNamePanel>& d) {
    d.Base<NamePanel>();
    d.Methods<&ChangePlayerNamePanel::ChangeName>();
}

void ChangePlayerNamePanel::ChangeName() {
    const auto finish = [this](bool success) {
        if (success) ForceClose();
    };
    SendName(framework::Bind(this, finish));
}

}  // namespace client
