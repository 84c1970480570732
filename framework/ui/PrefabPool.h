#pragma once

#include <optional>

#include "framework/core/ObjectsPool.h"
#include "framework/ui/IPrefabPool.h"

namespace framework {

class PrefabPool final : public IPrefabPool {
public:
    /// Free copies are kept below `poolParent`. `logger` and `destroyer` may be null; otherwise they must
    /// outlive the pool.
    PrefabPool(const engine::Node* prefab, engine::Node* poolParent, ILogger* logger,
               IPrefabPoolDestroyer* destroyer, std::string name);

    static int GenerateID(const engine::Node* prefab) { return prefab ? prefab->InstanceId() : 0; }
    /// Pools of the same template are equal, and so are two null pointers.
    static bool Equals(const IPrefabPool* x, const IPrefabPool* y) {
        return x && y ? x->ID() == y->ID() : x == y;
    }
    static int GetHashCode(const IPrefabPool& pool) { return pool.ID(); }

    int ID() const override { return _id; }
    const std::string& Name() const override { return _name; }
    bool IsValid() const override { return _id != 0; }

    engine::Node* GetOrCreate(engine::Node* parent) override;
    void Return(engine::Node* gameObject) override;
    void ReturnAll() override;
    void DestroyPool() override;

    void WarmUp(unsigned amount) override;
    std::vector<engine::Ref<engine::Node>> GetDispatchedObjects() const override;
    void DestroyFreeInstancesToValue(unsigned value) override;
    void SetOnDestroyPoolAction(std::function<void()> action) override {
        _onDestroyAction = std::move(action);
    }

private:
    using Item = engine::Ref<engine::Node>;

    Item Create() const;
    void Park(const Item& item) const;
    void Info(const std::string& text, const engine::Object* context = nullptr) const;
    void Warn(const std::string& text) const;

    const int _id;
    const std::string _name;
    const engine::Ref<const engine::Node> _template;
    const engine::Ref<engine::Node> _poolParent;
    ILogger* const _logger;
    IPrefabPoolDestroyer* const _destroyer;
    /// Empty if there is no template.
    std::optional<ObjectsPool<Item>> _pool;
    bool _deactivateOnInstantiate = false;
    std::function<void()> _onDestroyAction;
};

}  // namespace framework
