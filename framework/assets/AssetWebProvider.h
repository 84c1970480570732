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

/// Takes assets from the device: downloaded earlier, or come with the app. All others it downloads, compares
/// with the digest in their names and keeps. What the app has in a lower quality only shows at once, and
/// the better file replaces it when it arrives.
class AssetWebProvider final : public IAssetProvider, public WeakTarget {
public:
    struct Sources {
        platform::IHttp& http;
        const StreamingAssets& shipped;
        /// Where the files are on the network; asked for each download, since the server may change it.
        std::function<std::optional<std::string>()> cdnUrl;
        /// Whether the app's own file is the one that the server offers in its lowest quality.
        std::function<bool(std::uint64_t id, const std::string& fileName)> isValidForLowestQuality;
        /// Hears that a file has come that failed before, so that it is worth asking again for all others.
        std::function<void()> onRecovery;
    };

    AssetWebProvider(Sources sources, const AssetsConfig& config, IFileStorage& storage,
                     IBackgroundWorker& worker, ICoroutineRunner& runner, std::unique_ptr<ILogger> logger);

    void Load(AssetRequestPtr request) override;
    bool IsCachedLocally(const AssetInfo& info) const override;

private:
    /// The app's own file of another quality; null when there is none to go by.
    const StreamingAssetInfo* FindOtherQuality(std::uint64_t id) const;

    /// A file that can't be opened ends the request, or goes to `onFailed`.
    void LoadFile(AssetRequestPtr request, const std::filesystem::path& file,
                  std::function<void(AssetRequestPtr request)> onFailed = {});
    /// The same for one that the app has saved, by its local path.
    void LoadSaved(AssetRequestPtr request, std::filesystem::path local);
    /// A damaged file goes, and the request looks elsewhere. A whole one is kept: fetching it again wouldn't
    /// help.
    void OnCannotOpen(AssetRequestPtr request, std::filesystem::path local);
    void LoadDownloaded(AssetRequestPtr request);
    /// What was downloaded to a device that has no room for it.
    void LoadUnsaved(AssetRequestPtr request, const std::string& bytes);
    void LoadShipped(AssetRequestPtr request);
    void LoadOtherQuality(AssetRequestPtr request, const StreamingAssetInfo& shipped);

    void Download(AssetRequestPtr request);
    void StartDownloads();
    void StartDownload(AssetRequestPtr request);
    void OnAnswer(AssetRequestPtr request, const std::string& url, platform::HttpResult result);
    void Save(AssetRequestPtr request, const std::string& url, std::string body);
    void EndDownload();
    void OnDownloadError(const AssetInfo& info, const std::string& url, const std::string& error,
                         bool isImportant);
    /// As long as a file is missing; later and later until one arrives.
    void ScheduleNextTry();
    /// Asks for a few of the files that failed, each time for others.
    void TryAgain();
    /// All who wait for this file, and no longer do.
    std::vector<AssetRequestPtr> TakeWaiting(const AssetInfo& info);
    bool IsImportant(const platform::HttpResult& result) const;

    /// Who has the network back doesn't wait for long, and a server in trouble isn't asked all the time.
    static constexpr float SHORTEST_PAUSE_SECONDS = 10;
    static constexpr float LONGEST_PAUSE_SECONDS = 40;
    /// Leaves room for what screens ask for.
    static constexpr std::size_t FILES_PER_TRY = 3;

    const Sources _sources;
    const AssetsConfig _config;
    IFileStorage& _storage;
    IBackgroundWorker& _worker;
    ICoroutineRunner& _runner;
    const std::unique_ptr<ILogger> _logger;
    AssetFileLoader _files;
    /// One for each file, by priority, then as they came.
    std::deque<AssetRequestPtr> _requests;
    /// By the names of files that are to be downloaded or under way: who comes back to a screen doesn't start
    /// its pictures anew.
    std::unordered_map<std::string, std::vector<AssetRequestPtr>> _waiting;
    /// What only bad luck has kept away; those that were tried last stand at the end.
    std::deque<AssetInfo> _failed;
    std::uint32_t _downloading = 0;
    float _secondsToNextTry = SHORTEST_PAUSE_SECONDS;
    bool _isNextTryScheduled = false;
};

}  // namespace framework
