#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Node.h"

namespace engine {

/// The tree of all nodes that can be active. It also calls the hooks of their components.
class Scene {
public:
    explicit Scene(Engine& engine);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    Engine& GetEngine() const { return _engine; }

    Node& Create(std::string name) { return _root->AddChild(std::move(name)); }
    /// Adds a tree of nodes that was built outside the scene, and wakes it unless it is switched off.
    Node& Add(std::unique_ptr<Node> node) { return _root->AddChild(std::move(node)); }
    /// Moves the children of an inactive node to the top of the scene, where they wake together.
    void AddChildrenOf(Node& group);

    int RootCount() const { return _root->ChildCount(); }
    Node& Root(int index) const { return _root->Child(index); }

    template <class T>
    T* FindFirst(bool includeInactive = false) const {
        return _root->GetInChildren<T>(includeInactive);
    }
    template <class T>
    std::vector<T*> FindAll(bool includeInactive = false) const {
        return _root->GetAllInChildren<T>(includeInactive);
    }

    /// Destroys all top nodes except those that are kept across scenes.
    void Clear();
    /// Destroys all nodes, including those that are kept across scenes. For the end of the run.
    void DestroyAll();

    void NotifyPause(bool isPaused);
    void NotifyFocus(bool hasFocus);
    void StartAndUpdate();
    void LateUpdate();
    /// Frees the memory of destroyed nodes and components. Call this only when no code on the call stack can
    /// still use them.
    void FreeDestroyed();

private:
    friend class Node;
    friend class Component;
    friend void Destroy(Node& node);
    friend void Destroy(Component& component);

    using Hook = void (Component::*)();

    /// Calls a hook. An exception is logged and ends only that hook.
    void Call(Component& component, Hook hook, const char* name);
    void Wake(Component& component);
    /// Enables or disables the component, depending on its own switch and on whether its node is active.
    void UpdateEnabled(Component& component);
    void CallOnDestroy(Component& component);
    void Notify(void (Component::*notice)(bool), bool value, const char* name);

    Engine& _engine;
    std::unique_ptr<Node> _root;
    /// The components to call every frame, in the order in which they were added. Those that no longer need
    /// to be called are removed at the end of a frame.
    std::vector<Component*> _running;
    std::vector<std::unique_ptr<Node>> _destroyedNodes;
    std::vector<std::unique_ptr<Component>> _destroyedComponents;
};

}  // namespace engine
