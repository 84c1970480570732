#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"
#include "engine/render/AlbumListing.h"

namespace engine {

/// Bundles' files end in a dot and this.
inline constexpr std::string_view BUNDLE_EXTENSION = "bundle";

/// What the file of a bundle holds: a short head, then its data as packed JSON, then an album of pictures.
struct BundleFile {
    /// What it was made to carry, in order. The rest are parts of these.
    std::vector<std::string> objects;
    /// Templates and settings by path.
    Json data = Json::Object();
    std::vector<AlbumEntry> pictures;
    /// Pixels in a unit.
    float scale = 1;
    /// The pictures as PNGs, where the entries say, in the bytes of the whole file when it was read.
    std::shared_ptr<const std::string> album;

    std::string Write() const;
    /// `name` is for errors. Throws a DataError for a damaged file. On any thread.
    static BundleFile Read(std::string bytes, const std::string& name);
};

}  // namespace engine
