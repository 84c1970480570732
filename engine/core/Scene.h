#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Node.h"

namespace engine {

/// The tree of everything that is alive, and the caller of its hooks.
class Scene {
public:
    explicit Scene(Engine& engine);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    Engine& GetEngine() const { return _engine; }

    Node& Create(std::string name) { return _root->AddChild(std::move(name)); }
    /// Wakes a tree that was built outside.
    Node& Add(std::unique_ptr<Node> node) { return _root->AddChild(std::move(node)); }
    /// Moves the children of a sleeping node to the top of the scene, where they wake together.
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

    /// Destroys all top nodes but those that are kept across scenes.
    void Clear();
    /// Ends everything, also what is kept across scenes. For the end of the run.
    void DestroyAll();

    void NotifyPause(bool isPaused);
    void NotifyFocus(bool hasFocus);
    void StartAndUpdate();
    void LateUpdate();
    /// Frees what has been destroyed.
    void FreeDestroyed();

private:
    friend class Node;
    friend class Component;
    friend void Destroy(Node& node);
    friend void Destroy(Component& component);

    using Hook = void (Component::*)();

    /// Runs a hook; a failure is reported and goes no further.
    void Call(Component& component, Hook hook, const char* name);
    void Wake(Component& component);
    /// Enables or disables the component as its node's and its own switch ask.
    void Settle(Component& component);
    void Finish(Component& component);
    void Notify(void (Component::*notice)(bool), bool value, const char* name);

    Engine& _engine;
    std::unique_ptr<Node> _root;
    /// In the order in which they were enabled. Who no longer needs a call every frame leaves between frames.
    std::vector<Component*> _running;
    std::vector<std::unique_ptr<Node>> _destroyedNodes;
    std::vector<std::unique_ptr<Component>> _destroyedComponents;
};

}  // namespace engine
