#pragma once

#include <functional>

#include "engine/data/Event.h"
#include "engine/data/Template.h"
#include "framework/assets/AssetsAvailableEventData.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/Listens.h"
#include "framework/core/Logger.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ResourceManager.h"

namespace framework {

/// Loads and shows the scene object that belongs to an item of the game, such as a chest. The root of the
/// object must have a `TBehaviour`, which is then set up for the item.
template <class TData, class TBehaviour>
class BundleLoader : public engine::Component, public Listens<AssetsAvailableEventData> {
public:
    using BeforeSetup = std::function<void(TBehaviour& instance)>;

    static void Describe(engine::Descriptor<BundleLoader>& d) {
        d.Field("_isLoadingSwitch", &BundleLoader::_isLoadingSwitch);
        d.Field("_onBundleLoaded", &BundleLoader::_onBundleLoaded);
    }

    ~BundleLoader() override { ReleaseAsset(); }

    /// If the item's object is already shown or loading, it isn't loaded again, only set up for this item.
    /// `onFailed` is called if the object can't be loaded.
    void LoadBundleAsync(TData item, BeforeSetup beforeSetup = {}, std::function<void()> onFailed = {}) {
        Owner().SetActive(true);
        _beforeSetup = std::move(beforeSetup);
        _onFailed = std::move(onFailed);
        _item = std::move(item);
        const std::uint64_t fileId = GetFileId(_item);
        if (fileId == _loadedFileId && _instance) return Setup();
        if (fileId == _loadedFileId && _asset && !_asset->IsCompleted()) return;
        Clear();
        _loadedFileId = fileId;
        if (fileId == 0) return Fail(engine::TypeName(typeid(*this)) + " will not load bundle with id: 0");
        auto* const loader = FindService<AssetsLoader>();
        if (!loader) return;
        _asset = loader->LoadAssetAsync(fileId);
        _asset->template OnUpdated<&BundleLoader::ShowAsset>(this);
        _asset->template OnCompleted<&BundleLoader::ShowAsset>(this);
    }

    /// Null while no object is shown.
    TBehaviour* ItemInstance() const { return _instance.Get(); }

    void OnEvent(const AssetsAvailableEventData&) override {
        // Always try an unknown id again, even if `onFailed` has been called. If loading failed, try again
        // only if there is no `onFailed`: otherwise the caller has already carried on without the object.
        const bool isAwaited = _asset && (_asset->IsReleased() || (_asset->HasFailed() && !_onFailed));
        if (isAwaited) LoadBundleAsync(_item, _beforeSetup, _onFailed);
    }

protected:
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    /// Returns the asset id of the item's object, or 0 if it has none.
    virtual std::uint64_t GetFileId(const TData& item) const = 0;
    virtual void SetupBundle(const TData& item, TBehaviour& component) = 0;

private:
    void Clear() {
        if (_isLoadingSwitch) _isLoadingSwitch->SetState(1);
        DestroyInstance();
        ReleaseAsset();
    }

    void ShowAsset(AssetHandle& handle) {
        const engine::TemplatePtr original = handle.GetAsset<engine::Template>();
        if (!original)
            return Fail(SafeFormat("Could not parse asset sent to {0}, FileID: {1}, FileName: {2}",
                                   "BundleLoader", _loadedFileId, handle.Info().fileName));
        DestroyInstance();
        engine::Node& copy = ResourceManager::Instantiate(original->Root(), &Owner());
        _instance = copy.template Get<TBehaviour>();
        if (_instance) {
            copy.SetActive(true);
            Setup();
        } else {
            Fail(SafeFormat("Could not initialize downloaded bundle, desired behaviour was not found {0}",
                            engine::TypeName(typeid(TBehaviour))));
            ResourceManager::Destroy(copy);
            ReleaseAsset();
        }
        if (_isLoadingSwitch) _isLoadingSwitch->SetState(0);
    }

    void Setup() {
        if (_beforeSetup) _beforeSetup(*_instance);
        SetupBundle(_item, *_instance);
        _onBundleLoaded.Raise();
    }

    void DestroyInstance() {
        if (_instance) ResourceManager::Destroy(_instance->Owner());
        _instance = nullptr;
    }

    void ReleaseAsset() {
        if (!_asset) return;
        _asset->template Forget<&BundleLoader::ShowAsset, &BundleLoader::ShowAsset>(this);
        _asset->Release();
        _asset = nullptr;
    }

    void Fail(const std::string& text) {
        if (Logger* const log = Services::Log()) log->Warning(text);
        if (_onFailed && !_instance) _onFailed();
    }

    engine::Ref<MultiSwitch> _isLoadingSwitch;
    engine::Event<> _onBundleLoaded;

    TData _item{};
    BeforeSetup _beforeSetup;
    std::function<void()> _onFailed;
    std::uint64_t _loadedFileId = 0;
    AssetHandlePtr _asset;
    engine::Ref<TBehaviour> _instance;
};

}  // namespace framework
