#pragma once

#include "framework/databinding/NodeTable.h"

namespace framework {

/// Base of a node with named fields, which it lists once:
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
/// A class that extends another one names it: `class Boss : public NodeOf<Boss, Fighter>`.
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
