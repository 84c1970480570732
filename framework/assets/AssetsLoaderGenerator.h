#pragma once

#include <optional>

#include "engine/data/Descriptor.h"
#include "framework/assets/AssetWebProvider.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/assets/GraphicFilesHelper.h"

namespace framework {

class ServiceLocator;

/// Creates `AssetsLoader` with its parts and registers it as a service. Each game derives a class from this
/// one that says where its files come from.
class AssetsLoaderGenerator : public engine::Component, public IStreamingAssetsInstalledSetting {
public:
    ~AssetsLoaderGenerator() override;

protected:
    virtual const IFileIdToAssetConverter& GetConverter() const = 0;
    virtual DeviceGraphicsQuality GetQuality() const = 0;
    virtual std::optional<std::string> GetAssetsServerUrl() const = 0;
    virtual std::int64_t GetFilesUpdatedTimestamp() const = 0;
    virtual std::int32_t GetSpriteCacheSizeMB() const = 0;
    virtual void DownloadQualityGraphicsList(DeviceGraphicsQuality quality,
                                             GraphicFilesHelper::OnDownloaded onDownloaded) = 0;
    virtual std::string GameVersion() const = 0;
    /// Called when downloads work again. Should raise `AssetsAvailableEventData` as soon as the components
    /// that lack assets are ready for it.
    virtual void OnRecovery() = 0;

    /// Null until `Start` has been called.
    framework::GraphicFilesHelper* GraphicFilesHelper() { return _pieces ? &_pieces->graphicFiles : nullptr; }
    const framework::GraphicFilesHelper* GraphicFilesHelper() const {
        return _pieces ? &_pieces->graphicFiles : nullptr;
    }

    void Start() override;

private:
    /// The loader and its parts. Each part uses only those before it.
    struct Pieces {
        Pieces(AssetsLoaderGenerator& game, ServiceLocator& services, ICoroutineRunner& runner,
               platform::IHttp& http, engine::Resources& package);

        const std::unique_ptr<ILogger> logger;
        const AssetsConfig config = AssetsConfig::Get();
        framework::GraphicFilesHelper graphicFiles;
        StreamingAssets shipped;
        AssetWebProvider provider;
        StreamingAssetsInstaller installer;
        AssetsLoader loader;
    };

    std::optional<Pieces> _pieces;
};

}  // namespace framework
