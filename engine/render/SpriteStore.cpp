#include "engine/render/SpriteStore.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/render/SheetListing.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

/// Built sheets are called "name@scale".
struct SheetName {
    std::string sheet;
    float scale = 0;
};

std::optional<SheetName> ParseSheetName(const fs::path& listing) {
    if (listing.extension() != ".json") return std::nullopt;
    const std::string stem = listing.stem().string();
    const std::size_t at = stem.rfind('@');
    if (at == std::string::npos) return std::nullopt;
    SheetName name{.sheet = stem.substr(0, at)};
    const auto [end, why] = std::from_chars(stem.data() + at + 1, stem.data() + stem.size(), name.scale);
    if (why != std::errc() || end != stem.data() + stem.size()) return std::nullopt;
    return name;
}

bool Contains(const Pixels& sheet, const PixelRect& area) {
    return area.x >= 0 && area.y >= 0 && area.width > 0 && area.height > 0 &&
           area.width <= sheet.width - area.x && area.height <= sheet.height - area.y;
}

Pixels Cut(const Pixels& sheet, const PixelRect& area) {
    Pixels cut(area.width, area.height);
    for (int y = 0; y < area.height; ++y) {
        std::copy_n(&sheet.At(area.x, area.y + y), area.width, &cut.At(0, y));
    }
    return cut;
}

std::string Read(const fs::path& path) {
    std::string why;
    auto bytes = ReadFile(path, &why);
    if (!bytes) throw DataError(why);
    return std::move(*bytes);
}

Pixels ReadPicture(const fs::path& path) {
    const std::string bytes = Read(path);
    std::string why;
    auto pixels = DecodePicture(std::as_bytes(std::span(bytes)), &why);
    if (!pixels) throw DataError(path.string() + ": " + why);
    return std::move(*pixels);
}

}  // namespace

SpriteStore::SpriteStore(Renderer& renderer, AtlasPages& pages) : _renderer(renderer), _pages(pages) {}

void SpriteStore::LoadSheets(const fs::path& folder, float pixelsPerUnit) {
    std::map<std::string, std::map<float, fs::path>> offers;
    std::error_code why;
    for (const auto& file : fs::directory_iterator(folder, why)) {
        if (const auto name = ParseSheetName(file.path())) offers[name->sheet][name->scale] = file.path();
    }
    if (offers.empty()) log::Error("No picture sheets in " + folder.string());
    for (const auto& [sheet, scales] : offers) {
        const auto fitting = scales.lower_bound(pixelsPerUnit);
        const auto& [scale, listing] = fitting != scales.end() ? *fitting : *scales.rbegin();
        try {
            LoadSheet(listing, scale);
        } catch (const DataError& failure) {
            log::Error(failure.what());
        }
    }
}

void SpriteStore::AddTo(Resources& resources) {
    resources.AddLoader<Sprite>([this, &resources](const std::string& name) -> FinishLoading<Sprite> {
        if (const SpritePtr sprite = Find(name)) return [sprite] { return sprite; };
        const auto file = resources.FindFile(name, {".png", ".jpg", ".jpeg"});
        if (!file) return {};
        return [this, name, pixels = std::make_shared<const Pixels>(ReadPicture(*file))] {
            return MakeSprite(_renderer.CreateTexture(*pixels, name));
        };
    });
}

SpritePtr SpriteStore::Find(const std::string& name) const {
    const auto found = _sprites.find(name);
    return found != _sprites.end() ? found->second : nullptr;
}

void SpriteStore::LoadSheet(const fs::path& listing, float scale) {
    const auto entries = ReadListing(Json::Parse(Read(listing), listing.string()));
    const Pixels sheet = ReadPicture(fs::path(listing).replace_extension(".png"));
    for (const SheetEntry& entry : entries) {
        if (!Contains(sheet, entry.area)) {
            throw DataError(listing.string() + ": \"" + entry.name + "\" lies outside the sheet");
        }
        const AtlasRegion region = _pages.Add(Cut(sheet, entry.area));
        const Vec2 pixels{static_cast<float>(entry.area.width), static_cast<float>(entry.area.height)};
        const Vec2 used = entry.size * scale / pixels;
        _sprites[entry.name] =
            std::make_shared<Sprite>(Sprite{.name = entry.name,
                                            .texture = region.texture,
                                            .uvMin = region.uvMin,
                                            .uvMax = region.uvMin + (region.uvMax - region.uvMin) * used,
                                            .size = entry.size,
                                            .border = entry.border});
    }
}

}  // namespace engine
