#pragma once

#include "framework/databinding/Primitive.h"

namespace game::model {

/// Returns the name to show for a player. Bots that the server calls "Dummy" get a translated name, which is
/// missing while there are no translations.
framework::Text GetShownName(const framework::Leaf<framework::Text>& name);

}  // namespace game::model
