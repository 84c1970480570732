#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/Resources.h"
#include "engine/render/PictureStore.h"

namespace engine {

/// Works like DecodePicture, but throws a DataError that begins with `name` if it fails.
Pixels DecodeOrThrow(std::string_view bytes, const std::string& name);
/// Reads and decodes a file. Throws a DataError if that fails.
Pixels DecodeFile(const std::filesystem::path& file);

/// Creates a sprite with one pixel per unit, and with smaller copies for small places.
SpritePtr SpriteOfPixels(const std::string& name, const std::shared_ptr<const Pixels>& pixels);

/// A picture that is being loaded from a file. Routines wait for it with `co_await`.
class PictureLoading {
public:
    bool KeepWaiting() const;
    /// Null until the file has been decoded, or if it is missing or damaged, which is logged.
    SpritePtr Get() const;

private:
    friend PictureLoading OpenPicture(const std::filesystem::path& file);
    friend PictureLoading OpenPicture(std::string bytes, std::string name);

    /// `decode` is called again if the picture is needed after it was removed from the graphics device.
    PictureLoading(const std::string& name, std::function<Pixels()> decode);

    struct Opened {
        SpritePtr sprite;
        mutable PictureStore::Preparation preparation;
    };

    Loading<Opened> _loading;
};

/// Reads and decodes a PNG or JPEG on another thread, at one pixel per unit and with smaller copies. Loading
/// finishes when the picture is on the graphics device, so that it doesn't delay the first frame that shows
/// it.
PictureLoading OpenPicture(const std::filesystem::path& file);
/// Loads a picture from the bytes of its file instead. Error messages refer to it as `name`.
PictureLoading OpenPicture(std::string bytes, std::string name);

}  // namespace engine
