#pragma once

#include "engine/data/Descriptor.h"
#include "framework/assets/AssetHandle.h"

namespace framework {

/// Holds an asset's handle and releases it when this component is destroyed.
class AssetDestroyGuard final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AssetDestroyGuard>&) {}

    ~AssetDestroyGuard() override { SetHandle(nullptr); }

    const AssetHandlePtr& Handle() const { return _handle; }
    /// Takes over the caller's reference to the handle, and releases the previous handle. Does nothing if the
    /// handle is the same.
    void SetHandle(AssetHandlePtr handle) {
        if (_handle == handle) return;
        if (_handle) _handle->Release();
        _handle = std::move(handle);
    }

private:
    AssetHandlePtr _handle;
};

}  // namespace framework
