#pragma once

#include "framework/databinding/NodeOf.h"

namespace framework {

/// Top of a tree: numbers its merges and lists the children that the latest one touched.
class Root : public NodeOf<Root> {
public:
    Root() { UseLastUpdatedFields(); }

protected:
    void BeforeUpdate() override { SetUpdateNumber(UpdateNumber() + 1); }
};

/// Reads a whole text into a fresh tree. Throws engine::DataError, which names the place; `source` is what
/// places begin with.
template <Values::NodeClass T>
std::shared_ptr<T> ReadTree(std::string_view json, std::string_view source = {}) {
    engine::JsonReader reader(json, source);
    std::shared_ptr<T> tree;
    Values::Read(reader, tree);
    reader.Finish();
    return tree;
}

}  // namespace framework
