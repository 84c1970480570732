#include "engine/render/Pixels.h"

#include <SDL_image.h>
#include <zlib.h>

#include <cstring>
#include <memory>
#include <string_view>

#include "engine/core/Files.h"

namespace engine {
namespace {

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::string_view AsText(std::span<const std::byte> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

/// Whether the end of the file is missing. The JPEG reader fills the missing part with grey and reports
/// success. In a complete file, an end marker follows the last scan.
bool IsJpegCutShort(std::span<const std::byte> jpeg) {
    const std::string_view bytes = AsText(jpeg);
    const std::size_t lastScan = bytes.rfind("\xFF\xDA");
    return lastScan == std::string_view::npos || bytes.find("\xFF\xD9", lastScan) == std::string_view::npos;
}

/// Whether the file has far more scans than the ten or so that other programs write. Each scan covers the
/// whole picture, however few bytes it has, so decoding a small file could keep a thread busy for an hour.
bool HasTooManyScans(std::span<const std::byte> jpeg) {
    constexpr int MOST_SCANS = 100;
    const std::string_view bytes = AsText(jpeg);
    int scans = 0;
    for (std::size_t at = 0; (at = bytes.find("\xFF\xDA", at)) != std::string_view::npos; at += 2) ++scans;
    return scans > MOST_SCANS;
}

constexpr std::string_view PNG_START = "\x89PNG\r\n\x1A\n";

int BigEndian(std::span<const std::byte> bytes) {
    int value = 0;
    for (const std::byte byte : bytes) value = value << 8 | std::to_integer<int>(byte);
    return value;
}

std::string BigEndian(std::uint32_t value) {
    std::string bytes;
    for (const int shift : {24, 16, 8, 0}) bytes += static_cast<char>(value >> shift);
    return bytes;
}

/// Returns a chunk of a PNG file: its length, its name, its content and a checksum.
std::string Chunk(std::string_view name, std::string_view content) {
    const std::string checked = std::string(name).append(content);
    const auto checksum =
        crc32(0, reinterpret_cast<const Bytef*>(checked.data()), static_cast<uInt>(checked.size()));
    return BigEndian(static_cast<std::uint32_t>(content.size())) + checked +
           BigEndian(static_cast<std::uint32_t>(checksum));
}

/// Whether the end of the file is missing. The PNG reader doesn't notice this and goes on with the data that
/// it read last, sometimes forever.
bool IsPngCutShort(std::span<const std::byte> png) {
    // The bytes of a chunk apart from its content: a length, a name and a checksum.
    constexpr std::uint64_t FRAME = 12;
    for (std::uint64_t at = 8; at + FRAME <= png.size();) {
        if (AsText(png.subspan(at + 4, 4)) == "IEND") return false;
        at += FRAME + static_cast<std::uint32_t>(BigEndian(png.subspan(at, 4)));
    }
    return true;
}

/// Reads the size from the file's header. Nothing if the header makes no sense.
std::optional<PictureSize> FindSize(std::span<const std::byte> file, bool isJpeg) {
    const auto size = [&](std::size_t width, std::size_t height, std::size_t bytes) {
        // Sizes of more than 31 bits are invalid, and become negative here.
        const PictureSize found{BigEndian(file.subspan(width, bytes)),
                                BigEndian(file.subspan(height, bytes))};
        return std::min(found.width, found.height) > 0 ? std::optional(found) : std::nullopt;
    };
    if (!isJpeg) return file.size() < 24 ? std::nullopt : size(16, 20, 4);
    // The file consists of segments with a marker, a length and content. The content of the frame segment
    // begins with precision, height and width.
    for (std::size_t at = 2; at + 9 <= file.size() && file[at] == std::byte{0xFF};) {
        const int mark = std::to_integer<int>(file[at + 1]);
        const bool isFrame = mark >= 0xC0 && mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC;
        if (isFrame) return size(at + 7, at + 5, 2);
        const bool isPadding = mark == 0xFF;
        at += isPadding ? 1 : 2 + static_cast<std::size_t>(BigEndian(file.subspan(at + 2, 2)));
    }
    return std::nullopt;
}

bool IsJpeg(std::span<const std::byte> file) {
    return file.size() > 2 && file[0] == std::byte{0xFF} && file[1] == std::byte{0xD8};
}

bool IsPng(std::span<const std::byte> file) {
    return AsText(file).starts_with(PNG_START);
}

/// Frees SDL's last error message for a thread when that thread ends. SDL does this only for threads that it
/// has created.
struct ThreadEnd {
    ~ThreadEnd() { SDL_TLSCleanup(); }
};

/// Makes it safe to decode pictures on several threads. SDL_image counts its users without a lock, so it is
/// initialised once, before the first picture. SDL shares one description of each pixel format between all
/// pictures. The additional references to the usual ones make sure that no thread frees a description while
/// another reads it.
void PrepareLibrary() {
    static const bool IS_READY = [] {
        IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
        for (const auto format : {SDL_PIXELFORMAT_RGBA32, SDL_PIXELFORMAT_RGB24}) SDL_AllocFormat(format);
        return true;
    }();
    (void)IS_READY;
    thread_local const ThreadEnd END;
    (void)END;
}

}  // namespace

std::optional<PictureSize> ReadPictureSize(std::span<const std::byte> file, std::string* error) {
    const auto fail = [error](std::string why) {
        if (error) *error = std::move(why);
        return std::nullopt;
    };
    if (file.empty()) return fail("the file is empty");
    const bool isJpeg = IsJpeg(file);
    if (!isJpeg && !IsPng(file)) return fail("neither a PNG nor a JPEG picture");
    const auto size = FindSize(file, isJpeg);
    if (!size) return fail("damaged picture: it has no size");
    const int side = std::max(size->width, size->height);
    if (side > MAX_PICTURE_SIDE) return fail("too large: a side has " + std::to_string(side) + " pixels");
    return size;
}

std::optional<Pixels> DecodePicture(std::span<const std::byte> file, std::string* error) {
    PrepareLibrary();

    const auto fail = [error](std::string why) {
        if (error) *error = std::move(why);
        return std::nullopt;
    };
    if (!ReadPictureSize(file, error)) return std::nullopt;
    const bool isJpeg = IsJpeg(file);
    if (isJpeg ? IsJpegCutShort(file) : IsPngCutShort(file)) return fail("the picture is cut short");
    if (isJpeg && HasTooManyScans(file)) return fail("damaged picture: it has too many scans");

    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    const SurfacePtr decoded(isJpeg ? IMG_LoadJPG_RW(stream.get()) : IMG_LoadPNG_RW(stream.get()),
                             SDL_FreeSurface);
    if (!decoded) return fail(std::string("damaged picture: ") + SDL_GetError());
    // Most pictures have this format. Others may have a palette or a colour that means transparent.
    const bool isReady = decoded->format->format == SDL_PIXELFORMAT_RGBA32;
    const SurfacePtr converted(
        isReady ? nullptr : SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0),
        SDL_FreeSurface);
    const SDL_Surface* const surface = isReady ? decoded.get() : converted.get();
    if (!surface) return fail(SDL_GetError());

    Pixels pixels(surface->w, surface->h);
    for (int y = 0; y < pixels.height; ++y) {
        const auto* row = static_cast<const std::byte*>(surface->pixels) + std::ptrdiff_t{y} * surface->pitch;
        std::memcpy(&pixels.At(0, y), row, static_cast<std::size_t>(pixels.width) * sizeof(Color32));
    }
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

Pixels Halved(const Pixels& pixels) {
    Pixels half(std::max(1, pixels.width / 2), std::max(1, pixels.height / 2));
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            int red = 0, green = 0, blue = 0, alpha = 0;
            for (const int corner : {0, 1, 2, 3}) {
                const Color32 old = pixels.At(std::min(2 * x + corner % 2, pixels.width - 1),
                                              std::min(2 * y + corner / 2, pixels.height - 1));
                // The more transparent a pixel is, the less its colour counts.
                red += old.r * old.a;
                green += old.g * old.a;
                blue += old.b * old.a;
                alpha += old.a;
            }
            if (alpha > 0) half.At(x, y) = Color32(red / alpha, green / alpha, blue / alpha, alpha / 4);
        }
    }
    return half;
}

std::vector<std::byte> EncodePng(const Pixels& pixels) {
    if (pixels.data.empty()) return {};
    const std::size_t rowSize = static_cast<std::size_t>(pixels.width) * sizeof(Color32);
    std::string rows;
    rows.reserve((rowSize + 1) * static_cast<std::size_t>(pixels.height));
    for (int y = 0; y < pixels.height; ++y) {
        // Each row begins with the number of its filter. Drawings without filters are decoded three times as
        // fast, and their files are smaller.
        rows += '\0';
        rows.append(reinterpret_cast<const char*>(&pixels.At(0, y)), rowSize);
    }
    uLongf length = compressBound(rows.size());
    std::string packed(length, '\0');
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &length,
                 reinterpret_cast<const Bytef*>(rows.data()), rows.size()) != Z_OK)
        return {};
    packed.resize(length);
    // 8 bits for each of red, green, blue and alpha.
    const std::string format{8, 6, 0, 0, 0};
    const std::string file =
        std::string(PNG_START) +
        Chunk("IHDR", BigEndian(static_cast<std::uint32_t>(pixels.width)) +
                          BigEndian(static_cast<std::uint32_t>(pixels.height)) + format) +
        Chunk("IDAT", packed) + Chunk("IEND", "");
    const auto bytes = std::as_bytes(std::span(file));
    return {bytes.begin(), bytes.end()};
}

bool SavePng(const Pixels& pixels, const std::filesystem::path& path, std::string* error) {
    const std::vector<std::byte> file = EncodePng(pixels);
    if (!file.empty()) {
        return WriteFile(path, {reinterpret_cast<const char*>(file.data()), file.size()}, error);
    }
    if (error) *error = path.string() + ": the picture can't be saved as a PNG";
    return false;
}

}  // namespace engine
