#pragma once

#include <string>

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace engine {

class Node;
class Scene;
class Engine;

/// A piece of behaviour on a node. Its public methods must also work before Awake, because screens are set up
/// first and shown afterwards.
///
/// The hooks below run on the main thread: Awake, OnEnable, OnDisable and OnDestroy inside the call that
/// causes them, the others in the frame loop. An exception in a hook is logged with the component's path and
/// ends only that hook.
class Component : public Object {
public:
    ~Component() override;

    Node& Owner() const { return *_owner; }
    Engine& GetEngine() const;
    std::string Path() const override;

    /// The component's own switch, regardless of its node.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;

    /// Starts a routine and runs its first step immediately. If the node is inactive, nothing is started and
    /// the returned handle is empty. The routine is stopped when the node is deactivated or the component is
    /// destroyed.
    RoutineHandle StartRoutine(Routine routine);
    /// Stops the routine and clears the handle. Returns false if the handle was empty.
    bool StopRoutine(RoutineHandle& handle);

protected:
    Component() = default;

    /// Called once, as soon as the component is on an active node.
    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    /// Called once, before the first Update and after the Awake of all components that were activated
    /// together.
    virtual void Start() {}
    virtual void Update();
    /// Called every frame after all updates, routines and animations, when the layout is up to date.
    virtual void LateUpdate();
    /// Called only if Awake has been called.
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}

    /// Of the components that are activated together, those with lower values wake first.
    virtual int WakeOrder() const { return 0; }

private:
    friend class Node;
    friend class Scene;
    friend class Routines;
    friend void Destroy(Node& node);
    friend void Destroy(Component& component);

    Node* _owner = nullptr;
    bool _isEnabled = true;
    bool _isAwake = false;
    /// True from OnEnable to OnDisable.
    bool _isOn = false;
    bool _isStarted = false;
    bool _isBeingDestroyed = false;
    /// Whether the component is in the scene's list of components to call every frame.
    bool _isListed = false;
    bool _hasRoutines = false;
    /// Cleared by the default implementations, so that only components that override Update or LateUpdate are
    /// called every frame.
    bool _wantsUpdate = true;
    bool _wantsLateUpdate = true;
};

}  // namespace engine
