#pragma once

#include <cstdint>
#include <string_view>

#include "engine/data/Codec.h"

namespace engine {

/// The hash of a name, which is faster to compare than the name. Names that are used often can be constants:
/// `constexpr NameHash RUN("run");`.
class NameHash {
public:
    /// Stands for "no name", which isn't the same as the hash of an empty name.
    constexpr NameHash() = default;
    constexpr NameHash(std::string_view name) : _value(14695981039346656037u) {
        for (const char c : name) _value = (_value ^ static_cast<unsigned char>(c)) * 1099511628211u;
    }
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const std::string& name) : NameHash(std::string_view(name)) {}

    constexpr bool operator==(const NameHash&) const = default;

private:
    std::uint64_t _value = 0;
};

/// Data contains the name, not its hash.
template <>
struct Codec<NameHash> {
    static void Read(NameHash& value, const Json& json, DataReader& reader) {
        std::string name;
        Codec<std::string>::Read(name, json, reader);
        value = name;
    }
};

}  // namespace engine
