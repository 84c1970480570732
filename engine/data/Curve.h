#pragma once

#include <vector>

#include "engine/data/Codec.h"

namespace engine {

/// A value over time, drawn by hand: cubic pieces through its keys. Before the first and after the last key
/// it stays as it is there.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        /// Slopes towards the key and away from it.
        float in = 0;
        float out = 0;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    /// The keys in any order.
    explicit Curve(std::vector<Key> keys);

    /// 0 without keys.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return _keys; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> _keys;
};

/// A list of keys [time, value, slope in, slope out]. Without slopes a key is passed smoothly; "linear"
/// stands for
/// [[0, 0], [1, 1]].
template <>
struct Codec<Curve> {
    static void Read(Curve& value, const Json& json, DataReader& reader);
    static bool IsMissing(const Curve& value) { return value.Keys().empty(); }
};

}  // namespace engine
