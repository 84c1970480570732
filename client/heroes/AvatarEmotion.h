/*
 * Defines a figure's emotions as fixed numbers and pairs each of them with a lower-case name.
 */
#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

namespace client {

/// The values must match those in the figures' animators.
enum class AvatarEmotion : std::int32_t {
    Normal = 0,
    Scared = 1,
    Crying = 2,
    Happy = 3,
    Angry = 4,
    Surprised = 5,
    Tired = 6,
    Happy2 = 7,
    Scared2 = 8,
    Sad = 9,
    Flexing = 10,
};

}  // namespace client

// This stands outside `client` because a template can only be specialised in a namespace that
// encloses it.
template <>
struct engine::EnumNames<client::AvatarEmotion> {
    using Emotion = client::AvatarEmotion;
    // The compiler doesn't check that this table is complete, so a new emotion must be added here
    // too.
    static constexpr std::pair<std::string_view, Emotion> VALUES[] = {
        {"normal", Emotion::Normal}, {"scared", Emotion::Scared},  {"crying", Emotion::Crying},
        {"happy", Emotion::Happy},   {"angry", Emotion::Angry},    {"surprised", Emotion::Surprised},
        {"tired", Emotion::Tired},   {"happy2", Emotion::Happy2},  {"scared2", Emotion::Scared2},
        {"sad", Emotion::Sad},       {"flexing", Emotion::Flexing}};
};
