#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "framework/assets/AssetLoadingProcess.h"
#include "framework/assets/SpriteCache.h"
#include "framework/assets/StreamingAssetsInstaller.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Loads pictures and scene objects by the asset ids in the game's data. Use it on the main thread.
class AssetsLoader final : public ICustomService {
public:
    struct Parts {
        const IFileIdToAssetConverter& converter;
        IAssetProvider& provider;
        IDispatcher& dispatcher;
        StreamingAssetsInstaller& installer;
    };

    AssetsLoader(Parts parts, std::uint32_t maxConcurrentAssets, std::int32_t spriteCacheSizeMB,
                 std::unique_ptr<ILogger> logger);

    /// Never returns null. The caller must call `Release` on the handle. If there is no such asset, the
    /// handle is already completed and released.
    AssetHandlePtr LoadAssetAsync(std::uint64_t fileId);
    AssetHandlePtr LoadAssetAsync(const AssetInfo& info);
    bool HasAsset(std::uint64_t fileId) const;
    /// Returns null if the id is unknown.
    AssetHandlePtr TryLoadAssetAsync(std::uint64_t fileId);

    /// Downloads the file, unless the device already has it in some quality. Calls `onCompleted` afterwards,
    /// even if the download failed, but never for an unknown id.
    void PreDownload(std::uint64_t fileId, std::function<void()> onCompleted);
    /// For an unknown short name, calls `onCompleted` right away.
    void PreDownload(std::string_view shortName, std::function<void()> onCompleted);

    /// Copies the asset files that come with the app out of its package. Run this once before loading
    /// anything.
    engine::Routine Install(StreamingAssetsInstaller::OnProgress onProgress = {}) {
        return _installer.Install(std::move(onProgress));
    }

    std::vector<AssetHandlePtr> GetAllHandles() const;
    /// False while an asset is still loading, even if its handle has been released.
    bool AllAssetsAreReleased() const;
    /// Forgets all released handles.
    void CleanReleased();
    /// Forgets all released handles and empties the cache of recently used pictures.
    void UnloadUnused();
    /// Releases all assets, even those that are still in use.
    void ShutDown();
    bool IsLoading() const { return LoadingCount() > 0 || IsCurrentlyLoadingAsset(); }
    /// The number of assets in the queue, without those that are already being loaded.
    std::size_t LoadingCount() const { return _loadingProcess.LoadingCount(); }
    bool IsCurrentlyLoadingAsset() const { return _loadingProcess.IsCurrentlyLoadingAsset(); }
    void PauseLoading();
    void ResumeLoading();

private:
    AssetHandlePtr FindLiveHandle(std::uint64_t id);
    void PreDownload(const AssetInfo& info, std::function<void()> onCompleted);

    const IFileIdToAssetConverter& _converter;
    StreamingAssetsInstaller& _installer;
    const std::unique_ptr<ILogger> _logger;
    SpriteCache _cache;
    AssetLoadingProcess _loadingProcess;
    std::unordered_map<std::uint64_t, AssetHandlePtr> _handles;
};

}  // namespace framework
