#pragma once

#include <array>
#include <set>
#include <tuple>
#include <unordered_set>
#include <vector>

#include "engine/core/Node.h"

namespace engine {

class Engine;

/// Updates layouts where something has changed: first all widths, then all heights, and parents before their
/// children. Layouts that haven't changed cost nothing.
class LayoutSettler {
public:
    /// Returns the engine's settler, which runs in the layout phase. Creates it on first use.
    static LayoutSettler& Of(Engine& engine);

    void Mark(Node& node) { _marked.emplace_back(&node); }
    /// Makes groups discard outdated sizes, so that they measure their children again.
    void ForgetOutdated();
    void Settle();
    void Rebuild(Node& node);

private:
    /// A node whose controllers have to be applied.
    struct Job {
        int depth;
        int instanceId;
        Ref<Node> node;

        bool operator<(const Job& o) const {
            return std::tie(depth, instanceId) < std::tie(o.depth, o.instanceId);
        }
    };

    void MarkSubtree(Node& node);
    void MarkOutdated(Node& node, int axis);
    void Enqueue(Node& node, int axis);
    void Apply(int axis);
    void Apply(Node& node, int axis);
    void HandleChanges(const Node& applied, int axis);

    std::vector<Ref<Node>> _marked;
    std::array<std::set<Job>, 2> _jobs;
    std::array<std::unordered_set<const Node*>, 2> _outdated;
    std::unordered_set<const Node*> _applied;
    bool _isSettling = false;
};

}  // namespace engine
