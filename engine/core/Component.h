#pragma once

#include <string>

#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace engine {

class Node;
class Scene;
class Engine;

/// A piece of behaviour on a node. Its public methods must work before Awake: screens set things up first and
/// show them afterwards.
///
/// The hooks run on the main thread, inside the call that causes them. What a hook throws is reported with
/// the component's path and ends only that hook.
class Component : public Object {
public:
    ~Component() override;

    Node& Owner() const { return *_owner; }
    Engine& GetEngine() const;
    std::string Path() const override;

    /// The component's own switch. It counts only while its node is active.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;

    /// Runs the first step at once. Answers no handle, and starts nothing, while the node is inactive.
    /// The routine ends when the node is deactivated or destroyed.
    RoutineHandle StartRoutine(Routine routine);
    /// Clears the handle. False when there was none.
    bool StopRoutine(RoutineHandle& handle);

protected:
    Component() = default;

    /// Once, when the node is active for the first time.
    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    /// Once, before the first Update, when all that woke with it is awake.
    virtual void Start() {}
    virtual void Update();
    /// After every Update, routine and animation of the frame, with layout settled.
    virtual void LateUpdate();
    /// Only for a component that has been awake.
    virtual void OnDestroy() {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnApplicationFocus(bool /*hasFocus*/) {}

    /// Among those that are activated together the lower number wakes first.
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
    /// Between OnEnable and OnDisable.
    bool _isOn = false;
    bool _isStarted = false;
    bool _isBeingDestroyed = false;
    /// Whether the scene calls it every frame.
    bool _isListed = false;
    bool _hasRoutines = false;
    /// Cleared by the empty hooks themselves, so that only those who do something are called every frame.
    bool _wantsUpdate = true;
    bool _wantsLateUpdate = true;
};

}  // namespace engine
