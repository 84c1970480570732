/*
 * Converts album entries to and from a JSON object that maps each picture's name to a flat list of
 * eight numbers. The numbers carry no labels, so both functions depend on the same order: offset,
 * length, width, height, then the left, top, right and bottom border.
 */
#include "engine/render/AlbumListing.h"

#include <algorithm>
#include <array>

#include "engine/data/Json.h"

namespace engine {

Json WriteListing(std::span<const AlbumEntry> entries) {
    Json listing = Json::Object();
    for (const auto& [name, offset, length, size, border] : entries) {
        listing.Set(name, Json::List({offset, length, size.x, size.y, border.left, border.top, border.right,
                                      border.bottom}));
    }
    return listing;
}

std::vector<AlbumEntry> ReadListing(const Json& listing) {
    if (!listing.Is(Json::Kind::Object)) throw DataError(listing.Place() + ": not an object");
    std::vector<AlbumEntry> entries;
    for (const auto& [name, value] : listing.Members()) {
        const std::vector<Json>& items = value.Items();
        // The count is checked before any item is read, so a short list leads to the error below
        // instead of a read past its end.
        const bool isComplete = items.size() == 8 && std::ranges::all_of(items, &Json::IsNumber);
        const auto offset = isComplete ? items[0].AsInteger<std::uint64_t>() : std::nullopt;
        const auto length = isComplete ? items[1].AsInteger<std::uint64_t>() : std::nullopt;
        if (!offset || !length)
            throw DataError(value.Place() + ": \"" + name +
                            "\" needs an offset, a length and six more numbers");
        std::array<float, 6> n{};
        std::ranges::transform(items.begin() + 2, items.end(), n.begin(),
                               [](const Json& number) { return static_cast<float>(*number.AsFloat()); });
        // The list stores top before right, but the initialisers name right first. That is why the
        // indices run 2, 4, 3, 5.
        entries.push_back({.name = name,
                           .offset = *offset,
                           .length = *length,
                           .size = {n[0], n[1]},
                           .border = {.left = n[2], .right = n[4], .top = n[3], .bottom = n[5]}});
    }
    return entries;
}

}  // namespace engine
