/*
 * Keeps sprites by name and gets their pictures from albums or single files. Listings are read as
 * soon as a folder is added, but the picture data is read and decoded only in the functions handed
 * to the picture store. The loader looks among the album sprites first and then for a file. It
 * holds a pointer to this store, which must therefore outlive its use.
 */
#include "engine/render/SpriteStore.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <map>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/render/AlbumListing.h"
#include "engine/render/PictureFile.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

/// The parts of an album's file name, which is "name@scale".
struct AlbumName {
    std::string album;
    float scale = 0;
};

std::optional<AlbumName> ParseAlbumName(const fs::path& listing) {
    if (listing.extension() != ".json") return std::nullopt;
    const std::string stem = listing.stem().string();
    const std::size_t at = stem.rfind('@');
    if (at == std::string::npos) return std::nullopt;
    AlbumName name{.album = stem.substr(0, at)};
    const auto [end, why] = std::from_chars(stem.data() + at + 1, stem.data() + stem.size(), name.scale);
    // The number must fill the rest of the name: "ui@2x" is rejected because parsing stops at the
    // x.
    if (why != std::errc() || end != stem.data() + stem.size()) return std::nullopt;
    return name;
}

std::string Read(const fs::path& path) {
    std::string why;
    auto bytes = ReadFile(path, &why);
    if (!bytes) throw DataError(why);
    return std::move(*bytes);
}

Pixels ReadFromAlbum(const fs::path& album, const AlbumEntry& entry) {
    std::ifstream file(album, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(entry.offset));
    std::string bytes(entry.length, '\0');
    // Also fails if the album couldn't be opened or ends too early, so incomplete data isn't
    // decoded.
    if (!file.read(bytes.data(), static_cast<std::streamsize>(entry.length)))
        throw DataError(album.string() + ": \"" + entry.name + "\" can't be read");
    return DecodeOrThrow(bytes, album.string());
}

}  // namespace

SpriteStore::SpriteStore(PictureStore& pictures) : _pictures(pictures) {}

void SpriteStore::AddAlbums(const fs::path& folder, float pixelsPerUnit) {
    std::map<std::string, std::map<float, fs::path>> offers;
    std::error_code why;
    // With the error code, a missing folder gives an empty loop instead of an exception and ends
    // in the message below.
    for (const auto& file : fs::directory_iterator(folder, why)) {
        if (const auto name = ParseAlbumName(file.path())) offers[name->album][name->scale] = file.path();
    }
    if (offers.empty()) log::Error("There are no picture albums in " + folder.string());
    for (const auto& [album, scales] : offers) {
        // With scales 1, 2 and 3, a wish for 1.5 picks 2 and a wish for 4 falls back to 3. Each
        // inner map has at least one scale, so `rbegin` is valid.
        const auto fitting = scales.lower_bound(pixelsPerUnit);
        const auto& [scale, listing] = fitting != scales.end() ? *fitting : *scales.rbegin();
        // Caught for each album, so that a damaged one doesn't keep the others from being added.
        try {
            AddAlbum(listing, scale);
        } catch (const DataError& failure) {
            log::Error(failure.what());
        }
    }
}

void SpriteStore::AddTo(Resources& resources) {
    resources.AddLoader<Sprite>([this](Resources& content, const std::string& name) -> FinishLoading<Sprite> {
        if (const SpritePtr sprite = Find(name)) return [sprite] { return sprite; };
        const auto file = content.FindFile(name, {".png", ".jpg", ".jpeg"});
        if (!file) return {};
        const std::string bytes = Read(*file);
        std::string why;
        const auto pixels = ReadPictureSize(std::as_bytes(std::span(bytes)), &why);
        if (!pixels) throw DataError(file->string() + ": " + why);
        const Vec2 size{static_cast<float>(pixels->width), static_cast<float>(pixels->height)};
        // Captures the path and not the bytes, so the file's content isn't kept in memory until
        // the picture is decoded.
        return [this, name, file = *file, size] {
            auto picture = _pictures.Add([file] { return DecodeFile(file); });
            return std::make_shared<Sprite>(
                Sprite{.name = name, .picture = std::move(picture), .size = size});
        };
    });
}

SpritePtr SpriteStore::Find(const std::string& name) const {
    const auto found = _sprites.find(name);
    return found != _sprites.end() ? found->second : nullptr;
}

void SpriteStore::AddAlbum(const fs::path& listing, float scale) {
    const fs::path album = fs::path(listing).replace_extension(".album");
    for (AlbumEntry& entry : ReadListing(Json::Parse(Read(listing), listing.string()))) {
        // The function copies `entry` because the list is gone when it runs. An entry of 10 units
        // at scale 2 is announced as 20 pixels. A name that already exists is replaced.
        _sprites[entry.name] = std::make_shared<Sprite>(Sprite{
            .name = entry.name,
            .picture =
                _pictures.Add([album, entry] { return ReadFromAlbum(album, entry); }, entry.size * scale),
            .size = entry.size,
            .border = entry.border});
    }
}

}  // namespace engine
