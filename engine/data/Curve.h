#pragma once

#include <vector>

#include "engine/data/Codec.h"

namespace engine {

/// A value that changes over time, as a cubic curve through its keys.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        /// The slopes of the curve just before and just after the key.
        float in = 0;
        float out = 0;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    /// The keys may be in any order.
    explicit Curve(std::vector<Key> keys);

    /// Returns the value at a time; 0 if there are no keys.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return _keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> _keys;
};

/// A list of keys [time, value, slope in, slope out], in order of time. The slopes may be left out, which
/// makes the curve smooth there. "linear" is short for [[0, 0], [1, 1]].
template <>
struct Codec<Curve> {
    static void Read(Curve& value, const Json& json, DataReader& reader);
    static bool IsMissing(const Curve& value) { return value.Keys().empty(); }
};

}  // namespace engine
