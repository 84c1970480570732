/*
 * Keeps the tree of nodes, in which a parent owns its children and components, and works out which
 * of them are active. A move takes a node out with Detach and puts it in with Attach, which then
 * updates the scene and the activity of its subtree. UpdateActivity sets the flags first and then
 * has the scene wake, enable or disable the components affected. Destroy runs the last hooks, ends
 * the objects' lives and hands their memory to the scene. Structure changes are counted and, for
 * watched nodes, listed for TakeChanges.
 */
#include "engine/core/Node.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Scene.h"

namespace engine {

std::uint64_t Node::_structureVersion = 0;
std::vector<Node::Change> Node::_changes;

Node::Node(std::string name) : _name(std::move(name)) {}
Node::~Node() = default;

std::string Node::Path() const {
    const Node* parent = Parent();
    return parent ? parent->Path() + "." + _name : _name;
}

void Node::SetActive(bool active) {
    if (_isActiveSelf == active) return;
    _isActiveSelf = active;
    UpdateActivity();
}

// The scene's own root is hidden: a top-level node seems to have no parent. Code that changes the
// tree uses `_parent` instead.
Node* Node::Parent() const {
    return _scene && _parent == _scene->_root.get() ? nullptr : _parent;
}

void Node::SetParent(Node* parent, bool keepWorldTransform) {
    if (!parent && _scene) parent = _scene->_root.get();
    // A node without `_parent` has no owner here from which it could be taken, so it goes in
    // through AddChild instead.
    if (parent == _parent || !_parent || !parent) return;
    // Otherwise the nodes would own each other in a ring, cut off from the scene.
    if (parent == this || parent->IsBelow(*this)) {
        log::Error("a node can't be moved below itself", this);
        return;
    }
    const Vec3 position = WorldPosition();
    const float rotation = WorldRotation();
    const Vec3 scale = WorldScale();
    parent->Attach(Detach());
    if (!keepWorldTransform) return;
    SetWorldScale(scale);
    SetWorldRotation(rotation);
    SetWorldPosition(position);
}

Node& Node::Root() {
    Node* node = this;
    while (Node* parent = node->Parent()) node = parent;
    return *node;
}

bool Node::IsBelow(const Node& ancestor) const {
    for (const Node* node = _parent; node; node = node->_parent)
        if (node == &ancestor) return true;
    return false;
}

Node* Node::Find(std::string_view path) const {
    const Node* node = this;
    // Empty parts and "." stay at the same node, so "a//b" equals "a/b". For "../Play", the first
    // pass goes to the parent and the second to its first child called Play. Above a top-level
    // node there is nothing, so ".." gives null.
    while (node && !path.empty()) {
        const std::size_t slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        path.remove_prefix(slash == std::string_view::npos ? path.size() : slash + 1);
        if (name == "..") {
            node = node->Parent();
        } else if (name != "." && !name.empty()) {
            const auto child = std::ranges::find(node->_children, name,
                                                 [](const auto& c) -> std::string_view { return c->_name; });
            node = child == node->_children.end() ? nullptr : child->get();
        }
    }
    return const_cast<Node*>(node);
}

int Node::SiblingIndex() const {
    if (!_parent) return 0;
    const auto& siblings = _parent->_children;
    return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) -
                            siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!_parent) return;
    auto& siblings = _parent->_children;
    const int from = SiblingIndex();
    const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from == to) return;
    const auto first = siblings.begin();
    // Of A B C D, moving 1 to 3 rotates B C D and gives A C D B. Moving 3 to 1 gives A D B C.
    if (from < to) {
        std::rotate(first + from, first + from + 1, first + to + 1);
    } else {
        std::rotate(first + to, first + from, first + from + 1);
    }
    NoteStructureChange();
}

Node& Node::AddChild(std::unique_ptr<Node> child) {
    Node& added = *child;
    Attach(std::move(child));
    return added;
}

Node& Node::AddChild(std::string name) {
    return AddChild(std::make_unique<Node>(std::move(name)));
}

Component& Node::Add(std::unique_ptr<Component> component) {
    Component& added = *_components.emplace_back(std::move(component));
    // Set before Wake, whose hooks may ask for the owner. In an inactive node, the component waits
    // until UpdateActivity finds the node active.
    added._owner = this;
    NoteStructureChange();
    if (_scene && _isActive) {
        _scene->Wake(added);
        _scene->UpdateEnabled(added);
    }
    return added;
}

void Node::KeepAcrossScenes() {
    Root()._keepAcrossScenes = true;
}

void Node::Watch() {
    _isWatched = true;
    // A move is reported only if the size or the world position has been read since the previous one. Read
    // the size now, so that the first move isn't missed.
    Size();
}

std::vector<Node::Change> Node::TakeChanges() {
    return std::exchange(_changes, {});
}

void Node::ForEachChildTransform(void (*visit)(Transform&)) {
    for (const auto& child : _children) visit(*child);
}

void Node::NoteMove(Vec2 formerSize) {
    _changes.push_back({this, formerSize, false});
}

void Node::NoteStructureChange() {
    ++_structureVersion;
    if (!_parent) return;
    ++_parent->_childrenVersion;
    // Only the last entry is compared, so changes in a row below one parent are listed once: P P Q
    // P becomes P Q P.
    const bool isNoted = !_changes.empty() && _changes.back().isInChildren && _changes.back().node == _parent;
    if (_parent->_isWatched && !isNoted) _changes.push_back({_parent, _parent->Size(), true});
}

std::unique_ptr<Node> Node::Detach() {
    auto& siblings = _parent->_children;
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    // Must run while `_parent` is still set, so that the former parent is informed. Detach leaves
    // the scene and the activity flags as they are.
    NoteStructureChange();
    _parent = nullptr;
    AttachTo(nullptr);
    return self;
}

void Node::Attach(std::unique_ptr<Node> child) {
    Node& added = *_children.emplace_back(std::move(child));
    added._parent = this;
    added.AttachTo(this);
    // Nodes that leave the scene are deactivated while they still belong to it, because their hooks wouldn't
    // run afterwards.
    if (_scene) added.SetScene(_scene);
    added.UpdateActivity();
    if (!_scene) added.SetScene(nullptr);
}

void Node::SetScene(Scene* scene) {
    if (_scene == scene) return;
    _scene = scene;
    for (const auto& child : _children) child->SetScene(scene);
}

void Node::UpdateActivity() {
    NoteStructureChange();
    UpdateActivity(_parent && _parent->_isActive);
}

void Node::UpdateActivity(bool parentIsActive) {
    std::vector<Ref<Component>> changed;
    // Sets the flags of the whole subtree before any hook runs, so that hooks see the final state.
    CollectActivity(parentIsActive, changed);
    if (!_scene || changed.empty()) return;
    // Stable, so that with an equal order, a node's components come before those of its children.
    std::ranges::stable_sort(changed, {}, [](const Ref<Component>& c) { return c->WakeOrder(); });
    // Wake all components before enabling the first. Any hook may destroy the components that follow, or
    // switch them on or off.
    for (const Ref<Component>& component : changed)
        if (component) _scene->Wake(*component);
    for (const Ref<Component>& component : changed)
        if (component) component->Owner().GetScene()->UpdateEnabled(*component);
}

void Node::CollectActivity(bool parentIsActive, std::vector<Ref<Component>>& changed) {
    const bool active = parentIsActive && _isActiveSelf && !_isBeingDestroyed;
    // If nothing changes here, nothing changes below, because children depend only on this flag
    // and their own. Switching off a parent thus skips a child that was already off.
    if (_isActive == active) return;
    _isActive = active;
    for (const auto& component : _components) changed.emplace_back(component.get());
    for (const auto& child : _children) child->CollectActivity(active, changed);
}

void Node::CollectSubtree(std::vector<Ref<Component>>& components) const {
    for (const auto& component : _components) components.emplace_back(component.get());
    for (const auto& child : _children) child->CollectSubtree(components);
}

void Node::EndLives() {
    EndLife();
    for (const auto& component : _components) component->EndLife();
    for (const auto& child : _children) child->EndLives();
}

void Destroy(Node& node) {
    if (node._isBeingDestroyed || node.IsDestroyed()) return;
    // Stops hooks from destroying the node a second time, and makes CollectActivity count it as
    // inactive.
    node._isBeingDestroyed = true;
    Scene* const scene = node._scene;
    if (scene) {
        node.UpdateActivity();
        std::vector<Ref<Component>> components;
        node.CollectSubtree(components);
        // If these nodes are already being deactivated further up the call stack, some components may still
        // be enabled, so disable them now.
        for (const Ref<Component>& component : components)
            if (component) scene->UpdateEnabled(*component);
        for (const Ref<Component>& component : components)
            if (component) scene->CallOnDestroy(*component);
    }
    node.EndLives();
    // A node without a parent isn't owned by the tree, so its memory is left to its owner.
    if (!node._parent) return;
    std::unique_ptr<Node> self = node.Detach();
    // The node stays in memory here, because a hook or caller up the stack may still be running in
    // it. Without a scene, it is freed on return.
    if (scene) scene->_destroyedNodes.push_back(std::move(self));
}

void Destroy(Component& component) {
    if (component.IsDestroyed() || component._isBeingDestroyed) return;
    component._isBeingDestroyed = true;
    Node& owner = component.Owner();
    if (owner._scene) {
        owner._scene->UpdateEnabled(component);
        owner._scene->CallOnDestroy(component);
    }
    component.EndLife();
    owner.NoteStructureChange();
    // Looked up only now, because the hooks may have added or removed components and so moved the
    // entries.
    const auto place = std::ranges::find(owner._components, &component, &std::unique_ptr<Component>::get);
    std::unique_ptr<Component> self = std::move(*place);
    owner._components.erase(place);
    if (owner._scene) owner._scene->_destroyedComponents.push_back(std::move(self));
}

}  // namespace engine
