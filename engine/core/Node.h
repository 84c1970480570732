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

/// An object of the scene: a name, a place, components and children. Later children are drawn above earlier
/// ones.
///
/// A node outside a scene sleeps: it can be built and wired in peace, and wakes when it joins a scene.
class Node final : public Object, public Transform {
public:
    explicit Node(std::string name);
    ~Node() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    std::string Path() const override;

    /// The own switch, whatever the parents say.
    bool IsActiveSelf() const { return _isActiveSelf; }
    /// Whether this node and all above it are active.
    bool IsActive() const { return _isActive; }
    /// Runs the hooks of all components that this wakes or puts to sleep before it returns.
    void SetActive(bool active);

    /// Null for the top nodes of a scene.
    Node* Parent() const;
    /// Keeps the place in the scene, or else the place under the parent. Null moves to the top of the scene.
    void SetParent(Node* parent, bool keepWorldPlace = true);
    /// The topmost node above this one, or itself.
    Node& Root();
    bool IsBelow(const Node& ancestor) const;

    int ChildCount() const { return static_cast<int>(_children.size()); }
    Node& Child(int index) const { return *_children[static_cast<std::size_t>(index)]; }
    /// By a path of names such as "Panel/Title"; ".." is the parent. Null when there is none.
    Node* Find(std::string_view path) const;
    int SiblingIndex() const;
    /// Beyond the ends counts as the nearest end.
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

    /// The first component of this kind on this node; T may be an interface. Null when there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : _components)
            if (T* found = As<T>(*component)) return found;
        return nullptr;
    }
    /// On this node or the nearest above it.
    template <class T>
    T* GetInParents() const {
        for (const Node* node = this; node; node = node->Parent())
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    /// On this node or below it, parents before children.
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
    /// Keeps the top node that this one belongs to when the scene's content is replaced.
    void KeepAcrossScenes();

    /// Changes when a node or component comes, goes, moves among its siblings or is switched, anywhere.
    static std::uint64_t StructureVersion() { return _structureVersion; }
    /// Changes when this happens to a child of this node or to one of the child's components.
    std::uint32_t ChildrenVersion() const { return _childrenVersion; }

    struct Change {
        Ref<Node> node;
        Vec2 formerSize;
        bool isInChildren;
    };
    /// From now on TakeChanges tells of this node when its size may have changed and when its children have.
    void Watch();
    /// What happened to watched nodes since the last call.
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
    /// To call when this node or one of its components has come, is about to go, or was moved or switched.
    void NoteStructureChange();
    std::unique_ptr<Node> Detach();
    void Attach(std::unique_ptr<Node> child);
    void SetScene(Scene* scene);
    /// Brings the subtree's flags in line with its parents' and then runs the hooks that this calls for.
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

/// Ends a node with all below it, or one component. The hooks run at once, then every Ref reads as missing
/// and the parent knows the node no more; the memory stays until the end of the frame, so that code on the
/// call stack can finish. A second call does nothing.
void Destroy(Node& node);
void Destroy(Component& component);

}  // namespace engine
