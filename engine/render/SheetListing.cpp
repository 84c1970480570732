/*
 * Converts sheet entries to a JSON object and back, with the picture's name as the key. Both
 * directions depend on the same order of numbers: area, size, then the border as left, top, right,
 * bottom.
 */
#include "engine/render/SheetListing.h"

#include <algorithm>
#include <array>

#include "engine/data/Json.h"

namespace engine {

Json WriteListing(std::span<const SheetEntry> entries) {
    Json listing = Json::Object();
    for (const auto& [name, area, size, border] : entries) {
        listing.Set(name, Json::List({area.x, area.y, area.width, area.height, size.x, size.y, border.left,
                                      border.top, border.right, border.bottom}));
    }
    return listing;
}

std::vector<SheetEntry> ReadListing(const Json& listing) {
    if (!listing.Is(Json::Kind::Object)) throw DataError(listing.Place() + ": not an object");
    std::vector<SheetEntry> entries;
    for (const auto& [name, value] : listing.Members()) {
        std::array<float, 10> n{};
        // Has to come before the transform, which writes to `n` without a bounds check and
        // dereferences each number.
        if (value.Items().size() != n.size() || !std::ranges::all_of(value.Items(), &Json::IsNumber)) {
            throw DataError(value.Place() + ": \"" + name + "\" needs ten numbers");
        }
        std::ranges::transform(value.Items(), n.begin(),
                               [](const Json& number) { return static_cast<float>(*number.AsFloat()); });
        // The list stores top before right, but the initialiser names right first, hence the
        // indices 6, 8, 7, 9.
        entries.push_back({.name = name,
                           .area = {static_cast<int>(n[0]), static_cast<int>(n[1]), static_cast<int>(n[2]),
                                    static_cast<int>(n[3])},
                           .size = {n[4], n[5]},
                           .border = {.left = n[6], .right = n[8], .top = n[7], .bottom = n[9]}});
    }
    return entries;
}

}  // namespace engine
