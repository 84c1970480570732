/*
 * Keeps the nodes below one unnamed root and calls the hooks of their components. UpdateEnabled
 * lists a component in `_running` when it goes on, the frame methods walk that list, and
 * FreeDestroyed prunes it before it releases destroyed objects. Wake has to come before
 * UpdateEnabled, since a component that is not awake stays off. Hooks may change the tree or the
 * list, so the loops use indexes, Refs or a fresh count.
 */
#include "engine/core/Scene.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace engine {

Scene::Scene(Engine& engine) : _engine(engine), _root(std::make_unique<Node>("")) {
    _root->_scene = this;
    _root->_isActive = true;
}

void Scene::AddChildrenOf(Node& group) {
    // With the root marked inactive during the moves, waking is left to the one UpdateActivity
    // call below, when all moved nodes are in place.
    _root->_isActive = false;
    while (group.ChildCount() > 0) _root->Attach(group.Child(0).Detach());
    _root->UpdateActivity(true);
}

void Scene::Clear() {
    // The list is complete before the first Destroy, so top nodes that hooks create meanwhile
    // survive. A Ref is empty if a hook has already destroyed its node.
    std::vector<Ref<Node>> replaced;
    for (int i = 0; i < RootCount(); ++i)
        if (!Root(i)._keepAcrossScenes) replaced.emplace_back(&Root(i));
    for (const Ref<Node>& node : replaced)
        if (node) Destroy(*node);
}

void Scene::DestroyAll() {
    while (RootCount() > 0) Destroy(Root(RootCount() - 1));
    FreeDestroyed();
}

void Scene::NotifyPause(bool isPaused) {
    Notify(&Component::OnApplicationPause, isPaused, "OnApplicationPause");
}
void Scene::NotifyFocus(bool hasFocus) {
    Notify(&Component::OnApplicationFocus, hasFocus, "OnApplicationFocus");
}

void Scene::StartAndUpdate() {
    // `_running` may grow during these loops: a component that is enabled by another one's Start is started
    // in the same frame.
    for (std::size_t i = 0; i < _running.size(); ++i) {
        Component& component = *_running[i];
        if (!component._isOn || component._isStarted) continue;
        component._isStarted = true;
        Call(component, &Component::Start, "Start");
    }
    // A component first enabled by an Update joins the list unstarted, so this loop skips it; its
    // Start and first Update come in the next frame.
    for (std::size_t i = 0; i < _running.size(); ++i) {
        Component& component = *_running[i];
        if (component._isOn && component._isStarted && component._wantsUpdate)
            Call(component, &Component::Update, "Update");
    }
}

void Scene::LateUpdate() {
    for (std::size_t i = 0; i < _running.size(); ++i) {
        Component& component = *_running[i];
        if (component._isOn && component._isStarted && component._wantsLateUpdate)
            Call(component, &Component::LateUpdate, "LateUpdate");
    }
}

void Scene::FreeDestroyed() {
    // A destructor may destroy further objects, which must also be removed from `_running` before they are
    // freed.
    do {
        std::erase_if(_running, [](Component* component) {
            const bool isNeeded = component->_isOn && (!component->_isStarted || component->_wantsUpdate ||
                                                       component->_wantsLateUpdate);
            if (!isNeeded) component->_isListed = false;
            return !isNeeded;
        });
        // These locals are freed at the end of the loop body, before the condition is tested, so
        // anything their destructors add to the emptied members brings another pass.
        const auto nodes = std::exchange(_destroyedNodes, {});
        const auto components = std::exchange(_destroyedComponents, {});
    } while (!_destroyedNodes.empty() || !_destroyedComponents.empty());
}

void Scene::Call(Component& component, Hook hook, const char* name) {
    try {
        (component.*hook)();
    } catch (...) {
        log::Exception(std::current_exception(), std::string(name) + " of " + TypeName(typeid(component)),
                       &component);
    }
}

void Scene::Wake(Component& component) {
    if (component._isAwake || !component.Owner().IsActive()) return;
    component._isAwake = true;
    Call(component, &Component::Awake, "Awake");
}

void Scene::UpdateEnabled(Component& component) {
    const bool isActive = component.Owner().IsActive();
    // Routines depend on the node's activity: switching off just the component lets them continue.
    if (!isActive && component._hasRoutines) _engine.GetRoutines().StopAll(component);

    const bool isOn = isActive && component._isAwake && component._isEnabled && !component._isBeingDestroyed;
    if (component._isOn == isOn) return;
    // Stored before the hook runs, so that an OnEnable that switches its own component off leads
    // to a nested call that sees true change to false and runs OnDisable.
    component._isOn = isOn;
    if (!isOn) return Call(component, &Component::OnDisable, "OnDisable");
    // A component switched off and on within one frame is still listed; a second entry would
    // update it twice a frame.
    if (!component._isListed) {
        component._isListed = true;
        _running.push_back(&component);
    }
    Call(component, &Component::OnEnable, "OnEnable");
}

void Scene::CallOnDestroy(Component& component) {
    // Destroying a single component can leave its node active, in which case UpdateEnabled has not
    // stopped the routines.
    if (component._hasRoutines) _engine.GetRoutines().StopAll(component);
    if (!component._isAwake) return;
    component._isAwake = false;
    Call(component, &Component::OnDestroy, "OnDestroy");
}

void Scene::Notify(void (Component::*notice)(bool), bool value, const char* name) {
    std::vector<Ref<Component>> components;
    for (Component* component : FindAll<Component>()) components.emplace_back(component);
    for (const Ref<Component>& component : components) {
        // An earlier notice may have destroyed this component or switched it off.
        if (!component || !component->_isOn) continue;
        try {
            (component.Get()->*notice)(value);
        } catch (...) {
            const Component& thrower = *component;
            log::Exception(std::current_exception(), std::string(name) + " of " + TypeName(typeid(thrower)),
                           &thrower);
        }
    }
}

}  // namespace engine
