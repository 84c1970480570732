#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Json;

/// One picture of an album and where to find it there. An album is a series of PNGs in one file, so that each
/// can be read on its own.
struct AlbumEntry {
    std::string name;
    std::uint64_t offset = 0;
    std::uint64_t length = 0;
    /// The exact size in units. The PNG's size is rounded up to whole pixels.
    Vec2 size;
    Border border;
};

/// Returns the listing of an album's pictures, with eight numbers for each. It is saved next to the album or,
/// for a bundle, in the same file.
Json WriteListing(std::span<const AlbumEntry> entries);
/// Throws a DataError if the listing is damaged.
std::vector<AlbumEntry> ReadListing(const Json& listing);

}  // namespace engine
