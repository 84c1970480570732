#pragma once

#include <functional>

#include "engine/core/Routine.h"
#include "framework/assets/StreamingAssets.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Remembers between runs which version's files are installed.
class IStreamingAssetsInstalledSetting {
public:
    virtual ~IStreamingAssetsInstalledSetting() = default;

    virtual std::string StreamingAssetsInstalledVersion() const = 0;
    virtual void SetStreamingAssetsInstalledVersion(std::string version) = 0;
};

/// Copies the files that come with the app out of its package, once for each version: reading them there is
/// slow on phones.
class StreamingAssetsInstaller {
public:
    StreamingAssetsInstaller(const StreamingAssets& assets, IBackgroundWorker& worker, IFileStorage& storage,
                             std::unique_ptr<ILogger> logger, IStreamingAssetsInstalledSetting& setting,
                             std::string gameVersion);

    /// Gets the share that is done, from 0 to 1.
    using OnProgress = std::function<void(float progress)>;
    /// Goes on beside the main thread. Starting the game waits for it, so it ends whatever happens.
    engine::Routine Install(OnProgress onProgress = {});
    /// Whether `Install` was called.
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
