#include "framework/ui/Slots.h"

#include "engine/data/Descriptor.h"

namespace framework {

void Slots::Describe(engine::Descriptor<Slots>& d) {
    d.Field("_parent", &Slots::_parent).Required();
    d.Field("_slotTemplate", &Slots::_slotTemplate).Required();
}

}  // namespace framework
