#pragma once

#include "framework/databinding/Bridge.h"

namespace framework {

class NodeTable;
struct FieldType;
template <class TType>
class Primitive;

/// A node with named fields. Its `NodeTable` defines how these are read, merged, cleared and written. Derive
/// from `NodeOf`, not from this class.
class PlainNode : public Bridge {
public:
    void Clear() override;
    bool IsDeleted() const override;
    void DropDeleted() override;
    bool Read(engine::JsonReader& reader, bool isNew) override;
    engine::Json Write() const override;

    static void Describe(NodeTable& table);

    /// 1 marks the node as deleted.
    std::shared_ptr<Primitive<std::int32_t>> deleted;

protected:
    bool UpdateInternal(const Bridge& other, bool keepDeleted) override;

private:
    virtual const NodeTable& GetTable() const = 0;

    void ReadItems(engine::JsonReader& reader, const NodeTable& table);
    engine::Json WriteItems(const NodeTable& table) const;
    void MergeNode(const FieldType& type, void* mine, const void* theirs, bool keepDeleted);
    void MergeText(Text& mine, const Text& theirs);
};

}  // namespace framework
