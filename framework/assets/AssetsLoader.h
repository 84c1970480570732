#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "framework/assets/AssetLoadingProcess.h"
#include "framework/assets/SpriteCache.h"
#include "framework/assets/StreamingAssetsInstaller.h"
#include "framework/core/ICustomService.h"

namespace framework {

/// Through this the game gets pictures and scene objects by the ids that its data carry. For the main thread.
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

    /// Never null. The caller gives the handle back with `Release`. Without such an asset it is completed and
    /// released already.
    AssetHandlePtr LoadAssetAsync(std::uint64_t fileId);
    AssetHandlePtr LoadAssetAsync(const AssetInfo& info);
    bool HasAsset(std::uint64_t fileId) const;
    /// Null when there is no such asset.
    AssetHandlePtr TryLoadAssetAsync(std::uint64_t fileId);

    /// Calls when the file is on the device, or can't be had; never for an unknown id.
    void PreDownload(std::uint64_t fileId, std::function<void()> onCompleted);
    void PreDownload(std::string_view shortName, std::function<void()> onCompleted);

    /// To be run once before anything is loaded.
    engine::Routine Install(StreamingAssetsInstaller::OnProgress onProgress = {}) {
        return _installer.Install(std::move(onProgress));
    }

    std::vector<AssetHandlePtr> GetAllHandles() const;
    /// Also false while one that nobody wants any more is still being loaded.
    bool AllAssetsAreReleased() const;
    /// Forgets the handles that nobody uses any more.
    void CleanReleased();
    /// Lets go of the pictures as well that are only kept because they were shown lately.
    void UnloadUnused();
    /// Lets everything go, whoever still uses it.
    void ShutDown();
    bool IsLoading() const { return LoadingCount() > 0 || IsCurrentlyLoadingAsset(); }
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
