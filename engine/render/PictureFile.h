#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/Resources.h"
#include "engine/render/PictureStore.h"

namespace engine {

/// As DecodePicture, but throws a DataError that begins with `name`.
Pixels DecodeOrThrow(std::string_view bytes, const std::string& name);
/// Reads and decodes a file. Throws a DataError.
Pixels DecodeFile(const std::filesystem::path& file);

/// A picture on its way from a file. Routines wait for it with `co_await`.
class PictureLoading {
public:
    bool KeepWaiting() const;
    /// Null until it is done, and when the file is missing or damaged, which is reported.
    SpritePtr Get() const;

private:
    friend PictureLoading OpenPicture(const std::filesystem::path& file);
    friend PictureLoading OpenPicture(std::string bytes, std::string name);

    /// `decode` is called again whenever the graphics device has let go of the picture.
    PictureLoading(const std::string& name, std::function<Pixels()> decode);

    struct Opened {
        SpritePtr sprite;
        mutable PictureStore::Preparation preparation;
    };

    Loading<Opened> _loading;
};

/// Reads and decodes a PNG or JPEG on another thread, at one pixel for a unit. It is done when the picture is
/// on the graphics device, so that nothing holds up the frame which shows it first.
PictureLoading OpenPicture(const std::filesystem::path& file);
/// The same for the bytes of a file. `name` is for reports.
PictureLoading OpenPicture(std::string bytes, std::string name);

}  // namespace engine
