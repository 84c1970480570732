#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"
#include "engine/render/AlbumListing.h"

namespace engine {

/// The extension of bundle files, without the dot.
inline constexpr std::string_view BUNDLE_EXTENSION = "bundle";

/// The contents of a bundle file: a short header, then compressed JSON data, then an album of pictures.
struct BundleFile {
    /// The names of the objects that the bundle is made for: "main" first, if it exists, then the others by
    /// name. Everything else in it is a part of these.
    std::vector<std::string> objects;
    /// Templates, settings and other JSON assets by path.
    Json data = Json::Object();
    std::vector<AlbumEntry> pictures;
    /// Pixels per unit of the pictures.
    float scale = 1;
    /// The bytes that contain the pictures as PNGs, at the offsets that `pictures` gives. After `Read` these
    /// are the bytes of the whole file.
    std::shared_ptr<const std::string> album;

    std::string Write() const;
    /// Throws a DataError that begins with `name` if the file is damaged, but doesn't check the PNGs in it.
    /// Safe on any thread.
    static BundleFile Read(std::string bytes, const std::string& name);
};

}  // namespace engine
