#pragma once

#include "framework/databinding/Primitive.h"

namespace game::model {

/// Returns the name to show for a player. Bots that the server calls "Dummy" get a translated name, which is
/// missing if there is no `ILocalization` service.
framework::Text GetShownName(const framework::Leaf<framework::Text>& name);

}  // namespace game::model
