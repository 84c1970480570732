#pragma once

#include "framework/databinding/Map.h"

namespace game::model {

/// A map that stores each node's key in the node's `id`.
template <class TNode, class TKey = std::int64_t>
class NodesById : public framework::Map<TKey, TNode> {
protected:
    void OnUpdate() override {
        for (const auto& [id, node] : this->Value()) node->id = id;
    }
};

}  // namespace game::model
