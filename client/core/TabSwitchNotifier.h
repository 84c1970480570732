#pragma once

#include "client/core/PanelType.h"
#include "framework/ui/TabSwitchNotifier.h"

namespace client {

using TabSwitchNotifier = framework::TabSwitchNotifier<PanelType>;

}  // namespace client
