#pragma once

#include <cstdint>
#include <deque>
#include <unordered_map>

#include "framework/assets/AssetRequest.h"
#include "framework/core/IDispatcher.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// The queue of assets to load, with those on the device first. The limit on concurrent requests applies
/// separately to files on the device and to downloads, so that a hanging network doesn't hold up files that
/// are already on the device.
class AssetLoadingProcess : public WeakTarget {
public:
    /// Called for each asset that has been loaded, before the listeners of its handle.
    using OnLoaded = std::function<void(const AssetInfo& info, const AssetResource& resource)>;

    AssetLoadingProcess(IDispatcher& dispatcher, IAssetProvider& provider, std::uint32_t maxConcurrentAssets,
                        ILogger* logger, OnLoaded onLoaded);

    /// Adds an asset to the queue and returns its handle. If the asset is already queued or loading, returns
    /// the existing handle, unless that has been released.
    AssetHandlePtr AddAssetRequest(const AssetInfo& info);
    bool IsCachedLocally(const AssetInfo& info) const { return _provider.IsCachedLocally(info); }

    std::size_t LoadingCount() const { return _queue.size(); }
    bool IsCurrentlyLoadingAsset() const { return !_inProgress.empty(); }

    /// Starts no further requests. Those in progress continue.
    void Pause() { _isPaused = true; }
    void Resume();

private:
    void GetNextAsset();
    void LoadNext();
    bool HasRoomFor(const AssetRequestPtr& request) const;
    void Start(AssetRequestPtr request);

    IDispatcher& _dispatcher;
    IAssetProvider& _provider;
    const std::size_t _maxConcurrentAssets;
    ILogger* const _logger;
    const OnLoaded _onLoaded;
    std::deque<AssetRequestPtr> _queue;
    std::unordered_map<std::uint64_t, AssetRequestPtr> _inProgress;
    bool _isPaused = false;
    bool _isLoadScheduled = false;
};

}  // namespace framework
