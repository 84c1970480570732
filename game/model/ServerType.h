#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

namespace game::model {

/// The set of servers that the client connects to.
enum class ServerType : std::int32_t { Prod = 0, Dev = 1, TimeShift = 2 };

}  // namespace game::model

template <>
struct engine::EnumNames<game::model::ServerType> {
    static constexpr std::pair<std::string_view, game::model::ServerType> VALUES[] = {
        {"Prod", game::model::ServerType::Prod},
        {"Dev", game::model::ServerType::Dev},
        {"TimeShift", game::model::ServerType::TimeShift}};
};
