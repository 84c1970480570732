#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Marks what shows a chest from outside.
class Chest : public engine::Component {
public:
    static void Describe(engine::Descriptor<Chest>&) {}
};

}  // namespace client
