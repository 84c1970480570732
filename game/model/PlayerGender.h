/*
 * Numbers the two genders and pairs each with a lower-case name. `IPlayerSkin::GetGender` derives
 * the same type from the last number of a look.
 */
#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

namespace game::model {

enum class PlayerGender : std::int32_t { Male = 0, Female = 1 };

}  // namespace game::model

template <>
struct engine::EnumNames<game::model::PlayerGender> {
    using Gender = game::model::PlayerGender;
    static constexpr std::pair<std::string_view, Gender> VALUES[] = {{"male", Gender::Male},
                                                                     {"female", Gender::Female}};
};
