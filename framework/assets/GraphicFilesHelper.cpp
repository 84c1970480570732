/*
 * Fetches the server's lists one after the other: first the one for `Quality50`, which serves
 * `IsValidForLowestQuality`, then the one for the device's own quality, whose outcome decides
 * whether the update counts. `_update` ties the steps together: it exists from `UpdateIfRequired`
 * until `OnListDownloaded` or `Abandon`, and each response holds only a weak pointer to it. The
 * first successful update also passes the listed names to a background thread, which deletes the
 * other files.
 */
#include "framework/assets/GraphicFilesHelper.h"

#include <filesystem>

#include "framework/assets/AssetsConfig.h"
#include "framework/core/Format.h"

namespace framework {

GraphicFilesHelper::GraphicFilesHelper(IBackgroundWorker& worker, IFileStorage& storage, ILogger& logger,
                                       std::function<std::int64_t()> remoteUpdateTimestamp,
                                       DeviceGraphicsQuality quality, DownloadQualityGraphicsList download)
    : _worker(worker),
      _storage(storage),
      _logger(logger),
      _remoteUpdateTimestamp(std::move(remoteUpdateTimestamp)),
      _quality(quality),
      _download(std::move(download)) {}

bool GraphicFilesHelper::UpdateIfRequired(std::function<void()> onFinished) {
    const std::int64_t serverTimestamp = RemoteUpdateTimestamp();
    if (IsUpdateInProgress() || _localUpdateTimestamp == serverTimestamp) return false;
    // Must be set before `Download`, which takes its weak pointer from it. The timestamp is the
    // one from before the download, so a change on the server in the meantime leads to another
    // update.
    _update = std::make_shared<Update>(Update{serverTimestamp, std::move(onFinished)});
    Download(DeviceGraphicsQuality::Quality50, [this](std::optional<Files> files) {
        if (files) _lowestQualityFiles = *files;
        // With this quality, the list just received is also the device's own, so no second request
        // is needed.
        if (_quality == DeviceGraphicsQuality::Quality50) return OnListDownloaded(std::move(files));
        Download(_quality, [this](std::optional<Files> own) { OnListDownloaded(std::move(own)); });
    });
    return true;
}

void GraphicFilesHelper::Abandon() {
    if (!_update) return;
    _update = nullptr;
    _localUpdateTimestamp = 0;
}

bool GraphicFilesHelper::IsValidForLowestQuality(std::uint64_t id, const std::string& fileName) const {
    const auto file = _lowestQualityFiles.find(id);
    return file != _lowestQualityFiles.end() && file->second.name == fileName;
}

void GraphicFilesHelper::Download(DeviceGraphicsQuality quality,
                                  std::function<void(std::optional<Files>)> onDownloaded) {
    _download(quality, [update = std::weak_ptr(_update),
                        onDownloaded = std::move(onDownloaded)](std::optional<Files> files) {
        if (!update.expired()) onDownloaded(std::move(files));
    });
}

void GraphicFilesHelper::OnListDownloaded(std::optional<Files> files) {
    // Ends the update before `onFinished` is called, so that the callback can already start a new
    // one.
    const std::shared_ptr<Update> update = std::exchange(_update, nullptr);
    const bool hasFiles = files && !files->empty();
    // After a failed download or an empty list, 0 makes a later call try again.
    _localUpdateTimestamp = hasFiles ? update->serverTimestamp : 0;
    // The order matters: the flag is used up only once there are files. With an empty list, the
    // cleanup would delete everything.
    if (hasFiles && std::exchange(_isClearRequired, false)) {
        std::set<std::string> names;
        for (auto& [id, file] : *files) names.insert(std::move(file.name));
        ClearOldFiles(std::move(names));
    }
    if (update->onFinished) update->onFinished();
}

void GraphicFilesHelper::ClearOldFiles(std::set<std::string> currentNames) {
    // The work may outlive this object, so it captures the storage and the logger instead of
    // `this`.
    _worker.TryExecuteOnBackgroundThread(
        [&storage = _storage, &logger = _logger, names = std::move(currentNames)](IDispatcher&, IThreadRun&) {
            std::string deleted;
            int count = 0;
            for (const std::string& path : storage.GetAllFilesInDirectory(AssetsConfig::ASSETS_DIR, false)) {
                const std::string name = std::filesystem::path(path).filename().string();
                if (names.contains(name) || !storage.RemoveFile(path)) continue;
                deleted += "\n" + name;
                ++count;
            }
            if (count > 0) logger.Info(SafeFormat("local files deleted (count {0}):{1}", count, deleted));
        },
        "GraphicFilesHelper.ClearOldCache");
}

}  // namespace framework
