#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Json;

/// Where an album holds one of its pictures: a file of PNGs one after the other, so that each can be read
/// alone.
struct AlbumEntry {
    std::string name;
    std::uint64_t offset = 0;
    std::uint64_t length = 0;
    /// The exact size in units; the picture's is rounded up to whole pixels.
    Vec2 size;
    Border border;
};

/// What stands in the file beside an album: eight numbers for each picture.
Json WriteListing(std::span<const AlbumEntry> entries);
/// Throws a DataError where the listing is damaged.
std::vector<AlbumEntry> ReadListing(const Json& listing);

}  // namespace engine
