#pragma once

#include "client/core/PanelType.h"

namespace client {

/// Whether something lies above the popup, such as the celebration of a new level, or is about to: closing
/// the popup would take that along.
bool IsCovered(PanelType popup);

}  // namespace client
