/*
 * Copies node trees in memory and, for the Instantiate functions, adds them to the current scene.
 * A copier builds the whole tree while noting each original with its copy, sorts those pairs by
 * address, and then copies the component fields, looking up references in the pairs. The finished
 * tree goes to Join, which hands it to its parent or to the scene and gives it the original's
 * world transform on request.
 */
#include "engine/data/Instantiate.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"

namespace engine {

namespace {

/// Copies a tree of nodes. It first creates all nodes and components, then copies the fields, so that
/// references can lead to any of the copies.
class TreeCopier final : public Copier {
public:
    explicit TreeCopier(const TypeRegistry& types) : _types(types) {}

    std::unique_ptr<Node> Copy(const Node& original) {
        std::unique_ptr<Node> copy = CopyShape(original);
        // Find does a binary search in these pairs, so the sort must come after the last pair is
        // added and before the first field is copied.
        std::ranges::sort(_objects, {}, &Pair::original);
        const WiredCalls::Silence silence;
        for (const Fields& fields : _fields)
            CopyFields(fields.copy, fields.original, fields.type->info, *this);
        return copy;
    }

    // Gives null for an object outside the tree, and for a component that CopyShape left out.
    Object* Find(const Object& original) const override {
        const auto pair = std::ranges::lower_bound(_objects, &original, {}, &Pair::original);
        return pair != _objects.end() && pair->original == &original ? pair->copy : nullptr;
    }

private:
    struct Pair {
        const Object* original;
        Object* copy;
    };
    struct Fields {
        const Component* original;
        Component* copy;
        const ComponentType* type;
    };

    std::unique_ptr<Node> CopyShape(const Node& original) {
        auto copy = std::make_unique<Node>(original.Name());
        _objects.push_back({&original, copy.get()});
        copy->CopyTransform(original);
        copy->SetActive(original.IsActiveSelf());
        for (const auto& component : original.Components()) CopyShape(*component, *copy);
        for (int i = 0; i < original.ChildCount(); ++i) copy->AddChild(CopyShape(original.Child(i)));
        return copy;
    }

    // A component of an unregistered type is logged and left out, while the rest of the tree is
    // still copied.
    void CopyShape(const Component& original, Node& owner) {
        const ComponentType* const type = _types.Of(original);
        if (!type)
            return log::Error(TypeName(typeid(original)) + " is not registered and can't be copied",
                              &original);
        Component& copy = owner.Add(type->create());
        copy.SetEnabled(original.IsEnabled());
        _objects.push_back({&original, &copy});
        _fields.push_back({&original, &copy, type});
    }

    const TypeRegistry& _types;
    std::vector<Pair> _objects;
    std::vector<Fields> _fields;
};

/// Adds a copy to the scene and puts it in its final position before it wakes.
Node& Join(std::unique_ptr<Node> copy, const Node& original, Node* parent, bool keepWorldTransform) {
    const bool isActive = copy->IsActiveSelf();
    if (keepWorldTransform) copy->SetActive(false);
    Node& joined =
        parent ? parent->AddChild(std::move(copy)) : Engine::Current().GetScene().Add(std::move(copy));
    if (!keepWorldTransform) return joined;
    // World values depend on the parent, so they are set after the copy has joined it.
    joined.SetWorldScale(original.WorldScale());
    joined.SetWorldRotation(original.WorldRotation());
    joined.SetWorldPosition(original.WorldPosition());
    joined.SetActive(isActive);
    return joined;
}

const TypeRegistry& Types() {
    return Engine::Current().Get<Resources>().Types();
}

}  // namespace

std::unique_ptr<Node> CopyNode(const Node& original, const TypeRegistry& types) {
    return TreeCopier(types).Copy(original);
}

Node& Instantiate(const Node& original, Node* parent, bool keepWorldTransform) {
    return Join(CopyNode(original, Types()), original, parent, keepWorldTransform);
}

Component& InstantiateOwner(const Component& original, Node* parent, bool keepWorldTransform) {
    TreeCopier copier(Types());
    std::unique_ptr<Node> copy = copier.Copy(original.Owner());
    Object* const component = copier.Find(original);
    // Checked before Join, so that a failure leaves the scene unchanged. The unique pointer then
    // destroys the copy.
    if (!component)
        throw std::logic_error(TypeName(typeid(original)) + " is not registered and can't be copied");
    // Moving the unique pointer doesn't move the nodes, so `component` keeps its address.
    Join(std::move(copy), original.Owner(), parent, keepWorldTransform);
    return static_cast<Component&>(*component);
}

}  // namespace engine
