#pragma once

#include "framework/databinding/Primitive.h"

namespace game::model {

/// How a stored name is shown. Players without a name of their own are all called "Dummy" by the server and
/// get a translated one, which is missing while there are no translations.
framework::Text GetShownName(const framework::Leaf<framework::Text>& name);

}  // namespace game::model
