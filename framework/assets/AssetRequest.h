#pragma once

#include <functional>
#include <memory>

#include "framework/assets/AssetHandle.h"

namespace framework {

/// One file to load, for one handle. Whoever loads it ends it once, on the main thread.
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
    /// Those with higher numbers are downloaded later.
    const int priority;
    AssetSource source = AssetSource::Unknown;
    /// Its file on the device was damaged, and it has begun anew.
    bool isSecondTry = false;
    /// Called before those who wait for the handle. With an empty resource when there is none.
    std::function<void(const AssetResource& resource)> onCompleted;
};

using AssetRequestPtr = std::shared_ptr<AssetRequest>;

/// Knows where the files are.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    /// Ends the request at once or later.
    virtual void Load(AssetRequestPtr request) = 0;
    virtual bool IsCachedLocally(const AssetInfo& info) const = 0;
};

}  // namespace framework
