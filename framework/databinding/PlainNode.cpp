/*
 * Reads, merges, clears and writes a node by walking its class's field table, so that the class
 * itself only lists its fields. Each entry's offset gives the address of the member in this node,
 * and its FieldType supplies the functions that handle the value. Tables with items use JSON lists
 * and go by position, while the others use objects and go by key. Children handle their own
 * content, so each operation works its way down the tree.
 */
#include "framework/databinding/PlainNode.h"

#include "framework/databinding/NodeTable.h"
#include "framework/databinding/Primitive.h"

namespace framework {

void PlainNode::Clear() {
    for (const NodeTable::Field& field : GetTable().Fields()) {
        if (!field.isMerged) continue;
        void* const mine = field.In(*this);
        // Child nodes are cleared in place, not replaced, so pointers to them stay valid. This
        // includes the `deleted` leaf: its value 1 becomes 0, and the node no longer counts as
        // deleted.
        if (!field.type->getNode) {
            field.type->clear(mine);
        } else if (Bridge* const node = field.type->getNode(mine)) {
            node->Clear();
        }
    }
}

bool PlainNode::IsDeleted() const {
    return deleted && deleted->Value() == 1;
}

// Only passes the call on to the children. Unlike `Clear`, it also visits fields that merges skip.
void PlainNode::DropDeleted() {
    for (const NodeTable::Field& field : GetTable().Fields())
        if (Bridge* const node = field.type->getNode ? field.type->getNode(field.In(*this)) : nullptr)
            node->DropDeleted();
}

bool PlainNode::Read(engine::JsonReader& reader, bool) {
    const NodeTable& table = GetTable();
    if (table.ItemCount() > 0) {
        // The result is true even for a JSON null, so a list node stays in place, while an object
        // node returns false below and `Values::Read` then resets the pointer to it.
        ReadItems(reader, table);
        return true;
    }
    if (reader.Peek() == engine::Json::Kind::Null) {
        reader.Skip();
        return false;
    }
    reader.EnterObject();
    // Kept across members, so that each search continues where the last one ended.
    std::size_t next = 0;
    while (const auto key = reader.NextMember()) {
        if (const NodeTable::Field* const field = table.Find(*key, next)) {
            field->type->read(reader, field->In(*this));
        } else {
            reader.Skip();
        }
    }
    return true;
}

/// Reads the elements of a list into the fields. Any other value leaves the node unchanged.
void PlainNode::ReadItems(engine::JsonReader& reader, const NodeTable& table) {
    if (reader.Peek() != engine::Json::Kind::List) return reader.Skip();
    reader.EnterList();
    for (std::size_t index = 0; reader.NextItem(); ++index) {
        // Surplus elements are skipped. If the list is too short, the remaining fields keep their
        // values.
        if (index < table.ItemCount()) {
            const NodeTable::Field& field = table.Item(index);
            field.type->read(reader, field.In(*this));
        } else {
            reader.Skip();
        }
    }
}

engine::Json PlainNode::Write() const {
    const NodeTable& table = GetTable();
    if (table.ItemCount() > 0) return WriteItems(table);
    engine::Json object = engine::Json::Object();
    for (const NodeTable::Field& field : table.Fields())
        if (!field.key.empty()) object.Set(field.key, field.type->write(field.In(*this)));
    return object;
}

engine::Json PlainNode::WriteItems(const NodeTable& table) const {
    engine::Json list = engine::Json::List();
    for (std::size_t i = 0; i < table.ItemCount(); ++i) {
        const NodeTable::Field& field = table.Item(i);
        const engine::Json item = field.type->write(field.In(*this));
        // In lists, bools are written as 1 and 0.
        const std::optional<bool> flag = item.AsBool();
        list.Add(flag ? engine::Json(*flag ? 1 : 0) : item);
    }
    return list;
}

void PlainNode::Describe(NodeTable& table) {
    table.Add("del", &PlainNode::deleted);
}

bool PlainNode::UpdateInternal(const Bridge& other, bool keepDeleted) {
    // The table's offsets fit only this exact class, so another type must not get past this check.
    if (typeid(*this) != typeid(other)) return false;
    for (const NodeTable::Field& field : GetTable().Fields()) {
        if (!field.isMerged) continue;
        void* const mine = field.In(*this);
        const void* const theirs = field.In(other);
        if (field.type->getNode) {
            MergeNode(*field.type, mine, theirs, keepDeleted);
        } else if (field.type->isText) {
            MergeText(*static_cast<Text*>(mine), *static_cast<const Text*>(theirs));
        } else {
            field.type->assign(mine, theirs);
        }
    }
    return true;
}

void PlainNode::MergeNode(const FieldType& type, void* mine, const void* theirs, bool keepDeleted) {
    Bridge* const incoming = type.getNode(theirs);
    // A child missing from the update means no change, not removal.
    if (!incoming) return;
    Bridge* const current = type.getNode(mine);
    if (!current) {
        // An adopted child doesn't go through a merge, so nodes marked as deleted below it have to
        // be dropped here. Afterwards both trees share the child.
        if (!keepDeleted) incoming->DropDeleted();
        type.assign(mine, theirs);
    } else if (typeid(*current) != typeid(*incoming) || !current->Update(*incoming, keepDeleted)) {
        return;
    }
    (current ? current : incoming)->_updateNumber = UpdateNumber();
    // `mine` now holds the child whether it was merged or adopted, so this shares the node that
    // belongs to this tree.
    if (UsesLastUpdatedFields()) AddToLastUpdated(type.shareNode(mine));
}

void PlainNode::MergeText(Text& mine, const Text& theirs) {
    if (!theirs) return;
    // Must run before the assignment, because it depends on `mine` still being empty. Replacing
    // one text by another adds no entry.
    if (!mine && UsesLastUpdatedFields()) AddToLastUpdated(*theirs);
    mine = theirs;
}

}  // namespace framework
