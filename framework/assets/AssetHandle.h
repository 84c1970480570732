#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Signal.h"
#include "engine/render/Bundle.h"
#include "framework/assets/AssetInfo.h"
#include "framework/core/ILogger.h"

namespace framework {

/// What a file held: a sprite, or an object from a bundle. Empty when it couldn't be loaded.
struct AssetResource {
    explicit operator bool() const { return static_cast<bool>(asset); }

    engine::AnyAsset asset;
    /// Where the asset came from, for those who want all that is in there.
    engine::BundlePtr bundle;
};

/// An asset that somebody has asked for, perhaps still on its way. All who show the same asset share one
/// handle, and each gives it back once with `Release`.
///
///     _asset = loader->LoadAssetAsync(offer.backgroundId);
///     _asset->OnCompleted<&OfferSlot::ShowBackground>(this);
class AssetHandle final : public std::enable_shared_from_this<AssetHandle> {
public:
    using Listener = std::function<void(AssetHandle&)>;

    /// The logger may be null. Counts as asked for once.
    explicit AssetHandle(AssetInfo info, ILogger* logger = nullptr)
        : _info(std::move(info)), _logger(logger) {}

    const AssetInfo& Info() const { return _info; }
    AssetSource Source() const { return _source; }
    /// Also when there turned out to be nothing.
    bool IsCompleted() const { return _isCompleted; }
    /// Whether there turned out to be nothing. Asking for the asset again tries again.
    bool HasFailed() const { return _isCompleted && !IsReleased() && !_resource; }
    bool IsReleased() const { return _referenceCount == 0; }
    int ReferenceCount() const { return _referenceCount; }

    /// Null while it is on its way, when it couldn't be loaded and when it is of another kind. Scene objects
    /// come as `engine::Template`.
    template <class T>
    std::shared_ptr<const T> GetAsset() const {
        return _resource.asset.Get<T>();
    }
    template <class T>
    bool HasAsset() const {
        return GetAsset<T>() != nullptr;
    }
    /// All objects of this kind in its bundle.
    template <class T>
    std::vector<std::shared_ptr<const T>> GetAllAssets() const {
        std::vector<std::shared_ptr<const T>> all;
        if (!_resource.bundle) return all;
        for (const engine::AnyAsset& any : _resource.bundle->LoadAll())
            if (auto asset = any.Get<T>()) all.push_back(std::move(asset));
        return all;
    }

    /// Calls once: at once when it is completed already, never when it is released before.
    template <auto METHOD, class T>
    void OnCompleted(T* target) {
        if (_isCompleted) return (target->*METHOD)(*this);
        _onCompleted.Subscribe<Guarded<METHOD>{}>(target);
    }
    void OnCompleted(Listener listener);
    /// Calls whenever a better file has taken the place of the one before.
    template <auto METHOD, class T>
    void OnUpdated(T* target) {
        _onUpdated.Subscribe<Guarded<METHOD>{}>(target);
    }
    void OnUpdated(Listener listener);
    /// Ends what a target has subscribed to.
    template <auto ON_COMPLETED, auto ON_UPDATED, class T>
    void Forget(T* target) {
        _onCompleted.Unsubscribe<Guarded<ON_COMPLETED>{}>(target);
        _onUpdated.Unsubscribe<Guarded<ON_UPDATED>{}>(target);
    }

    /// One more user; false for a released handle, which stays so.
    bool Retain();
    /// One user less. The last one lets the asset go.
    void Release();
    void ForceRelease();

    // For those who load.

    /// Only the first resource counts.
    void SetResource(AssetResource resource, AssetSource source);
    /// Takes over what a better file held. Nothing changes when that couldn't be loaded.
    void UpdateResource(AssetHandle& updated);
    /// Another file for the same id.
    void ChangeAssetToLoad(AssetInfo info);

private:
    using Event = engine::Signal<AssetHandle&>;

    /// Stands for a listener's method, called through `Tell`.
    template <auto METHOD>
    struct Guarded {
        template <class T>
        friend auto operator->*(T* target, Guarded) {
            return [target](AssetHandle& handle) { Call(target, handle); };
        }
        template <class T>
        static void Call(T* target, AssetHandle& handle) {
            Tell(std::bind_front(METHOD, target), handle);
        }
    };
    /// Whole screens are set up in there. What one of them throws is reported and takes the asset from nobody
    /// else.
    static void Tell(const Listener& listener, AssetHandle& handle);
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
