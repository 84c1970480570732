#include "engine/canvas/LayoutSettler.h"

#include "engine/canvas/Layout.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

/// The maximum number of rounds. Most layouts settle in the first one, but more are needed if a width depends
/// on a height.
constexpr int ROUNDS = 8;

template <class T, class Visit>
void ForEach(const Node& node, Visit visit) {
    // Loop by index, since a controller may add components.
    const auto& components = node.Components();
    for (std::size_t i = 0; i < components.size(); ++i) {
        if (!components[i]->IsEnabled() || components[i]->IsDestroyed()) continue;
        if (T* part = dynamic_cast<T*>(components[i].get())) visit(*part);
    }
}

int DepthOf(const Node& node) {
    int depth = 0;
    for (const Node* n = node.Parent(); n; n = n->Parent()) ++depth;
    return depth;
}

}  // namespace

LayoutSettler& LayoutSettler::Of(Engine& engine) {
    if (auto* settler = engine.Find<LayoutSettler>()) return *settler;
    const auto settler = std::make_shared<LayoutSettler>();
    engine.Provide(*settler);
    engine.AddStep(Phase::Layout, [settler] { settler->Settle(); });
    return *settler;
}

void LayoutSettler::ForgetOutdated() {
    if (_isSettling) return;
    for (auto& outdated : _outdated) outdated.clear();
    for (const Node::Change& change : Node::TakeChanges())
        if (change.node && (change.isInChildren || change.node->Size() != change.formerSize))
            _marked.push_back(change.node);
    for (const Ref<Node>& node : std::exchange(_marked, {}))
        for (const int axis : {0, 1})
            if (node) MarkOutdated(*node, axis);
}

void LayoutSettler::Settle() {
    if (_isSettling) return;
    for (int round = 0; round < ROUNDS; ++round) {
        ForgetOutdated();
        if (_jobs[0].empty() && _jobs[1].empty()) return;
        struct Scope {
            explicit Scope(bool& f) : flag(f) { flag = true; }
            ~Scope() { flag = false; }
            bool& flag;
        };
        const Scope settling(_isSettling);
        Apply(0);
        Apply(1);
    }
    const auto restless = std::ranges::find_if(_marked, [](const Ref<Node>& node) { return bool(node); });
    if (restless != _marked.end()) log::Warning("the layout doesn't settle", restless->Get());
    _marked.clear();
}

void LayoutSettler::Rebuild(Node& node) {
    // Nodes that have never been active aren't watched for changes yet, so mark them all.
    if (!node.IsActive()) MarkSubtree(node);
    Settle();
}

void LayoutSettler::MarkSubtree(Node& node) {
    Mark(node);
    for (int i = 0; i < node.ChildCount(); ++i) MarkSubtree(node.Child(i));
}

void LayoutSettler::MarkOutdated(Node& node, int axis) {
    for (Node* n = &node; n; n = n->Parent()) {
        bool isControlled = false;
        ForEach<ILayoutController>(*n, [&](ILayoutController&) { isControlled = true; });
        // The size of a node without controllers doesn't depend on the nodes below it.
        if (!isControlled && n != &node) return;
        if (!_outdated[axis].insert(n).second) return;
        ForEach<ILayoutElement>(*n, [axis](ILayoutElement& element) { element.ForgetSizes(axis); });
        if (isControlled) Enqueue(*n, axis);
    }
}

void LayoutSettler::Enqueue(Node& node, int axis) {
    _jobs[axis].insert({DepthOf(node), node.InstanceId(), &node});
}

void LayoutSettler::Apply(int axis) {
    _applied.clear();
    std::set<Job>& jobs = _jobs[axis];
    while (!jobs.empty()) {
        const Ref<Node> node = jobs.begin()->node;
        jobs.erase(jobs.begin());
        if (!node) continue;
        // If a node has to be laid out a second time in the same round, controllers disagree about it. Leave
        // it to the next round.
        if (!_applied.insert(node.Get()).second) {
            Mark(*node);
            continue;
        }
        Apply(*node, axis);
        HandleChanges(*node, axis);
    }
}

void LayoutSettler::Apply(Node& node, int axis) {
    for (const bool itself : {true, false})
        ForEach<ILayoutController>(node, [&](ILayoutController& controller) {
            if (controller.ControlsItself() == itself) controller.ApplyLayout(axis);
        });
}

void LayoutSettler::HandleChanges(const Node& applied, int axis) {
    for (const Node::Change& change : Node::TakeChanges()) {
        if (!change.node) continue;
        Node& node = *change.node;
        const Vec2 size = node.Size();
        const bool isWidthOver = axis == 1 && size.x != change.formerSize.x;
        if (change.isInChildren || isWidthOver) {
            Mark(node);
            continue;
        }
        if (size[axis] != change.formerSize[axis] && &node != &applied) Enqueue(node, axis);
        if (axis == 0 && size != change.formerSize) MarkOutdated(node, 1);
    }
}

}  // namespace engine
