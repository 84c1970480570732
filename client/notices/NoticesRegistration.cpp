/*
 * Adds the components for notices to the engine's type registry in a single call, so a new
 * component of this folder belongs in the list as well.
 */
#include "client/core/Registration.h"

#include "client/notices/ConfirmPanel.h"
#include "client/notices/ErrorNotifier.h"
#include "client/notices/MessageBlocker.h"
#include "client/notices/NetworkNotifier.h"
#include "client/notices/Qmark.h"
#include "client/notices/QmarkPanel.h"
#include "client/notices/TutorialEnabledSwitch.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterNotices(engine::TypeRegistry& types) {
    types.Add<ConfirmPanel, ErrorNotifier, MessageBlocker, NetworkNotifier, Qmark, QmarkPanel,
              TutorialEnabledSwitch>();
}

}  // namespace client
