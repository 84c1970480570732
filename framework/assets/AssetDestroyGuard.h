#pragma once

#include "engine/data/Descriptor.h"
#include "framework/assets/AssetHandle.h"

namespace framework {

/// Gives an asset back when its scene object ends.
class AssetDestroyGuard final : public engine::Component {
public:
    static void Describe(engine::Descriptor<AssetDestroyGuard>&) {}

    ~AssetDestroyGuard() override { SetHandle(nullptr); }

    const AssetHandlePtr& Handle() const { return _handle; }
    /// Gives the one before back.
    void SetHandle(AssetHandlePtr handle) {
        if (_handle == handle) return;
        if (_handle) _handle->Release();
        _handle = std::move(handle);
    }

private:
    AssetHandlePtr _handle;
};

}  // namespace framework
