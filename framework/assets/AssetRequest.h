#pragma once

#include <functional>
#include <memory>

#include "framework/assets/AssetHandle.h"

namespace framework {

/// A request to load one file for one handle. The code that loads the file must call `Complete` or `Fail`
/// once, on the main thread.
class AssetRequest {
public:
    AssetRequest(AssetHandlePtr assetHandle, bool isOnDevice, int assetPriority = 0)
        : handle(std::move(assetHandle)), isCachedLocally(isOnDevice), priority(assetPriority) {}

    const AssetInfo& Info() const { return handle->Info(); }

    void Complete(AssetResource resource) {
        if (onCompleted) onCompleted(resource);
        handle->SetResource(std::move(resource), source);
    }
    void Fail() { Complete({}); }

    const AssetHandlePtr handle;
    const bool isCachedLocally;
    /// Requests with higher numbers are downloaded later.
    const int priority;
    AssetSource source = AssetSource::Unknown;
    /// Whether the request has started again because the file on the device was damaged.
    bool isSecondTry = false;
    /// Called before the listeners of the handle. The resource is empty if loading failed.
    std::function<void(const AssetResource& resource)> onCompleted;
};

using AssetRequestPtr = std::shared_ptr<AssetRequest>;

/// Finds the files of assets, on the device or on the network, and loads them.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    /// Calls `Complete` or `Fail` on the request, before it returns or later.
    virtual void Load(AssetRequestPtr request) = 0;
    virtual bool IsCachedLocally(const AssetInfo& info) const = 0;
};

}  // namespace framework
