#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// A picture in memory: rows from the top, 8-bit RGBA, not premultiplied.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<Color32> data;

    Pixels() = default;
    Pixels(int w, int h, Color32 fill = {0, 0, 0, 0})
        : width(w), height(h), data(static_cast<std::size_t>(w) * static_cast<std::size_t>(h), fill) {}

    Color32& At(int x, int y) {
        return data[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
                    static_cast<std::size_t>(x)];
    }
    const Color32& At(int x, int y) const { return const_cast<Pixels*>(this)->At(x, y); }
};

/// The longest side in pixels that DecodePicture accepts. Even a small file can claim to contain gigabytes.
constexpr int MAX_PICTURE_SIDE = 4096;

struct PictureSize {
    int width = 0;
    int height = 0;
};

/// Reads the size from the header of a PNG or JPEG file, which takes almost no time. Reports errors like
/// DecodePicture.
std::optional<PictureSize> ReadPictureSize(std::span<const std::byte> file, std::string* error = nullptr);

/// Decodes a PNG or JPEG. If that fails, returns nothing and sets `error` to the reason. Safe on any thread.
std::optional<Pixels> DecodePicture(std::span<const std::byte> file, std::string* error = nullptr);

/// Scales a picture by taking the nearest old pixel for each new one. `pixels` must not be empty.
Pixels Resized(const Pixels& pixels, int width, int height);
/// Scales a picture to half its width and height. Each new pixel is the average of four old ones.
Pixels Halved(const Pixels& pixels);

std::vector<std::byte> EncodePng(const Pixels& pixels);

/// Saves a picture as a PNG. Other code sees either the old file at `path` or the complete new one.
bool SavePng(const Pixels& pixels, const std::filesystem::path& path, std::string* error = nullptr);

}  // namespace engine
