#pragma once

#include <cstdint>
#include <deque>
#include <unordered_map>

#include "framework/assets/AssetRequest.h"
#include "framework/core/IDispatcher.h"
#include "framework/core/WeakTarget.h"

namespace framework {

/// The queue of what is to be loaded: what is on the device goes first. So many at a time of this, and as
/// many of all else: a network that hangs holds nothing up that is here already.
class AssetLoadingProcess : public WeakTarget {
public:
    /// Called with everything that was loaded, before its users hear of it.
    using OnLoaded = std::function<void(const AssetInfo& info, const AssetResource& resource)>;

    AssetLoadingProcess(IDispatcher& dispatcher, IAssetProvider& provider, std::uint32_t maxConcurrentAssets,
                        ILogger* logger, OnLoaded onLoaded);

    /// The same handle for as long as the asset is under way and wanted.
    AssetHandlePtr AddAssetRequest(const AssetInfo& info);
    bool IsCachedLocally(const AssetInfo& info) const { return _provider.IsCachedLocally(info); }

    std::size_t LoadingCount() const { return _queue.size(); }
    bool IsCurrentlyLoadingAsset() const { return !_inProgress.empty(); }

    /// What is under way already goes on.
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
    bool _isWoken = false;
};

}  // namespace framework
