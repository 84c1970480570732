#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

namespace game::model {

/// Which set of servers the client talks to.
enum class ServerType : std::int32_t { Prod = 0, Dev = 1, TimeShift = 2 };

}  // namespace game::model

template <>
struct engine::EnumNames<game::model::ServerType> {
    static constexpr std::pair<std::string_view, game::model::ServerType> VALUES[] = {
        {"Prod", game::model::ServerType::Prod},
        {"Dev", game::model::ServerType::Dev},
        {"TimeShift", game::model::ServerType::TimeShift}};
};
