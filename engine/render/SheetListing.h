#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

class Json;

/// Where a sheet holds one of its pictures.
struct SheetEntry {
    std::string name;
    PixelRect area;
    /// The exact size in units; the area is rounded up to whole pixels.
    Vec2 size;
    Border border;
};

/// What stands in the file beside a sheet: ten numbers for each picture.
Json WriteListing(std::span<const SheetEntry> entries);
/// Throws a DataError where the listing is damaged.
std::vector<SheetEntry> ReadListing(const Json& listing);

}  // namespace engine
