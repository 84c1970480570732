#pragma once

#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/render/PictureStore.h"

namespace engine {

class Resources;

/// The pictures from the albums that the build has made, by names such as "ui/panel".
class SpriteStore {
public:
    explicit SpriteStore(PictureStore& pictures);

    /// Adds all albums of a folder. If an album exists at several scales, the smallest one that isn't below
    /// `pixelsPerUnit` is used, or else the largest.
    void AddAlbums(const std::filesystem::path& folder, float pixelsPerUnit);

    /// Lets `resources` load the sprites of all albums, and also PNG and JPEG files of the content, at one
    /// pixel per unit.
    void AddTo(Resources& resources);

    /// Null if no album contains a picture of this name.
    SpritePtr Find(const std::string& name) const;

private:
    void AddAlbum(const std::filesystem::path& listing, float scale);

    PictureStore& _pictures;
    std::unordered_map<std::string, SpritePtr> _sprites;
};

}  // namespace engine
