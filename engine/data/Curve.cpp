/*
 * Evaluates a curve through keys with cubic Hermite interpolation, and reads such curves from
 * JSON. The constructor sorts the keys by time, which the binary search in `At` needs.
 */
#include "engine/data/Curve.h"

#include <algorithm>
#include <array>
#include <span>

namespace engine {

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
    // Stable, so keys with equal times keep their order and form a jump; at that time, `At`
    // returns the last one's value.
    std::ranges::stable_sort(_keys, {}, &Key::time);
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    // The first key strictly later than `time`, so `span` below can't be 0.
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
    if (next == _keys.begin()) return _keys.front().value;
    if (next == _keys.end()) return _keys.back().value;
    const Key& from = *std::prev(next);
    const Key& to = *next;

    const float span = to.time - from.time;
    const float t = (time - from.time) / span;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time, hence the factor `span`.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.out +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * span * to.in;
}

void Codec<Curve>::Read(Curve& value, const Json& json, DataReader& reader) {
    if (json.AsText() && *json.AsText() == "linear") {
        value = Curve({{0, 0, 1, 1}, {1, 1, 1, 1}});
        return;
    }
    const int errors = reader.ErrorCount();
    if (!json.Is(Json::Kind::List)) return reader.Error(json, "expected the keys of a curve");
    std::vector<Curve::Key> keys;
    for (const Json& item : json.Items()) {
        std::array<float, 4> n{};
        const std::size_t count = item.Items().size() == 2 ? 2 : 4;
        reader.ReadNumbers(item, std::span(n).first(count));
        if (!keys.empty() && n[0] < keys.back().time) reader.Error(item, "keys must be in order of time");
        keys.push_back({n[0], n[1], n[2], n[3]});
    }
    if (reader.ErrorCount() != errors) return;

    const auto slope = [&](std::size_t a, std::size_t b) {
        const float span = keys[b].time - keys[a].time;
        return span > 0 ? (keys[b].value - keys[a].value) / span : 0;
    };
    // Runs after all keys are read, because a slope needs the following key. Keys (0, 0), (1, 2)
    // and (3, 3) without slopes get 2, 1 and 0.5; a single key gets 0.
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (json.Items()[i].Items().size() == 2)
            keys[i].in = keys[i].out = slope(i > 0 ? i - 1 : 0, std::min(i + 1, keys.size() - 1));
    value = Curve(std::move(keys));
}

}  // namespace engine
