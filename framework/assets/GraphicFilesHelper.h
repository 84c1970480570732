#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>

#include "framework/core/IBackgroundWorker.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"
#include "framework/ui/DeviceMemoryProfile.h"

namespace framework {

/// Keeps the device in step with the server's lists of graphics: fetches them anew when they are newer than
/// the last ones, and once a run deletes what they no longer name.
class GraphicFilesHelper {
public:
    struct FileInfo {
        std::uint64_t id = 0;
        std::string name;
        std::int32_t quality = 0;
    };
    using Files = std::unordered_map<std::uint64_t, FileInfo>;
    /// Gets nothing when a list couldn't be fetched.
    using OnDownloaded = std::function<void(std::optional<Files> files)>;
    using DownloadQualityGraphicsList =
        std::function<void(DeviceGraphicsQuality quality, OnDownloaded onDownloaded)>;

    GraphicFilesHelper(IBackgroundWorker& worker, IFileStorage& storage, ILogger& logger,
                       std::function<std::int64_t()> remoteUpdateTimestamp, DeviceGraphicsQuality quality,
                       DownloadQualityGraphicsList download);

    /// False when there is nothing to do or an update is under way; else `onFinished` is called at its end,
    /// successful or not.
    bool UpdateIfRequired(std::function<void()> onFinished = {});
    /// Forgets the update that is under way with its end: the game starts anew and asks again.
    void Abandon();

    bool IsUpdateInProgress() const { return _update != nullptr; }
    std::int64_t LocalUpdateTimestamp() const { return _localUpdateTimestamp; }
    std::int64_t RemoteUpdateTimestamp() const { return _remoteUpdateTimestamp(); }

    /// Whether the server offers just this file in the lowest quality.
    bool IsValidForLowestQuality(std::uint64_t id, const std::string& fileName) const;

private:
    struct Update {
        std::int64_t serverTimestamp;
        std::function<void()> onFinished;
    };

    void Download(DeviceGraphicsQuality quality, std::function<void(std::optional<Files>)> onDownloaded);
    void OnListDownloaded(std::optional<Files> files);
    void ClearOldFiles(std::set<std::string> currentNames);

    IBackgroundWorker& _worker;
    IFileStorage& _storage;
    ILogger& _logger;
    const std::function<std::int64_t()> _remoteUpdateTimestamp;
    const DeviceGraphicsQuality _quality;
    const DownloadQualityGraphicsList _download;
    Files _lowestQualityFiles;
    std::int64_t _localUpdateTimestamp = 0;
    bool _isClearRequired = true;
    /// Answers that come after its end are late.
    std::shared_ptr<Update> _update;
};

}  // namespace framework
