/*
 * Hands out one shared handle for each asset id. A request first looks for a live handle in
 * `_handles`, then for a picture in the cache, and only then joins the loading queue. Callbacks
 * fill the cache when loading ends and refresh it when a better quality arrives. Handles count
 * their users, and released ones stay in `_handles` until they are cleaned up or the id is
 * requested again.
 */
#include "framework/assets/AssetsLoader.h"

#include <algorithm>

namespace framework {

// The callback given to `_loadingProcess` uses `_cache`, and both use the logger, so the members
// must keep this order of declaration.
AssetsLoader::AssetsLoader(Parts parts, std::uint32_t maxConcurrentAssets, std::int32_t spriteCacheSizeMB,
                           std::unique_ptr<ILogger> logger)
    : _converter(parts.converter),
      _installer(parts.installer),
      _logger(std::move(logger)),
      _cache(_logger->GetWrapper("SPRITE_CACHE"), spriteCacheSizeMB),
      _loadingProcess(parts.dispatcher, parts.provider, maxConcurrentAssets, _logger.get(),
                      [this](const AssetInfo& info, const AssetResource& resource) {
                          // Don't cache a file that only stands in for one of better quality, which may be on
                          // the device by the next request.
                          if (_converter.Convert(info.id) != info) return;
                          if (const engine::SpritePtr sprite = resource.asset.Get<engine::Sprite>())
                              _cache.Add(info.id, sprite);
                      }) {}

AssetHandlePtr AssetsLoader::LoadAssetAsync(std::uint64_t fileId) {
    // An unknown id becomes an empty `AssetInfo`, which leads to the completed empty handle below.
    return LoadAssetAsync(_converter.Convert(fileId).value_or(AssetInfo()));
}

AssetHandlePtr AssetsLoader::LoadAssetAsync(const AssetInfo& info) {
    if (!_installer.Installed())
        _logger->Warning("streaming assets not installed, run installation first (AssetsLoader.Install)");
    if (AssetHandlePtr live = FindLiveHandle(info.id)) {
        // Each caller gets a reference of its own, so each must call `Release` once.
        live->Retain();
        return live;
    }
    if (!info.HasFile()) {
        const auto empty = std::make_shared<AssetHandle>(info, _logger.get());
        // Completed before it is released, so that callbacks added later find a finished handle.
        // It isn't put into `_handles`, so the id is looked up afresh next time.
        empty->SetResource({}, AssetSource::Unknown);
        empty->Release();
        return empty;
    }

    AssetHandlePtr handle;
    if (const engine::SpritePtr cached = _cache.Get(info.id)) {
        handle = std::make_shared<AssetHandle>(info, _logger.get());
        handle->SetResource({.asset = cached, .bundle = nullptr}, AssetSource::Cache);
        // An extra reference keeps the handle alive until `ShutDown`, so that later requests get it at once.
        handle->Retain();
    } else {
        handle = _loadingProcess.AddAssetRequest(info);
    }
    // Runs when a handle gets a better file after it was first shown, so that the cache doesn't go
    // on serving the older picture.
    handle->OnUpdated([this](AssetHandle& updated) {
        if (const engine::SpritePtr sprite = updated.GetAsset<engine::Sprite>())
            _cache.Update(updated.Info().id, sprite);
    });
    _handles[info.id] = handle;
    return handle;
}

bool AssetsLoader::HasAsset(std::uint64_t fileId) const {
    return _converter.Convert(fileId).value_or(AssetInfo()).HasFile();
}

AssetHandlePtr AssetsLoader::TryLoadAssetAsync(std::uint64_t fileId) {
    const std::optional<AssetInfo> info = _converter.Convert(fileId);
    return info ? LoadAssetAsync(*info) : nullptr;
}

void AssetsLoader::PreDownload(std::uint64_t fileId, std::function<void()> onCompleted) {
    if (const auto info = _converter.Convert(fileId)) PreDownload(*info, std::move(onCompleted));
}

void AssetsLoader::PreDownload(std::string_view shortName, std::function<void()> onCompleted) {
    PreDownload(_converter.Convert(shortName).value_or(AssetInfo()), std::move(onCompleted));
}

void AssetsLoader::PreDownload(const AssetInfo& info, std::function<void()> onCompleted) {
    // Any quality on the device is enough here, so no handle is created.
    if (_loadingProcess.IsCachedLocally(info)) return onCompleted();
    LoadAssetAsync(info)->OnCompleted([onCompleted = std::move(onCompleted)](AssetHandle& handle) {
        // Gives back the reference from `LoadAssetAsync`. The aim is to have the file on the
        // device, not to keep the asset in memory.
        handle.Release();
        onCompleted();
    });
}

std::vector<AssetHandlePtr> AssetsLoader::GetAllHandles() const {
    std::vector<AssetHandlePtr> all;
    for (const auto& [id, handle] : _handles) all.push_back(handle);
    return all;
}

bool AssetsLoader::AllAssetsAreReleased() const {
    return !IsCurrentlyLoadingAsset() &&
           std::ranges::all_of(_handles, [](const auto& entry) { return entry.second->IsReleased(); });
}

void AssetsLoader::CleanReleased() {
    // Handles made from cached pictures survive this, because of their extra reference.
    std::erase_if(_handles, [](const auto& entry) { return entry.second->IsReleased(); });
}

void AssetsLoader::UnloadUnused() {
    CleanReleased();
    _cache.ForceClearAll();
}

void AssetsLoader::ShutDown() {
    // Loops over a copy of the list, so a release that changes `_handles` can't break the loop.
    // The handles themselves aren't removed here.
    for (const AssetHandlePtr& handle : GetAllHandles()) handle->ForceRelease();
}

void AssetsLoader::PauseLoading() {
    _logger->Info("pausing assets loading");
    _loadingProcess.Pause();
}

void AssetsLoader::ResumeLoading() {
    _logger->Info("resuming assets loading");
    _loadingProcess.Resume();
}

AssetHandlePtr AssetsLoader::FindLiveHandle(std::uint64_t id) {
    const auto found = _handles.find(id);
    if (found == _handles.end()) return nullptr;
    // Don't reuse a failed handle: the network may be better by now. Code that still uses the old handle
    // keeps it until it calls `Release`.
    if (!found->second->IsReleased() && !found->second->HasFailed()) return found->second;
    // Only the map's reference goes away. The caller then creates a new handle under the same id.
    _handles.erase(found);
    return nullptr;
}

}  // namespace framework
