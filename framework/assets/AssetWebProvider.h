#pragma once

#include <deque>
#include <unordered_map>

#include "framework/assets/AssetFileLoader.h"
#include "framework/assets/AssetRequest.h"
#include "framework/assets/AssetsConfig.h"
#include "framework/assets/StreamingAssets.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/WeakTarget.h"
#include "platform/http/IHttp.h"

namespace framework {

/// Loads assets from files that were downloaded earlier or came with the app. Downloads all others, checks
/// them if their names contain an MD5, and saves them. If the app came with the lowest quality of a file,
/// that is shown at once and replaced when the better file has been downloaded.
class AssetWebProvider final : public IAssetProvider, public WeakTarget {
public:
    struct Sources {
        platform::IHttp& http;
        const StreamingAssets& shipped;
        /// Returns the base URL of the files. Called for each download, since the server may change it.
        std::function<std::optional<std::string>()> cdnUrl;
        /// Whether this file, which came with the app, is the one that the server offers in its lowest
        /// quality.
        std::function<bool(std::uint64_t id, const std::string& fileName)> isValidForLowestQuality;
        /// Called when a file that failed earlier has arrived: all other missing files are then worth
        /// requesting again.
        std::function<void()> onRecovery;
    };

    AssetWebProvider(Sources sources, const AssetsConfig& config, IFileStorage& storage,
                     IBackgroundWorker& worker, ICoroutineRunner& runner, std::unique_ptr<ILogger> logger);

    void Load(AssetRequestPtr request) override;
    bool IsCachedLocally(const AssetInfo& info) const override;

private:
    /// Returns the file that came with the app for this id, if the server still offers it as its lowest
    /// quality. Otherwise null.
    const StreamingAssetInfo* FindOtherQuality(std::uint64_t id) const;

    /// If the file can't be opened, calls `onFailed`; without one, the request ends without an asset.
    void LoadFile(AssetRequestPtr request, const std::filesystem::path& file,
                  std::function<void(AssetRequestPtr request)> onFailed = {});
    /// Loads a file from the app's storage, and calls `OnCannotOpen` if that fails. `local` is its path
    /// there.
    void LoadSaved(AssetRequestPtr request, std::filesystem::path local);
    /// Checks a file that couldn't be opened. A damaged one is deleted and the request starts again, but only
    /// once. An intact one is kept and the request fails, since downloading it again wouldn't help. A file
    /// without an MD5 in its name counts as damaged.
    void OnCannotOpen(AssetRequestPtr request, std::filesystem::path local);
    void LoadDownloaded(AssetRequestPtr request);
    /// Loads a downloaded file from memory because it couldn't be saved, for example on a full device.
    void LoadUnsaved(AssetRequestPtr request, const std::string& bytes);
    void LoadShipped(AssetRequestPtr request);
    void LoadOtherQuality(AssetRequestPtr request, const StreamingAssetInfo& shipped);

    void Download(AssetRequestPtr request);
    void StartDownloads();
    void StartDownload(AssetRequestPtr request);
    void OnResponse(AssetRequestPtr request, const std::string& url, platform::HttpResult result);
    void Save(AssetRequestPtr request, const std::string& url, std::string body);
    void EndDownload();
    void OnDownloadError(const AssetInfo& info, const std::string& url, const std::string& error,
                         bool isImportant);
    /// Schedules the next attempt if any files have failed. The pause doubles each time, up to
    /// `LONGEST_PAUSE_SECONDS`, until a file arrives.
    void ScheduleNextTry();
    /// Requests the first few of the failed files again. Those that fail again move to the end, so that each
    /// file gets its turn.
    void TryAgain();
    /// Removes all requests that wait for this file from `_waiting` and returns them.
    std::vector<AssetRequestPtr> TakeWaiting(const AssetInfo& info);
    bool IsImportant(const platform::HttpResult& result) const;

    /// The pause between attempts to get failed files. It is short at first, in case the network is soon
    /// back, and gets longer to spare a server in trouble.
    static constexpr float SHORTEST_PAUSE_SECONDS = 10;
    static constexpr float LONGEST_PAUSE_SECONDS = 40;
    /// Kept small, so that the downloads for screens aren't held up.
    static constexpr std::size_t FILES_PER_TRY = 3;

    const Sources _sources;
    const AssetsConfig _config;
    IFileStorage& _storage;
    IBackgroundWorker& _worker;
    ICoroutineRunner& _runner;
    const std::unique_ptr<ILogger> _logger;
    AssetFileLoader _files;
    /// Downloads that haven't started, one for each file. Sorted by priority, then by age.
    std::deque<AssetRequestPtr> _requests;
    /// All requests for files that are queued or being downloaded, by file name. When a player returns to a
    /// screen, its pictures therefore aren't downloaded twice.
    std::unordered_map<std::string, std::vector<AssetRequestPtr>> _waiting;
    /// Files that failed because of a temporary problem. Those that were tried last are at the end.
    std::deque<AssetInfo> _failed;
    std::uint32_t _downloading = 0;
    float _secondsToNextTry = SHORTEST_PAUSE_SECONDS;
    bool _isNextTryScheduled = false;
};

}  // namespace framework
