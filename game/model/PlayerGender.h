#pragma once

#include <cstdint>

namespace game::model {

enum class PlayerGender : std::int32_t { Male = 0, Female = 1 };

}  // namespace game::model
