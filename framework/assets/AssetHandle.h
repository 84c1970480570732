#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Signal.h"
#include "engine/render/Bundle.h"
#include "framework/assets/AssetInfo.h"
#include "framework/core/ILogger.h"

namespace framework {

/// The content of an asset's file: a sprite, or an object from a bundle. Empty if it couldn't be loaded.
struct AssetResource {
    explicit operator bool() const { return static_cast<bool>(asset); }

    engine::AnyAsset asset;
    /// The bundle that contains the asset; its other objects can be loaded from there. Null if the file is a
    /// picture.
    engine::BundlePtr bundle;
};

/// An asset that has been requested and may still be loading. Users of the same asset share a handle, and
/// each must call `Release` once.
///
///     _asset = loader->LoadAssetAsync(offer.backgroundId);
///     _asset->OnCompleted<&OfferSlot::ShowBackground>(this);
class AssetHandle final : public std::enable_shared_from_this<AssetHandle> {
public:
    using Listener = std::function<void(AssetHandle&)>;

    /// `logger` may be null. The caller is the first user and must call `Release`.
    explicit AssetHandle(AssetInfo info, ILogger* logger = nullptr)
        : _info(std::move(info)), _logger(logger) {}

    const AssetInfo& Info() const { return _info; }
    AssetSource Source() const { return _source; }
    /// Whether loading has finished, even if it failed.
    bool IsCompleted() const { return _isCompleted; }
    /// Whether the asset couldn't be loaded. Requesting it again starts another attempt. Always false for a
    /// released handle.
    bool HasFailed() const { return _isCompleted && !IsReleased() && !_resource; }
    bool IsReleased() const { return _referenceCount == 0; }
    int ReferenceCount() const { return _referenceCount; }

    /// Returns null unless the asset is loaded and of this type. Scene objects are of type
    /// `engine::Template`.
    template <class T>
    std::shared_ptr<const T> GetAsset() const {
        return _resource.asset.Get<T>();
    }
    template <class T>
    bool HasAsset() const {
        return GetAsset<T>() != nullptr;
    }
    /// Returns all objects of this type in the asset's bundle.
    template <class T>
    std::vector<std::shared_ptr<const T>> GetAllAssets() const {
        std::vector<std::shared_ptr<const T>> all;
        if (!_resource.bundle) return all;
        for (const engine::AnyAsset& any : _resource.bundle->LoadAll())
            if (auto asset = any.Get<T>()) all.push_back(std::move(asset));
        return all;
    }

    /// Calls the method once when loading has finished, even if it failed, or right away if it already has.
    /// If the handle is released while the asset is loading, the method isn't called.
    template <auto METHOD, class T>
    void OnCompleted(T* target) {
        if (_isCompleted) return (target->*METHOD)(*this);
        _onCompleted.Subscribe<Guarded<METHOD>{}>(target);
    }
    void OnCompleted(Listener listener);
    /// Calls the method each time a file of better quality has replaced the asset.
    template <auto METHOD, class T>
    void OnUpdated(T* target) {
        _onUpdated.Subscribe<Guarded<METHOD>{}>(target);
    }
    void OnUpdated(Listener listener);
    /// Unsubscribes both methods of `target`.
    template <auto ON_COMPLETED, auto ON_UPDATED, class T>
    void Forget(T* target) {
        _onCompleted.Unsubscribe<Guarded<ON_COMPLETED>{}>(target);
        _onUpdated.Unsubscribe<Guarded<ON_UPDATED>{}>(target);
    }

    /// Adds a user. Returns false if the handle has already been released, which can't be undone.
    bool Retain();
    /// Removes a user. When none is left, the handle releases the asset.
    void Release();
    void ForceRelease();

    // The following functions are for the code that loads assets.

    /// Finishes loading and, unless the handle has been released, notifies the listeners. An empty resource
    /// means that loading failed. Only the first call has an effect; further ones are logged as errors.
    void SetResource(AssetResource resource, AssetSource source);
    /// Replaces the asset with that of `updated`, which has a better quality, and releases `updated`. If
    /// `updated` couldn't be loaded, the old asset stays.
    void UpdateResource(AssetHandle& updated);
    /// Switches to another file for the same id.
    void ChangeAssetToLoad(AssetInfo info);

private:
    using Event = engine::Signal<AssetHandle&>;

    /// Takes the place of a method pointer in `Signal::Subscribe`, so that the method is called through
    /// `Notify`.
    template <auto METHOD>
    struct Guarded {
        template <class T>
        friend auto operator->*(T* target, Guarded) {
            return [target](AssetHandle& handle) { Call(target, handle); };
        }
        template <class T>
        static void Call(T* target, AssetHandle& handle) {
            Notify(std::bind_front(METHOD, target), handle);
        }
    };
    /// Calls a listener and logs its exceptions. Listeners set up whole screens, and a failure in one must
    /// not keep the asset from the others.
    static void Notify(const Listener& listener, AssetHandle& handle);
    static Listener Guard(Listener listener);

    void Log(std::string_view format, const std::string& text) const;

    AssetInfo _info;
    ILogger* const _logger;
    AssetSource _source = AssetSource::Unknown;
    int _referenceCount = 1;
    bool _isCompleted = false;
    AssetResource _resource;
    Event _onCompleted;
    Event _onUpdated;
};

using AssetHandlePtr = std::shared_ptr<AssetHandle>;

}  // namespace framework
