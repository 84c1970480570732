/*
 * Turns picture files into sprites that link to ever smaller copies through `half`. A load has two
 * steps: the function given to `LoadAsync` decodes and shrinks the pixels, and the function that
 * it returns adds them to the picture store and builds the sprite. Only the full-size picture is
 * prepared for the graphics device. It can be decoded again later, while the pixels of the copies
 * stay in memory.
 */
#include "engine/render/PictureFile.h"

#include <algorithm>
#include <mutex>
#include <span>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"

namespace engine {
namespace {

/// Returns a picture's pixels. The first call returns those that have already been decoded, and each later
/// one decodes the picture again.
class Decoder {
public:
    Decoder(std::function<Pixels()> decode, Pixels first)
        : _decode(std::move(decode)), _first(std::move(first)) {}

    Pixels Take() {
        std::unique_lock lock(_mutex);
        // Moves the pixels out, so that they don't stay in memory beside the copy on the graphics
        // device.
        if (_first) return *std::exchange(_first, std::nullopt);
        // Decoding can be slow and doesn't touch `_first`, so other callers needn't wait for it.
        lock.unlock();
        return _decode();
    }

private:
    const std::function<Pixels()> _decode;
    std::mutex _mutex;
    std::optional<Pixels> _first;
};

using PixelsPtr = std::shared_ptr<const Pixels>;

/// Returns copies of half the size, a quarter and so on, until they are small.
std::vector<PixelsPtr> SmallerCopies(const Pixels& pixels) {
    constexpr int SMALL = 32;
    std::vector<PixelsPtr> copies;
    const Pixels* last = &pixels;
    // For 256 x 100 pixels, this adds 128 x 50 and 64 x 25, then stops because 25 is below 32.
    // `last` stays valid when the vector grows, as it points to the pixels and not to an element.
    while (std::min(last->width, last->height) >= SMALL)
        last = copies.emplace_back(std::make_shared<const Pixels>(Halved(*last))).get();
    return copies;
}

Vec2 SizeOf(const Pixels& pixels) {
    return {static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
}

PicturePtr PictureOf(PixelsPtr pixels) {
    return Engine::Current().Get<PictureStore>().Add([pixels = std::move(pixels)] { return *pixels; });
}

SpritePtr SpriteWith(const std::string& name, PicturePtr picture, Vec2 size,
                     std::span<const PixelsPtr> copies) {
    Sprite sprite{.name = name, .picture = std::move(picture), .size = size};
    if (!copies.empty()) {
        const PixelsPtr& half = copies.front();
        // Each level takes the first copy and passes on the rest, until none are left and `half`
        // stays unset.
        sprite.half = SpriteWith(name, PictureOf(half), SizeOf(*half), copies.subspan(1));
    }
    return std::make_shared<const Sprite>(std::move(sprite));
}

}  // namespace

Pixels DecodeOrThrow(std::string_view bytes, const std::string& name) {
    std::string why;
    auto pixels = DecodePicture(std::as_bytes(std::span(bytes)), &why);
    if (!pixels) throw DataError(name + ": " + why);
    return std::move(*pixels);
}

Pixels DecodeFile(const std::filesystem::path& file) {
    std::string why;
    const auto bytes = ReadFile(file, &why);
    if (!bytes) throw DataError(why);
    return DecodeOrThrow(*bytes, file.string());
}

SpritePtr SpriteOfPixels(const std::string& name, const std::shared_ptr<const Pixels>& pixels) {
    return SpriteWith(name, PictureOf(pixels), SizeOf(*pixels), SmallerCopies(*pixels));
}

bool PictureLoading::KeepWaiting() const {
    if (!_loading.IsDone()) return true;
    const auto opened = _loading.Get();
    // After a failed load there is nothing to prepare, so waiting ends and `Get` returns null.
    return opened && opened->preparation.KeepWaiting();
}

SpritePtr PictureLoading::Get() const {
    const auto opened = _loading.Get();
    return opened ? opened->sprite : nullptr;
}

PictureLoading::PictureLoading(const std::string& name, std::function<Pixels()> decode)
    : _loading(Engine::Current().Get<Resources>().LoadAsync<Opened>(
          name, [name, decode = std::move(decode)]() -> FinishLoading<Opened> {
              Pixels pixels = decode();
              const Vec2 size = SizeOf(pixels);
              const std::vector<PixelsPtr> copies = SmallerCopies(pixels);
              // Comes after the size and the copies, because it moves the pixels away. The decoder
              // is shared because its mutex can't be copied, which a `std::function` requires of
              // what it holds.
              const auto decoder = std::make_shared<Decoder>(decode, std::move(pixels));
              return [name, size, copies, decoder] {
                  PictureStore& pictures = Engine::Current().Get<PictureStore>();
                  PicturePtr picture = pictures.Add([decoder] { return decoder->Take(); });
                  auto opened = std::make_shared<Opened>();
                  // Must come before `picture` is moved into the sprite.
                  opened->preparation = pictures.Prepare({picture});
                  opened->sprite = SpriteWith(name, std::move(picture), size, copies);
                  return opened;
              };
          })) {}

PictureLoading OpenPicture(const std::filesystem::path& file) {
    return {file.string(), [file] { return DecodeFile(file); }};
}

PictureLoading OpenPicture(std::string bytes, std::string name) {
    // Copies of the function below share these bytes instead of duplicating the file.
    const auto shared = std::make_shared<const std::string>(std::move(bytes));
    return {name, [shared, name] { return DecodeOrThrow(*shared, name); }};
}

}  // namespace engine
