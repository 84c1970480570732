/*
 * Declares the parent and the template as required fields, and instantiates the field templates
 * that the header declares extern.
 */
#include "framework/ui/Slots.h"

#include "engine/data/Descriptor.h"

namespace framework {

void Slots::Describe(engine::Descriptor<Slots>& d) {
    d.RequiredFields<&Slots::_parent, &Slots::_slotTemplate>();
}

}  // namespace framework

template class engine::FieldOf<engine::Ref<framework::Slots>>;
template class engine::detail::MemberField<engine::Ref<framework::Slots>>;
