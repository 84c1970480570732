#pragma once

#include <filesystem>
#include <functional>

#include "engine/render/PictureFile.h"
#include "framework/assets/AssetHandle.h"
#include "framework/core/ICoroutineRunner.h"

namespace framework {

/// Makes assets of files: PNGs are sprites, bundles the object that their name asks for, else their first.
class AssetFileLoader {
public:
    /// Gets an empty resource, after an error in the log, when the file is of no use.
    using OnLoaded = std::function<void(AssetResource resource)>;

    AssetFileLoader(ILogger& logger, ICoroutineRunner& runner) : _logger(logger), _runner(runner) {}

    /// Reads and decodes beside the main thread; answers on it, in a later frame.
    void Load(const AssetInfo& info, const std::filesystem::path& file, OnLoaded onLoaded);
    /// The same for the bytes of a file that isn't on the device.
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
