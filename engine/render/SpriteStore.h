#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/AtlasPages.h"

namespace engine {

class Resources;

/// The pictures that the build has put on sheets, by names such as "ui/button".
class SpriteStore {
public:
    SpriteStore(Renderer& renderer, AtlasPages& pages);

    /// Loads all sheets of a folder. Of the scales it offers, the nearest one not below `pixelsPerUnit` is
    /// taken, else the largest.
    void LoadSheets(const std::filesystem::path& folder, float pixelsPerUnit);

    /// Makes sprites assets: those of the sheets loaded by then, and whole PNG and JPEG files of the content
    /// at one pixel for a unit.
    void AddTo(Resources& resources);

    /// Null when no sheet has it.
    SpritePtr Find(const std::string& name) const;

private:
    void LoadSheet(const std::filesystem::path& listing, float scale);

    Renderer& _renderer;
    AtlasPages& _pages;
    std::unordered_map<std::string, SpritePtr> _sprites;
};

}  // namespace engine
