#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "framework/databinding/PlainNode.h"
#include "framework/databinding/Values.h"

namespace framework {

/// The operations and properties of a field's type, with which `PlainNode` reads, merges, clears and writes
/// the field.
struct FieldType {
    void (*read)(engine::JsonReader& reader, void* field);
    engine::Json (*write)(const void* field);
    void (*assign)(void* field, const void* other);
    void (*clear)(void* field);
    /// Null for fields that can't hold a node.
    Bridge* (*getNode)(const void* field);
    std::shared_ptr<Bridge> (*shareNode)(const void* field);
    bool isText;
    bool isMerged;
};

/// The fields of one node class, which the class lists in its `Describe` function. Used to read, merge, clear
/// and write its nodes. See NodeOf.
class NodeTable {
public:
    struct Field {
        /// Makes merges and `Clear` skip this field, so that it keeps the value with which the node was first
        /// read.
        void KeepFirstValue() { isMerged = false; }

        void* In(const Bridge& node) const {
            return reinterpret_cast<std::byte*>(const_cast<Bridge*>(&node)) + offset;
        }

        std::string_view key;
        const FieldType* type;
        std::ptrdiff_t offset;
        bool isMerged;
    };

    template <class T>
    static NodeTable Of() {
        const T prototype;
        NodeTable table(prototype);
        table.Collect<T>();
        table._prototype = nullptr;
        return table;
    }

    /// Adds a field for the member `key` of the JSON object. If no key matches a member exactly, case is
    /// ignored. Merges and `Clear` change only numbers, bools, strings and nodes; fields of other types, such
    /// as enums and lists, keep their first value. If an update leaves out a member, a plain number or bool
    /// becomes 0, while strings and nodes, such as a `Leaf`, keep their values.
    template <class T, class TField>
    Field& Add(std::string_view key, TField T::*field) {
        const auto& prototype = static_cast<const T&>(*_prototype);
        const auto* const start = reinterpret_cast<const std::byte*>(_prototype);
        const auto* const place = reinterpret_cast<const std::byte*>(&(prototype.*field));
        return _fields.emplace_back(Field{key, &TYPE<TField>, place - start, TYPE<TField>.isMerged});
    }
    /// Adds a field for the next element of a node that the server sends as a list.
    template <class T, class TField>
    Field& AddItem(TField T::*field) {
        _items.push_back(_fields.size());
        return Add({}, field);
    }
    /// Adds a field that the server never sends. Merges and `Clear` treat it like any other field, so a merge
    /// resets a plain number or bool to 0, unless client code has set it in the update.
    template <class T, class TField>
    void AddClientSide(TField T::*field) {
        Add({}, field);
    }

    const std::vector<Field>& Fields() const { return _fields; }
    /// 0 for nodes that the server sends as objects.
    std::size_t ItemCount() const { return _items.size(); }
    const Field& Item(std::size_t index) const { return _fields[_items[index]]; }
    /// Finds the field for the member `key`; null if there is none. The search starts at index `next`, which
    /// is then set to the index after the found field: members mostly arrive in the order of the table.
    const Field* Find(std::string_view key, std::size_t& next) const;

private:
    explicit NodeTable(const Bridge& prototype) : _prototype(&prototype) {}

    /// Adds the fields of `T`, and then those of its base classes.
    template <class T>
    void Collect() {
        if constexpr (std::same_as<T, PlainNode>) {
            PlainNode::Describe(*this);
        } else {
            if (&T::Describe != &T::BaseNode::Describe) T::Describe(*this);
            Collect<typename T::BaseNode>();
        }
    }

    template <class T>
    static constexpr FieldType TypeOf() {
        FieldType type{
            .read = [](engine::JsonReader& reader,
                       void* field) { Values::Read(reader, *static_cast<T*>(field)); },
            .write = [](const void* field) { return Values::Write(*static_cast<const T*>(field)); },
            .assign = [](void* field,
                         const void* other) { *static_cast<T*>(field) = *static_cast<const T*>(other); },
            .clear = [](void* field) { *static_cast<T*>(field) = T(); },
            .getNode = nullptr,
            .shareNode = nullptr,
            .isText = std::same_as<T, Text>,
            .isMerged = std::is_arithmetic_v<T> || std::same_as<T, Text> || Values::IS_NODE<T>};
        if constexpr (Values::IS_NODE<T>) {
            type.getNode = [](const void* field) -> Bridge* { return static_cast<const T*>(field)->get(); };
            type.shareNode = [](const void* field) -> std::shared_ptr<Bridge> {
                return *static_cast<const T*>(field);
            };
        }
        return type;
    }
    template <class T>
    static constexpr FieldType TYPE = TypeOf<T>();

    /// Only set while the table is being built.
    const Bridge* _prototype;
    std::vector<Field> _fields;
    std::vector<std::size_t> _items;
};

}  // namespace framework
