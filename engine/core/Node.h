#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/core/Transform.h"

namespace engine {

/// An object in the scene, with a name, a position, components and children. Later children are drawn in
/// front of earlier ones, unless a sorting order says otherwise.
///
/// A node outside a scene is inactive: it can be built and set up without any hook being called. Its
/// components wake once it is active in a scene.
class Node final : public Object, public Transform {
public:
    explicit Node(std::string name);
    ~Node() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    std::string Path() const override;

    /// The node's own switch, regardless of its parents.
    bool IsActiveSelf() const { return _isActiveSelf; }
    /// Whether the node is in a scene, and it and all its ancestors are switched on.
    bool IsActive() const { return _isActive; }
    /// Switches the node on or off. Awake, OnEnable and OnDisable of all components that this affects run
    /// before it returns.
    void SetActive(bool active);

    /// Null for the top nodes of a scene.
    Node* Parent() const;
    /// Moves the node below another parent, or to the top of the scene if `parent` is null. It keeps its
    /// position, rotation and scale in the scene or, without `keepWorldTransform`, its anchored position and
    /// its local rotation and scale. To add a tree that was built outside the scene, use `AddChild` or
    /// `Scene::Add` instead.
    void SetParent(Node* parent, bool keepWorldTransform = true);
    /// The topmost ancestor, or this node if it has no parent.
    Node& Root();
    bool IsBelow(const Node& ancestor) const;

    int ChildCount() const { return static_cast<int>(_children.size()); }
    Node& Child(int index) const { return *_children[static_cast<std::size_t>(index)]; }
    /// Returns the node at a path relative to this one, such as "Panel/Title", or null. ".." is the parent.
    Node* Find(std::string_view path) const;
    int SiblingIndex() const;
    /// Out-of-range values are clamped.
    void SetSiblingIndex(int index);
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }

    Node& AddChild(std::unique_ptr<Node> child);
    Node& AddChild(std::string name);

    template <std::derived_from<Component> T, class... Args>
    T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        Add(std::unique_ptr<Component>(std::move(component)));
        return added;
    }
    Component& Add(std::unique_ptr<Component> component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    /// Returns the first component of type T on this node, or null. T may be an interface.
    template <class T>
    T* Get() const {
        for (const auto& component : _components)
            if (T* found = As<T>(*component)) return found;
        return nullptr;
    }
    /// Searches this node, then its ancestors, nearest first.
    template <class T>
    T* GetInParents() const {
        for (const Node* node = this; node; node = node->Parent())
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    /// Searches this node and everything below it, parents before their children. Skips inactive nodes unless
    /// `includeInactive` is set.
    template <class T>
    T* GetInChildren(bool includeInactive = false) const {
        if (!includeInactive && !IsActive()) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->template GetInChildren<T>(includeInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const {
        std::vector<T*> found;
        CollectInChildren(includeInactive, found);
        return found;
    }

    /// The scene this node belongs to, or null.
    Scene* GetScene() const { return _scene; }
    /// Makes `Scene::Clear` keep this node's `Root`, with everything below it, when another scene is loaded.
    void KeepAcrossScenes();

    /// Changes whenever any node or component is added, removed, reordered or switched on or off.
    static std::uint64_t StructureVersion() { return _structureVersion; }
    /// Changes whenever a child of this node, or a component of a child, is added, removed, reordered or
    /// switched on or off.
    std::uint32_t ChildrenVersion() const { return _childrenVersion; }

    struct Change {
        Ref<Node> node;
        Vec2 formerSize;
        /// True if the children have changed, false if the node's own size may have.
        bool isInChildren;
    };
    /// From now on, `TakeChanges` reports when this node's size may have changed and when its children have
    /// changed. Call `Size` after each reported change, or the next one may be missed.
    void Watch();
    /// Returns the changes of all watched nodes since the last call.
    static std::vector<Change> TakeChanges();

private:
    friend class Scene;
    friend class Component;
    friend void Destroy(Node& node);
    friend void Destroy(Component& component);

    template <class T>
    static T* As(Component& component) {
        if (component.IsDestroyed()) return nullptr;
        return dynamic_cast<T*>(&component);
    }
    template <class T>
    void CollectInChildren(bool includeInactive, std::vector<T*>& found) const {
        if (!includeInactive && !IsActive()) return;
        for (const auto& component : _components)
            if (T* match = As<T>(*component)) found.push_back(match);
        for (const auto& child : _children) child->CollectInChildren(includeInactive, found);
    }

    void ForEachChildTransform(void (*visit)(Transform&)) override;
    void NoteMove(Vec2 formerSize) override;
    /// Call this when the node or one of its components is added, removed, reordered or switched on or off,
    /// while the node still has its parent.
    void NoteStructureChange();
    std::unique_ptr<Node> Detach();
    void Attach(std::unique_ptr<Node> child);
    void SetScene(Scene* scene);
    /// Updates `_isActive` in the whole subtree, then wakes, enables or disables the components that this
    /// affects.
    void UpdateActivity();
    void UpdateActivity(bool parentIsActive);
    void CollectActivity(bool parentIsActive, std::vector<Ref<Component>>& changed);
    void CollectSubtree(std::vector<Ref<Component>>& components) const;
    void EndLives();

    static std::uint64_t _structureVersion;
    static std::vector<Change> _changes;

    std::string _name;
    Node* _parent = nullptr;
    Scene* _scene = nullptr;
    std::vector<std::unique_ptr<Node>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    std::uint32_t _childrenVersion = 0;
    bool _isActiveSelf = true;
    bool _isActive = false;
    bool _isBeingDestroyed = false;
    bool _keepAcrossScenes = false;
};

/// Destroys a node with everything below it, or a single component. The hooks run immediately, then every Ref
/// to the object becomes empty and it is removed from its parent. In a scene, its memory is kept until the
/// end of the frame, so that code on the call stack can finish. A second call does nothing.
void Destroy(Node& node);
void Destroy(Component& component);

}  // namespace engine
