#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Marks the root of a closed chest's scene object, so that `ChestLoader` can find it.
class Chest : public engine::Component {
public:
    static void Describe(engine::Descriptor<Chest>&) {}
};

}  // namespace client
