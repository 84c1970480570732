#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

#include "framework/databinding/PlainNode.h"
#include "framework/databinding/Values.h"

namespace framework {

/// What has to be known of a field's type.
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

/// The fields of one class of nodes, written once beside them and then used for reading, merging, clearing
/// and writing. See NodeOf.
class NodeTable {
public:
    struct Field {
        /// Set when the node is read, then left alone by merges and by clearing.
        void FirstArrival() { isMerged = false; }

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

    /// A member of the JSON object. Numbers, bools, texts and nodes are merged; other types arrive only once.
    /// A plain number or bool that an update leaves out becomes 0, while a `Leaf` keeps its value.
    /// A field whose member isn't named otherwise is found whatever the case.
    template <class T, class TField>
    Field& Add(std::string_view key, TField T::*field) {
        const auto& prototype = static_cast<const T&>(*_prototype);
        const auto* const start = reinterpret_cast<const std::byte*>(_prototype);
        const auto* const place = reinterpret_cast<const std::byte*>(&(prototype.*field));
        return _fields.emplace_back(Field{key, &TYPE<TField>, place - start, TYPE<TField>.isMerged});
    }
    /// The next element of a node that travels as a list.
    template <class T, class TField>
    Field& AddItem(TField T::*field) {
        _items.push_back(_fields.size());
        return Add({}, field);
    }
    /// Never comes from the server. Each merge sets numbers and bools back, each clearing also texts; other
    /// types stay.
    template <class T, class TField>
    void AddClientSide(TField T::*field) {
        Add({}, field);
    }

    const std::vector<Field>& Fields() const { return _fields; }
    /// 0 for nodes that travel as an object.
    std::size_t ItemCount() const { return _items.size(); }
    const Field& Item(std::size_t index) const { return _fields[_items[index]]; }
    /// Null when there is none. `next` is where the search begins, and then the place behind what was found:
    /// members mostly come in the order of the table.
    const Field* Find(std::string_view key, std::size_t& next) const;

private:
    explicit NodeTable(const Bridge& prototype) : _prototype(&prototype) {}

    /// The class's own fields come before those of its base.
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

    /// Only while the table is made.
    const Bridge* _prototype;
    std::vector<Field> _fields;
    std::vector<std::size_t> _items;
};

}  // namespace framework
