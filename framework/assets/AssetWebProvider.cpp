/*
 * Answers a request from the first place that has the file: earlier downloads, the files that came
 * with the app, one of those in lower quality, and last the network. Downloads pass through a
 * sorted queue with a limit on how many run at once, are checked and saved in the background, and
 * then take the same path as local files. `_waiting` ties the requests for one file to a single
 * download, so success and failure must both clear its entry. Background tasks get copies and the
 * storage, and leave the provider's other state to callbacks on the main thread.
 */
#include "framework/assets/AssetWebProvider.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "framework/core/Crypto.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Format.h"

namespace framework {
namespace {

/// The priority of files that are already shown in a lower quality: they are downloaded after all others.
constexpr int BETTER_QUALITY_PRIORITY = 2;

// The path is relative to the app's storage. `LoadSaved` makes it absolute before the file is
// opened.
std::filesystem::path DownloadedPath(const AssetInfo& info) {
    return std::filesystem::path(AssetsConfig::ASSETS_DIR) / info.fileName;
}

/// The result of checking and saving a downloaded file.
enum class Received { Saved, Unsaved, Damaged };

// Runs on a background thread, so it uses only its arguments. The hash is compared before saving,
// so a damaged file never reaches the storage. A name without an MD5 gives an empty hash, and such
// a file is saved unchecked.
Received CheckAndSave(IFileStorage& storage, const AssetInfo& info, const std::string& bytes) {
    const std::string hash = AssetNameRules::GetHash(info.fileName);
    if (!hash.empty() && Crypto::GenerateMd5(bytes) != hash) return Received::Damaged;
    try {
        storage.SaveFile(DownloadedPath(info), bytes);
        return Received::Saved;
    } catch (const std::exception&) {
        // The storage has already logged the error.
        return Received::Unsaved;
    }
}

}  // namespace

// `_files` takes a reference to the logger, so `_logger` must stay declared before it in the
// class.
AssetWebProvider::AssetWebProvider(Sources sources, const AssetsConfig& config, IFileStorage& storage,
                                   IBackgroundWorker& worker, ICoroutineRunner& runner,
                                   std::unique_ptr<ILogger> logger)
    : _sources(std::move(sources)),
      _config(config),
      _storage(storage),
      _worker(worker),
      _runner(runner),
      _logger(std::move(logger)),
      _files(*_logger, runner) {}

// Also true if only a lower quality is on the device, so a true result doesn't mean that `Load`
// won't download anything. The name is checked first, so that a rejected one never becomes part of
// a path.
bool AssetWebProvider::IsCachedLocally(const AssetInfo& info) const {
    if (!AssetNameRules::IsSafe(info.fileName)) return false;
    return _sources.shipped.HasExactAsset(info.fileName) || FindOtherQuality(info.id) ||
           _storage.FileExists(DownloadedPath(info));
}

void AssetWebProvider::Load(AssetRequestPtr request) {
    const AssetInfo& info = request->Info();
    if (!AssetNameRules::IsSafe(info.fileName)) {
        _logger->Error("unsafe file name: " + info.ToText());
        return request->Fail();
    }
    // Downloads come before shipped files. Once the better file has been saved, this line finds
    // it, and the lower quality further down is no longer used.
    if (_storage.FileExists(DownloadedPath(info))) return LoadDownloaded(std::move(request));
    if (_sources.shipped.HasExactAsset(info.fileName)) return LoadShipped(std::move(request));
    if (const auto* const shipped = FindOtherQuality(info.id))
        return LoadOtherQuality(std::move(request), *shipped);
    Download(std::move(request));
}

const StreamingAssetInfo* AssetWebProvider::FindOtherQuality(std::uint64_t id) const {
    const StreamingAssetInfo* const shipped = _sources.shipped.GetStreamingAssetInfo(id);
    return shipped && _sources.isValidForLowestQuality(id, shipped->fileName) ? shipped : nullptr;
}

void AssetWebProvider::LoadFile(AssetRequestPtr request, const std::filesystem::path& file,
                                std::function<void(AssetRequestPtr request)> onFailed) {
    _logger->Info(SafeFormat("loading local file: {0}", request->Info().ToText()));
    // A copy, because the request itself moves into the callback within the same call.
    const AssetInfo info = request->Info();
    _files.Load(info, file,
                [request = std::move(request), onFailed = std::move(onFailed)](AssetResource resource) {
                    if (!resource && onFailed) return onFailed(request);
                    request->Complete(std::move(resource));
                });
}

void AssetWebProvider::LoadSaved(AssetRequestPtr request, std::filesystem::path local) {
    const std::filesystem::path file = _storage.GetAbsolutePath(local);
    LoadFile(std::move(request), file,
             WhileAlive([this, local](AssetRequestPtr failed) { OnCannotOpen(std::move(failed), local); }));
}

void AssetWebProvider::OnCannotOpen(AssetRequestPtr request, std::filesystem::path local) {
    // Runs on the main thread after the check. On the first failure with a damaged file,
    // `isSecondTry` changes from false to true and `Load` starts over: with the file gone, it
    // falls through to the package or the network. On the second, the old value is already true
    // and the request fails.
    const auto decide = WhileAlive([this, request, local](bool isWhole) {
        if (!isWhole) _storage.RemoveFile(local);
        if (isWhole || std::exchange(request->isSecondTry, true)) return request->Fail();
        _logger->Warning("file on the device is damaged: " + request->Info().ToText());
        Load(request);
    });
    // Reading and hashing a whole file takes time, so this is done in the background. Only the
    // verdict returns to the main thread.
    _worker.TryExecuteOnBackgroundThread(
        [decide, local, &storage = _storage, hash = AssetNameRules::GetHash(request->Info().fileName)](
            IDispatcher& dispatcher, IThreadRun&) {
            std::exception_ptr unreadable;
            const auto bytes = storage.LoadFile(local, unreadable);
            // An unreadable file gives no bytes and therefore also counts as damaged.
            const bool isWhole = bytes && !hash.empty() && Crypto::GenerateMd5(*bytes) == hash;
            dispatcher.TryExecuteOnMainThreadAsync([decide, isWhole] { decide(isWhole); });
        },
        "AssetWebProvider.Check");
}

void AssetWebProvider::LoadDownloaded(AssetRequestPtr request) {
    request->source = AssetSource::Remote;
    std::filesystem::path local = DownloadedPath(request->Info());
    LoadSaved(std::move(request), std::move(local));
}

void AssetWebProvider::LoadUnsaved(AssetRequestPtr request, const std::string& bytes) {
    request->source = AssetSource::Remote;
    const AssetInfo info = request->Info();
    // No `OnCannotOpen` here: there is no saved file to check or delete, so the request completes
    // with whatever the loader returns, even an empty resource.
    _files.LoadBytes(info, bytes, [request = std::move(request)](AssetResource resource) {
        request->Complete(std::move(resource));
    });
}

void AssetWebProvider::LoadShipped(AssetRequestPtr request) {
    request->source = AssetSource::Stream;
    const std::string& name = request->Info().fileName;
    const std::filesystem::path installed = std::filesystem::path(AssetsConfig::INSTALLED_ASSETS_DIR) / name;
    // The installed copy is preferred, but the package is a fallback: if `OnCannotOpen` deletes a
    // damaged copy, the second try gets past this line and reads the packaged file.
    if (_storage.FileExists(installed)) return LoadSaved(std::move(request), installed);
    const auto packaged = _sources.shipped.FindFile(name);
    if (packaged) return LoadFile(std::move(request), *packaged);
    _logger->Error("file is missing from the app's package: " + request->Info().ToText());
    request->Fail();
}

void AssetWebProvider::LoadOtherQuality(AssetRequestPtr request, const StreamingAssetInfo& shipped) {
    // Copied before the handle is switched to the shipped file, so that the later download still
    // asks for the better one.
    const AssetInfo wanted = request->Info();
    request->handle->ChangeAssetToLoad({.id = shipped.id, .fileName = shipped.fileName});
    // Registered before loading starts, so that the completion can't be missed. If the picture has
    // been released by then, the better file isn't downloaded.
    request->handle->OnCompleted(WhileAlive([this, wanted](AssetHandle& shown) {
        if (shown.IsReleased()) return;
        auto better = std::make_shared<AssetHandle>(wanted, _logger.get());
        better->OnCompleted(
            [shown = shown.shared_from_this()](AssetHandle& updated) { shown->UpdateResource(updated); });
        // Calls `Download` directly. `Load` would find the same shipped file again and never get
        // to the network.
        Download(std::make_shared<AssetRequest>(std::move(better), false, BETTER_QUALITY_PRIORITY));
    }));
    LoadShipped(std::move(request));
}

void AssetWebProvider::Download(AssetRequestPtr request) {
    request->source = AssetSource::Remote;
    std::vector<AssetRequestPtr>& waiting = _waiting[request->Info().fileName];
    waiting.push_back(request);
    // The first request for a file queues it. Later ones only join the list and share its result.
    if (waiting.size() > 1) return;
    // Finds the first entry with a larger number, so equal priorities keep their order. With 0, 1,
    // 2 in the queue, a new 1 goes between the old 1 and the 2.
    const auto place =
        std::ranges::find_if(_requests, [&](const auto& r) { return r->priority > request->priority; });
    _requests.insert(place, std::move(request));
    StartDownloads();
}

void AssetWebProvider::StartDownloads() {
    // At least one download is allowed, since a configured limit of 0 would leave the queue stuck
    // forever.
    while (!_requests.empty() && _downloading < std::max(1u, _config.maxConcurrentAssetsDownloading)) {
        AssetRequestPtr request = std::move(_requests.front());
        _requests.pop_front();
        // Counted before the start, because `StartDownload` lowers the count again if there is no
        // URL. The loop then goes on with the next file.
        ++_downloading;
        StartDownload(std::move(request));
    }
}

void AssetWebProvider::StartDownload(AssetRequestPtr request) {
    std::string url = _sources.cdnUrl().value_or("");
    if (url.empty()) {
        // Doesn't call `EndDownload`, as the loop in `StartDownloads` is still running and will
        // use the free place.
        --_downloading;
        return OnDownloadError(request->Info(), url, "cannot get asset url", true);
    }
    // Removes all slashes at the end, so that exactly one separates base and name. If the base is
    // nothing but slashes, the search returns `npos`, adding 1 wraps to 0, and the whole text is
    // erased.
    url.erase(url.find_last_not_of('/') + 1);
    url += "/" + request->Info().fileName;
    _logger->Info("downloading: " + url);
    // Give a file that has failed before only one attempt: retries would hold up other downloads.
    const bool hasFailed = std::ranges::find(_failed, request->Info()) != _failed.end();
    _sources.http.Send({.url = url,
                        .headers = {},
                        .form = std::nullopt,
                        .timeout = std::chrono::seconds(_config.downloadingTimeoutSec),
                        .retries = hasFailed ? 0 : _config.downloadingRetries,
                        .retryDelay = std::chrono::milliseconds(_config.retryDelayMS),
                        .onRetry = WhileAlive([this, url](const platform::HttpResult&, int retry) {
                            _logger->Info(SafeFormat("retrying {0} : {1}", retry, url));
                        }),
                        .isLogged = !DeviceInfo::IsProdBuild},
                       WhileAlive([this, request, url](platform::HttpResult result) {
                           OnResponse(request, url, std::move(result));
                       }));
}

void AssetWebProvider::OnResponse(AssetRequestPtr request, const std::string& url,
                                  platform::HttpResult result) {
    // Removing the file first keeps it in `_failed` at most once: if it fails again, it's added at
    // the end.
    const bool hasFailed = std::erase(_failed, request->Info()) > 0;
    if (result.IsOk()) {
        if (hasFailed) {
            // The other failed files are dropped because `onRecovery` makes components request
            // what they still lack. A timer that is already running then finds an empty list and
            // does nothing.
            _failed.clear();
            _sources.onRecovery();
        }
        return Save(std::move(request), url, std::move(result.body));
    }
    // Only failures free their place here. After a success, `Save` does so once the file has been
    // handled, so slow storage also holds back new downloads.
    EndDownload();
    const bool isImportant = IsImportant(result);
    // Server errors (5xx) are temporary too, even those that are logged as errors.
    if (!isImportant || result.status >= 500) {
        _failed.push_back(request->Info());
        ScheduleNextTry();
    }
    OnDownloadError(request->Info(), url, result.error, isImportant);
}

void AssetWebProvider::Save(AssetRequestPtr request, const std::string& url, std::string body) {
    // Shared, so that the copies of the callbacks below don't each copy the whole file.
    const auto bytes = std::make_shared<const std::string>(std::move(body));
    const auto finish = WhileAlive([this, request, url, bytes](Received received) {
        EndDownload();
        const AssetInfo& info = request->Info();
        if (received == Received::Damaged) {
            _logger->Info(
                SafeFormat("file hash doesn't match\n{0}\nfile hash: {1}\ncalculated hash: {2}\n"
                           "downloaded size: {3}",
                           info.ToText(), AssetNameRules::GetHash(info.fileName), Crypto::GenerateMd5(*bytes),
                           bytes->size()));
            return OnDownloadError(info, url, "file hash doesn't match", true);
        }
        // Any file that arrives intact resets the pause, not only one that had failed before.
        _secondsToNextTry = SHORTEST_PAUSE_SECONDS;
        for (AssetRequestPtr& waiting : TakeWaiting(info)) {
            if (received == Received::Saved)
                LoadDownloaded(std::move(waiting));
            else
                LoadUnsaved(std::move(waiting), *bytes);
        }
    });
    _worker.TryExecuteOnBackgroundThread(
        [finish, &storage = _storage, info = request->Info(), bytes](IDispatcher& dispatcher, IThreadRun&) {
            // `CheckAndSave` runs while the inner callback is being created, and so still on the
            // background thread. The main thread receives just the result.
            dispatcher.TryExecuteOnMainThreadAsync(
                [finish, received = CheckAndSave(storage, info, *bytes)] { finish(received); });
        },
        "AssetWebProvider.Save");
}

void AssetWebProvider::EndDownload() {
    --_downloading;
    StartDownloads();
}

void AssetWebProvider::OnDownloadError(const AssetInfo& info, const std::string& url,
                                       const std::string& error, bool isImportant) {
    if (isImportant)
        _logger->Error("unable to download graphic asset", {url, error});
    else
        _logger->Info(SafeFormat("unable to download graphic asset\nurl: {0}\nexception:\n{1}", url, error));
    // Clears the entry as well as failing the requests. If it stayed, `Download` would take the
    // next request for a second one and never queue the file again.
    for (const AssetRequestPtr& waiting : TakeWaiting(info)) waiting->Fail();
}

void AssetWebProvider::ScheduleNextTry() {
    // The order matters: with no failed files the flag isn't touched. Otherwise it would be set
    // without a timer and block all later attempts.
    if (_failed.empty() || std::exchange(_isNextTryScheduled, true)) return;
    _runner.ScheduleWithSecondsRealtime(WhileAlive([this] { TryAgain(); }), _secondsToNextTry);
    // Doubled after use, so the pauses are 10, 20, 40 and then 40 seconds again.
    _secondsToNextTry = std::min(2 * _secondsToNextTry, LONGEST_PAUSE_SECONDS);
}

void AssetWebProvider::TryAgain() {
    _isNextTryScheduled = false;
    // Works on a copy, so changes to `_failed` can't disturb the loop. The files stay in `_failed`
    // until a response arrives, which is how `StartDownload` knows to give them no retries. From A
    // B C D, the first try takes A, B and C; if they fail in that order, D A B C remains.
    const std::deque<AssetInfo> failed = _failed;
    for (const AssetInfo& info : failed | std::views::take(FILES_PER_TRY)) {
        const auto handle = std::make_shared<AssetHandle>(info, _logger.get());
        // Nothing uses this handle: components request the asset again after `onRecovery`.
        handle->Release();
        Download(std::make_shared<AssetRequest>(handle, false));
    }
    ScheduleNextTry();
}

std::vector<AssetRequestPtr> AssetWebProvider::TakeWaiting(const AssetInfo& info) {
    // If nothing waits for the file, the extracted node is empty and so is the result.
    auto waiting = _waiting.extract(info.fileName);
    return waiting ? std::move(waiting.mapped()) : std::vector<AssetRequestPtr>();
}

bool AssetWebProvider::IsImportant(const platform::HttpResult& result) const {
    // A network problem is checked first, since it counts as temporary whatever the status says.
    if (result.problem == platform::HttpProblem::Network) return false;
    return std::ranges::find(_config.neglectStatusCodes, result.status) == _config.neglectStatusCodes.end();
}

}  // namespace framework
