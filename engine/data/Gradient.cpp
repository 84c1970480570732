/*
 * Samples a gradient by interpolating its colour and alpha keys separately, and reads one from
 * JSON. The constructor sorts both lists, which the binary search in Between depends on.
 */
#include "engine/data/Gradient.h"

#include <algorithm>
#include <span>

namespace engine {

namespace {

/// Interpolates between the keys' values at a time. Returns `none` if there are no keys.
template <class Key, class Value, class Mix>
Value Between(const std::vector<Key>& keys, float time, Value Key::*value, Value none, Mix mix) {
    if (keys.empty()) return none;
    // Finds the first key later than `time`, so a key exactly at `time` is the one before it.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    const Key& from = *std::prev(next);
    // Here from.time <= time < next->time, so the divisor can't be zero. Keys at 0 and 0.5 give
    // 0.25 / 0.5 = 0.5 for the time 0.25.
    return mix(from.*value, (*next).*value, (time - from.time) / (next->time - from.time));
}

}  // namespace

Gradient::Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas)
    : _colors(std::move(colors)), _alphas(std::move(alphas)) {
    // Stable, because the order of keys with equal times matters: the curve runs to the first and
    // jumps to the last.
    std::ranges::stable_sort(_colors, {}, &ColorKey::time);
    std::ranges::stable_sort(_alphas, {}, &AlphaKey::time);
}

Color Gradient::At(float time) const {
    const Color color = Between(_colors, time, &ColorKey::color, Color(), Color::Lerp);
    const float alpha = Between(_alphas, time, &AlphaKey::alpha, 1.0f,
                                [](float from, float to, float t) { return from + (to - from) * t; });
    return color.WithAlpha(alpha);
}

void Codec<Gradient>::Read(Gradient& value, const Json& json, DataReader& reader) {
    const int errors = reader.ErrorCount();
    const std::span<const Json> items =
        json.Is(Json::Kind::List) ? std::span(json.Items()) : std::span(&json, 1);
    std::vector<Gradient::ColorKey> colors;
    std::vector<Gradient::AlphaKey> alphas;
    for (std::size_t i = 0; i < items.size(); ++i) {
        // Three colours get the times 0, 0.5 and 1. A single one gets 0, which avoids dividing by
        // zero.
        float time = items.size() > 1 ? static_cast<float>(i) / static_cast<float>(items.size() - 1) : 0;
        const bool hasTime = items[i].Items().size() == 2;
        if (hasTime) Codec<float>::Read(time, items[i].Items()[0], reader);
        Color color;
        Codec<Color>::Read(color, hasTime ? items[i].Items()[1] : items[i], reader);
        colors.push_back({time, color});
        // At ignores the alpha in colour keys, so it needs a key of its own.
        alphas.push_back({time, color.a});
    }
    // After an error, `value` keeps what it had.
    if (reader.ErrorCount() == errors) value = Gradient(std::move(colors), std::move(alphas));
}

}  // namespace engine
