/*
 * Hands out copies of one template and takes them back for reuse. The bookkeeping of free and
 * dispatched copies is left to an ObjectsPool, which calls back into this class to create, destroy
 * and park them. Without a template that inner pool is never built, so the methods that use it
 * check for it first.
 */
#include "framework/ui/PrefabPool.h"

#include "framework/ui/ResourceManager.h"

namespace framework {

PrefabPool::PrefabPool(const engine::Node* prefab, engine::Node* poolParent, ILogger* logger,
                       IPrefabPoolDestroyer* destroyer, std::string name)
    : _id(GenerateID(prefab)),
      _name(std::move(name)),
      _template(prefab),
      _poolParent(poolParent),
      _logger(logger),
      _destroyer(destroyer) {
    if (!IsValid()) {
        Info("not initialized pool", poolParent);
        return;
    }
    Info(SafeFormat("initializing prefab pool, id {0}", _id));
    // The callbacks capture `this`, so the object must stay at the same address for as long as the
    // inner pool exists.
    _pool.emplace(
        _logger, [this] { return Create(); }, [](const Item& item) { ResourceManager::Destroy(*item); },
        nullptr, [this](const Item& item) { Park(item); });
}

engine::Node* PrefabPool::GetOrCreate(engine::Node* parent) {
    if (!_pool) {
        Warn(SafeFormat("Can't get or create instance from pool id: {0} because {1} is null", _id, "_pool"));
        return nullptr;
    }
    const Item item = _pool->GetOrCreate();
    if (!item) {
        Warn(SafeFormat("Can't get or create instance from pool id: {0} because returned instance is null",
                        _id));
        return nullptr;
    }
    // With a null parent the copy stays where it is. Park deactivates copies and nothing in this
    // class activates them again, so that is left to the caller.
    if (parent && parent != item->Parent()) item->SetParent(parent);
    return item.Get();
}

void PrefabPool::Return(engine::Node* gameObject) {
    if (gameObject && _pool) _pool->Return(gameObject);
}

void PrefabPool::ReturnAll() {
    if (_pool) _pool->ReturnAll();
}

// The action runs after the copies are cleared but while this pool is still registered with its
// destroyer.
void PrefabPool::DestroyPool() {
    if (_pool) _pool->ClearAll();
    if (_onDestroyAction) _onDestroyAction();
    Info(SafeFormat("destroying pool id: {0}", _id));
    // This must be last, because it may delete this object.
    if (_destroyer) _destroyer->DestroyPool(_id);
}

void PrefabPool::WarmUp(unsigned amount) {
    if (amount == 0) return;
    if (!_pool) return Warn("cannot warmup pool, ObjectPool is null");
    const std::size_t free = _pool->FreeItemsCount();
    const std::size_t dispatched = _pool->DispatchedItemsCount();
    const std::size_t existing = free + dispatched;
    // `amount` is the total wanted, not the number to add: with 3 free and 2 dispatched, an amount
    // of 10 adds 5. Returning here also keeps the unsigned subtraction below from wrapping around.
    if (amount <= existing)
        return Info(
            SafeFormat("skipping warm up amount {0}, objects already created, free={1} dispatched={2}",
                       amount, free, dispatched),
            _template.Get());

    // Restores the flag in its destructor, so that it is reset even if the warm up throws.
    struct Deactivating {
        explicit Deactivating(bool& f) : flag(f), former(std::exchange(f, true)) {}
        ~Deactivating() { flag = former; }
        bool& flag;
        const bool former;
    };
    // Create reads this flag. Copies made during the warm up start inactive, while those made on
    // demand keep the state they were instantiated with.
    const Deactivating deactivating(_deactivateOnInstantiate);
    const std::size_t added = _pool->WarmUp(amount - existing);
    Info(SafeFormat("warm up pool, amount: {0} (current:{1})", added, existing), _template.Get());
}

std::vector<engine::Ref<engine::Node>> PrefabPool::GetDispatchedObjects() const {
    return _pool ? _pool->GetDispatchedObjects() : std::vector<Item>();
}

void PrefabPool::DestroyFreeInstancesToValue(unsigned value) {
    if (!_pool) return Warn("cannot destroy free instances to value, because ObjectPool is null");
    _pool->TrimFreeInstancesToValue(value);
}

// Returns null if the template reference is empty; GetOrCreate checks its item for that.
PrefabPool::Item PrefabPool::Create() const {
    if (!_template) return nullptr;
    engine::Node& copy = ResourceManager::Instantiate(*_template, _poolParent.Get());
    if (_deactivateOnInstantiate) copy.SetActive(false);
    return &copy;
}

// Deactivates the copy before moving it, so it isn't active when it arrives below the pool's
// parent. Without such a parent it stays inactive where it was.
void PrefabPool::Park(const Item& item) const {
    item->SetActive(false);
    if (_poolParent && _poolParent != item->Parent()) item->SetParent(_poolParent.Get());
}

void PrefabPool::Info(const std::string& text, const engine::Object* context) const {
    if (_logger) _logger->Info(text, context);
}

void PrefabPool::Warn(const std::string& text) const {
    if (_logger) _logger->Warning(text);
}

}  // namespace framework
