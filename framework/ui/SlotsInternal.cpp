/*
 * Holds the parts of slot handling that need the slot's type only for log messages. A copy without
 * the wanted component is destroyed and never enters the list. Surplus slots leave from the back,
 * so the others keep their indices.
 */
#include "framework/ui/SlotsInternal.h"

#include <algorithm>

#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"
#include "framework/ui/ResourceManager.h"

namespace framework {
namespace {

void DestroySlot(const engine::Ref<engine::Component>& slot) {
    if (slot) ResourceManager::Destroy(slot->Owner());
}

}  // namespace

engine::Node* SlotsInternal::CreateCopy(const engine::Node* slotTemplate, engine::Node* parent,
                                        const std::type_info& type) {
    if (slotTemplate) return &ResourceManager::Instantiate(*slotTemplate, parent);
    if (Logger* const log = Services::Log())
        log->Error(SafeFormat("cannot instantiate slot of type {0}", engine::TypeName(type)), parent);
    return nullptr;
}

void SlotsInternal::Reject(engine::Node& copy, const engine::Node* parent, const std::type_info& type) {
    if (Logger* const log = Services::Log())
        log->Warning(SafeFormat("created slot is not of type {0}, it's: {1}", engine::TypeName(type),
                                engine::TypeName(typeid(copy))),
                     parent);
    ResourceManager::Destroy(copy);
}

void SlotsInternal::Clear() {
    // The list is emptied first, so code that runs during the destruction finds no slots in it.
    const std::vector<engine::Ref<engine::Component>> slots = std::exchange(_slots, {});
    std::ranges::for_each(slots, DestroySlot);
}

void SlotsInternal::Shrink(int count) {
    // A negative count is treated as 0, as otherwise the loop would go on and call back() on an
    // empty list.
    while (static_cast<int>(_slots.size()) > std::max(0, count)) {
        DestroySlot(_slots.back());
        _slots.pop_back();
    }
}

}  // namespace framework
