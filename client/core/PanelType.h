/*
 * Turns one list of panels into both an enumeration and a table of its names, by including the
 * list twice with different definitions of `PANEL`.
 */
#pragma once

#include <cstdint>

#include "engine/data/EnumNames.h"

namespace client {

/// The panels are listed in PanelTypes.inc.
enum class PanelType : std::int32_t {
#define PANEL(name, number) name = number,
#include "client/core/PanelTypes.inc"
#undef PANEL
};

}  // namespace client

template <>
struct engine::EnumNames<client::PanelType> {
    static constexpr std::pair<std::string_view, client::PanelType> VALUES[] = {
#define PANEL(name, number) {#name, client::PanelType::name},
#include "client/core/PanelTypes.inc"
#undef PANEL
    };
};
