/*
 * Looks up a table's field by its JSON key: first an exact match among all fields, then one that
 * ignores case.
 */
#include "framework/databinding/NodeTable.h"

#include "framework/core/StringExtensions.h"

namespace framework {

const NodeTable::Field* NodeTable::Find(std::string_view key, std::size_t& next) const {
    // Item and client-side fields have empty keys, so an empty member name must not match them.
    if (key.empty()) return nullptr;
    const auto find = [&](const auto& isKey) -> const Field* {
        for (std::size_t i = 0; i < _fields.size(); ++i) {
            if (next >= _fields.size()) next = 0;
            const Field& field = _fields[next++];
            if (isKey(field.key)) return &field;
        }
        return nullptr;
    };
    if (const Field* const exact = find([&](std::string_view known) { return known == key; })) return exact;
    return find([&](std::string_view known) { return StringExtensions::EqualsIgnoringCase(known, key); });
}

}  // namespace framework
