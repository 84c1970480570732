#pragma once

#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/render/PictureStore.h"

namespace engine {

class Resources;

/// The pictures that the build has put into albums, by names such as "ui/button".
class SpriteStore {
public:
    explicit SpriteStore(PictureStore& pictures);

    /// Makes all albums of a folder known. Of the scales it offers, the nearest one not below `pixelsPerUnit`
    /// is taken, else the largest.
    void AddAlbums(const std::filesystem::path& folder, float pixelsPerUnit);

    /// Makes sprites assets: those of the albums known by then, and whole PNG and JPEG files of the content
    /// at one pixel for a unit.
    void AddTo(Resources& resources);

    /// Null when no album has it.
    SpritePtr Find(const std::string& name) const;

private:
    void AddAlbum(const std::filesystem::path& listing, float scale);

    PictureStore& _pictures;
    std::unordered_map<std::string, SpritePtr> _sprites;
};

}  // namespace engine
