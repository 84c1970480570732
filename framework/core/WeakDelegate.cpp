#include "framework/core/WeakDelegate.h"

namespace framework {

bool WeakDelegate::operator==(const WeakDelegate& other) const {
    if (_method != other._method || _owner.index() != other._owner.index()) return false;
    if (const auto* object = std::get_if<SceneObject>(&_owner))
        return object->IsSameAs(std::get<SceneObject>(other._owner));
    if (const auto* life = std::get_if<Life>(&_owner)) {
        const Life& otherLife = std::get<Life>(other._owner);
        return !life->owner_before(otherLife) && !otherLife.owner_before(*life);
    }
    return true;
}

bool WeakDelegate::TryCall(const void* arg) const {
    const std::shared_ptr<const void> holder = _holder.lock();
    if (!IsAlive() || (_isHeld && !holder)) return false;
    _call(_target, arg);
    return true;
}

}  // namespace framework
