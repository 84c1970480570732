/*
 * Adds the listed core types to the given registry; they are template arguments of the calls,
 * which is why their headers are included here.
 */
#include "client/core/Registration.h"

#include "client/core/DeveloperTools.h"
#include "client/core/GameVariantSwitch.h"
#include "client/core/LinkOpener.h"
#include "client/core/PanelOpenedListener.h"
#include "client/core/PanelsManager.h"
#include "client/core/PopupOpenerManager.h"
#include "client/core/SwitchToPanel.h"
#include "client/core/TabSwitchNotifier.h"
#include "client/core/VorlithInitialization.h"
#include "client/core/WaitingSign.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterCore(engine::TypeRegistry& types) {
    types.Add<DeveloperTools, GameVariantSwitch, LinkOpener, PanelOpenedListener, PanelsManager,
              PopupOpenerManager, SwitchToPanel, VorlithInitialization, WaitingSign>();
    // Has a call of its own because it is added with an explicit name.
    types.Add<TabSwitchNotifier>("TabSwitchNotifier");
}

}  // namespace client
