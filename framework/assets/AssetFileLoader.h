#pragma once

#include <filesystem>
#include <functional>

#include "engine/render/PictureFile.h"
#include "framework/assets/AssetHandle.h"
#include "framework/core/ICoroutineRunner.h"

namespace framework {

/// Loads assets from files: a sprite from a PNG, an object from a bundle. The file name of a bundle can say
/// which of its objects to load; by default, the first one is loaded.
class AssetFileLoader {
public:
    /// Receives an empty resource if the file can't be used. The error has then already been logged.
    using OnLoaded = std::function<void(AssetResource resource)>;

    AssetFileLoader(ILogger& logger, ICoroutineRunner& runner) : _logger(logger), _runner(runner) {}

    /// Reads and decodes a file off the main thread. Calls `onLoaded` on the main thread, in a later frame,
    /// or right away if this type of file isn't supported.
    void Load(const AssetInfo& info, const std::filesystem::path& file, OnLoaded onLoaded);
    /// Works like `Load`, but with the bytes of a file that isn't on the device.
    void LoadBytes(const AssetInfo& info, const std::string& bytes, OnLoaded onLoaded);

private:
    template <class... Source>
    void Open(const AssetInfo& info, OnLoaded onLoaded, const Source&... source);
    static engine::Routine LoadPicture(engine::PictureLoading loading, OnLoaded onLoaded);
    static engine::Routine LoadBundle(ILogger& logger, AssetInfo info, engine::BundleLoading loading,
                                      OnLoaded onLoaded);

    ILogger& _logger;
    ICoroutineRunner& _runner;
};

}  // namespace framework
