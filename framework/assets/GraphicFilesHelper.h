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

/// Downloads the server's lists of graphics files in each run, and again when they have changed. Once per
/// run, deletes the downloaded files that are no longer listed.
class GraphicFilesHelper {
public:
    struct FileInfo {
        std::uint64_t id = 0;
        std::string name;
        std::int32_t quality = 0;
    };
    using Files = std::unordered_map<std::uint64_t, FileInfo>;
    /// Gets nothing if the list couldn't be downloaded.
    using OnDownloaded = std::function<void(std::optional<Files> files)>;
    using DownloadQualityGraphicsList =
        std::function<void(DeviceGraphicsQuality quality, OnDownloaded onDownloaded)>;

    GraphicFilesHelper(IBackgroundWorker& worker, IFileStorage& storage, ILogger& logger,
                       std::function<std::int64_t()> remoteUpdateTimestamp, DeviceGraphicsQuality quality,
                       DownloadQualityGraphicsList download);

    /// Returns false if the lists are up to date or an update is already in progress. Otherwise calls
    /// `onFinished` when the update has ended, even if it failed.
    bool UpdateIfRequired(std::function<void()> onFinished = {});
    /// Drops the update in progress without calling its `onFinished`. Used when the game restarts, since it
    /// then requests the lists again.
    void Abandon();

    bool IsUpdateInProgress() const { return _update != nullptr; }
    std::int64_t LocalUpdateTimestamp() const { return _localUpdateTimestamp; }
    std::int64_t RemoteUpdateTimestamp() const { return _remoteUpdateTimestamp(); }

    /// Whether this is the file that the server offers for the id in its lowest quality.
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
    /// The update in progress, or null. Responses that arrive after its end are ignored.
    std::shared_ptr<Update> _update;
};

}  // namespace framework
