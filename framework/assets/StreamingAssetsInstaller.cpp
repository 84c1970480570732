/*
 * Copies the packaged asset files to the folder for installed assets when the game version has
 * changed, and deletes files there that are no longer in the package. `Install` shares a `Copying`
 * object with a background thread and checks its state and progress once per frame. The new
 * version is stored only after the copying is done, so an installation that fails or is cut short
 * is tried again.
 */
#include "framework/assets/StreamingAssetsInstaller.h"

#include <atomic>
#include <set>

#include "engine/core/Files.h"
#include "framework/assets/AssetsConfig.h"
#include "framework/core/Format.h"

namespace framework {

/// Copies the files on another thread and keeps track of the progress.
class StreamingAssetsInstaller::Copying {
public:
    enum class State { Running, Done, Failed };

    // Looks up all paths before the thread starts, so the thread doesn't need `StreamingAssets`.
    // Files missing from the package are left out, and copies of them installed earlier count as
    // old.
    Copying(const StreamingAssets& assets, IFileStorage& storage) : _storage(storage) {
        for (const StreamingAssetInfo& asset : assets.List())
            if (const auto file = assets.FindFile(asset.fileName)) _files.push_back({asset.fileName, *file});
    }

    void Run(const IThreadRun& run) {
        try {
            // A shutdown also ends as `Failed`, but without a failure text.
            _state = CopyAll(run) ? State::Done : State::Failed;
        } catch (const std::exception& failure) {
            _failure = failure.what();
            // The state has to leave `Running` here too, or `Install` would wait forever.
            _state = State::Failed;
        }
    }

    State GetState() const { return _state; }
    /// Only call this and `Removed` once the state is no longer `Running`.
    const std::string& Failure() const { return _failure; }
    int Copied() const { return _copied; }
    int Removed() const { return _removed; }
    float Progress() const {
        // Files that were already installed don't count as copied: with 6 of 10 in place, this
        // ends at 0.4. `Install` therefore reports 1 itself at the end.
        return _files.empty() ? 1 : static_cast<float>(_copied) / static_cast<float>(_files.size());
    }

private:
    struct File {
        std::string name;
        std::filesystem::path packaged;
    };

    bool CopyAll(const IThreadRun& run) {
        // Starts with every installed file and loses those that are still in the package. If a and
        // b are installed and the package has b and c, then b stays, c is copied and a is deleted.
        std::set<std::string> old;
        for (const std::string& path :
             _storage.GetAllFilesInDirectory(AssetsConfig::INSTALLED_ASSETS_DIR, true))
            old.insert(path);
        for (const auto& [name, packaged] : _files) {
            if (run.IsShutdown()) return false;
            const std::filesystem::path installed =
                std::filesystem::path(AssetsConfig::INSTALLED_ASSETS_DIR) / name;
            // Only the path is compared, not the content. It has to be spelled just as the storage
            // lists it, or the file would be copied again and then deleted as old.
            if (old.erase(installed.generic_string()) > 0) continue;
            const auto bytes = engine::ReadFile(packaged);
            if (!bytes || bytes->empty()) continue;
            _storage.SaveFile(installed, *bytes);
            ++_copied;
        }
        for (const std::string& path : old) _removed += _storage.RemoveFile(path) ? 1 : 0;
        return true;
    }

    IFileStorage& _storage;
    std::vector<File> _files;
    std::atomic<int> _copied{0};
    int _removed = 0;
    std::string _failure;
    // Set last by the thread. `_removed` and `_failure` are written before it and read only after
    // it has changed, so they needn't be atomic.
    std::atomic<State> _state{State::Running};
};

StreamingAssetsInstaller::StreamingAssetsInstaller(const StreamingAssets& assets, IBackgroundWorker& worker,
                                                   IFileStorage& storage, std::unique_ptr<ILogger> logger,
                                                   IStreamingAssetsInstalledSetting& setting,
                                                   std::string gameVersion)
    : _assets(assets),
      _worker(worker),
      _storage(storage),
      _logger(std::move(logger)),
      _setting(setting),
      _gameVersion(std::move(gameVersion)) {}

engine::Routine StreamingAssetsInstaller::Install(OnProgress onProgress) {
    _installed = true;
    if (_gameVersion.empty() || _setting.StreamingAssetsInstalledVersion() == _gameVersion) co_return;
    if (_assets.List().empty()) co_return;

    // Shared, so that the background work can still use it if this routine is stopped early.
    const auto copying = std::make_shared<Copying>(_assets, _storage);
    const auto work = [copying](IDispatcher&, IThreadRun& run) { copying->Run(run); };
    if (!_worker.TryExecuteOnBackgroundThread(work, "StreamingAssetsInstaller")) co_return;
    while (copying->GetState() == Copying::State::Running) {
        if (onProgress) onProgress(copying->Progress());
        co_await engine::NextFrame();
    }

    if (copying->GetState() == Copying::State::Failed) {
        // The next start of the game tries again. Until then, files that haven't been copied are read from
        // the package.
        _logger->Error("installation failed", {copying->Failure()});
        co_return;
    }
    if (onProgress) onProgress(1);
    _logger->Info(SafeFormat("installed assets count: {0}", copying->Copied()));
    _logger->Info(SafeFormat("removed old files count: {0}", copying->Removed()));
    _setting.SetStreamingAssetsInstalledVersion(_gameVersion);
    _logger->Info("installation completed");
}

}  // namespace framework
