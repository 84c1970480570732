#pragma once

#include "framework/databinding/NodeOf.h"

namespace framework {

/// The top of a tree. Counts the updates merged into it, and lists the children that the latest one
/// contained.
class Root : public NodeOf<Root> {
public:
    Root() { UseLastUpdatedFields(); }

protected:
    void BeforeUpdate() override { SetUpdateNumber(UpdateNumber() + 1); }
};

/// Parses JSON into a new tree. Returns null for a JSON null, unless `T` reads it as an empty value. Throws
/// engine::DataError; its message begins with `source` and the position of the error.
template <Values::NodeClass T>
std::shared_ptr<T> ReadTree(std::string_view json, std::string_view source = {}) {
    engine::JsonReader reader(json, source);
    std::shared_ptr<T> tree;
    Values::Read(reader, tree);
    reader.Finish();
    return tree;
}

}  // namespace framework
