#pragma once

#include "client/core/PanelType.h"

namespace client {

/// Whether something lies above the panel, such as the celebration of a new level, or is about to: closing
/// the panel would take that along.
bool IsCovered(PanelType panel);

}  // namespace client
