#pragma once

#include <functional>

#include "engine/core/Routine.h"
#include "framework/assets/StreamingAssets.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Stores the version of the game whose files have been installed, so that later runs know it.
class IStreamingAssetsInstalledSetting {
public:
    virtual ~IStreamingAssetsInstalledSetting() = default;

    virtual std::string StreamingAssetsInstalledVersion() const = 0;
    virtual void SetStreamingAssetsInstalledVersion(std::string version) = 0;
};

/// Copies the asset files that come with the app out of its package, once for each version, because reading
/// them from the package is slow on phones.
class StreamingAssetsInstaller {
public:
    StreamingAssetsInstaller(const StreamingAssets& assets, IBackgroundWorker& worker, IFileStorage& storage,
                             std::unique_ptr<ILogger> logger, IStreamingAssetsInstalledSetting& setting,
                             std::string gameVersion);

    /// Gets the progress, from 0 to 1.
    using OnProgress = std::function<void(float progress)>;
    /// Copies the files on another thread. The game's start waits for this routine, so it always finishes,
    /// even if the copying fails.
    engine::Routine Install(OnProgress onProgress = {});
    /// Whether the routine of `Install` has started.
    bool Installed() const { return _installed; }

private:
    class Copying;

    const StreamingAssets& _assets;
    IBackgroundWorker& _worker;
    IFileStorage& _storage;
    const std::unique_ptr<ILogger> _logger;
    IStreamingAssetsInstalledSetting& _setting;
    const std::string _gameVersion;
    bool _installed = false;
};

}  // namespace framework
