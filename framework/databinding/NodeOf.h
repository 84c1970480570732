#pragma once

#include "framework/databinding/NodeTable.h"

namespace framework {

/// Base of a node with named fields. The class lists its fields once, in `Describe`:
///
///     class Fighter : public NodeOf<Fighter> {
///     public:
///         static void Describe(NodeTable& table) {
///             table.Add("id", &Fighter::id);
///             table.Add("sc", &Fighter::score);
///         }
///
///         Leaf<std::int64_t> id;
///         Leaf<std::int64_t> score;
///     };
///
/// A derived node class also names its base: `class Boss : public NodeOf<Boss, Fighter>`.
template <class T, class TBase = PlainNode>
class NodeOf : public TBase {
public:
    using BaseNode = TBase;

private:
    const NodeTable& GetTable() const override {
        static const NodeTable TABLE = NodeTable::Of<T>();
        return TABLE;
    }
};

}  // namespace framework
