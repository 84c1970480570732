#include "engine/render/Pixels.h"

#include <SDL_image.h>

#include <memory>
#include <string_view>

#include "engine/core/Files.h"

namespace engine {
namespace {

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// The JPEG reader fills up what is missing with grey and reports success. The last scan of a complete file
/// is followed by an end mark.
bool IsCutShort(std::span<const std::byte> jpeg) {
    const std::string_view bytes(reinterpret_cast<const char*>(jpeg.data()), jpeg.size());
    const std::size_t lastScan = bytes.rfind("\xFF\xDA");
    return lastScan == std::string_view::npos || bytes.find("\xFF\xD9", lastScan) == std::string_view::npos;
}

int BigEndian(std::span<const std::byte> bytes) {
    int value = 0;
    for (const std::byte byte : bytes) value = value << 8 | std::to_integer<int>(byte);
    return value;
}

/// The longer side by the file's head: known before anything is decoded. 0 where the head makes no sense.
int LongerSide(std::span<const std::byte> file, bool isJpeg) {
    if (!isJpeg) {
        constexpr std::size_t WIDTH = 16, END = 24;
        if (file.size() < END) return 0;
        // Sizes beyond 31 bits are invalid, and negative here.
        const int width = BigEndian(file.subspan(WIDTH, 4));
        const int height = BigEndian(file.subspan(WIDTH + 4, 4));
        return std::min(width, height) <= 0 ? 0 : std::max(width, height);
    }
    // Segments of a mark, a length and content. The frame's begins with its precision, height and width.
    for (std::size_t at = 2; at + 9 <= file.size() && file[at] == std::byte{0xFF};) {
        const int mark = std::to_integer<int>(file[at + 1]);
        const bool isFrame = mark >= 0xC0 && mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC;
        if (isFrame) return std::max(BigEndian(file.subspan(at + 5, 2)), BigEndian(file.subspan(at + 7, 2)));
        const bool isPadding = mark == 0xFF;
        at += isPadding ? 1 : 2 + static_cast<std::size_t>(BigEndian(file.subspan(at + 2, 2)));
    }
    return 0;
}

}  // namespace

std::optional<Pixels> DecodePicture(std::span<const std::byte> file, std::string* error) {
    // The library counts its users without a lock.
    static const int LOADED = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    (void)LOADED;

    const auto fail = [error](std::string why) {
        if (error) *error = std::move(why);
        return std::nullopt;
    };
    if (file.empty()) return fail("the file is empty");

    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    const bool isJpeg = IMG_isJPG(stream.get());
    if (!isJpeg && !IMG_isPNG(stream.get())) return fail("neither a PNG nor a JPEG picture");
    if (isJpeg && IsCutShort(file)) return fail("the JPEG picture is cut short");

    const int side = LongerSide(file, isJpeg);
    if (side == 0) return fail("damaged picture: it has no size");
    if (side > MAX_PICTURE_SIDE) return fail("too large: a side has " + std::to_string(side) + " pixels");

    const SurfacePtr decoded(isJpeg ? IMG_LoadJPG_RW(stream.get()) : IMG_LoadPNG_RW(stream.get()),
                             SDL_FreeSurface);
    if (!decoded) return fail(std::string("damaged picture: ") + SDL_GetError());
    const SurfacePtr surface(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0),
                             SDL_FreeSurface);
    if (!surface) return fail(SDL_GetError());

    Pixels pixels(surface->w, surface->h);
    SDL_ConvertPixels(surface->w, surface->h, SDL_PIXELFORMAT_RGBA32, surface->pixels, surface->pitch,
                      SDL_PIXELFORMAT_RGBA32, pixels.data.data(), surface->w * 4);
    return pixels;
}

Pixels Resized(const Pixels& pixels, int width, int height) {
    Pixels resized(width, height);
    const auto nearest = [](int i, int size, int oldSize) { return (2 * i + 1) * oldSize / (2 * size); };
    for (int y = 0; y < height; ++y) {
        const int row = nearest(y, height, pixels.height);
        for (int x = 0; x < width; ++x) resized.At(x, y) = pixels.At(nearest(x, width, pixels.width), row);
    }
    return resized;
}

std::vector<std::byte> EncodePng(const Pixels& pixels) {
    const std::size_t raw = pixels.data.size() * 4;
    std::vector<std::byte> file(raw + raw / 100 + static_cast<std::size_t>(pixels.height) + 4096);
    const SurfacePtr surface(
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Color32*>(pixels.data.data()), pixels.width,
                                           pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    if (!surface || IMG_SavePNG_RW(surface.get(), stream.get(), 0) != 0) return {};
    file.resize(static_cast<std::size_t>(SDL_RWtell(stream.get())));
    return file;
}

bool SavePng(const Pixels& pixels, const std::filesystem::path& path, std::string* error) {
    const std::vector<std::byte> file = EncodePng(pixels);
    if (!file.empty()) {
        return WriteFile(path, {reinterpret_cast<const char*>(file.data()), file.size()}, error);
    }
    if (error) *error = path.string() + ": " + SDL_GetError();
    return false;
}

}  // namespace engine
