#pragma once

#include <map>

#include "framework/assets/AssetsLoaderGenerator.h"
#include "framework/core/Listens.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"

namespace client {

/// Connects the loading of assets with this game's server. Keeps the server's lists of graphics up to date,
/// and makes the login wait while they are being downloaded.
class TarnwickAssetsLoaderGenerator final
    : public framework::AssetsLoaderGenerator,
      public framework::IFileIdToAssetConverter,
      public framework::Listens<game::model::AssetsTimestamp, game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<TarnwickAssetsLoaderGenerator>&) {}

    std::optional<framework::AssetInfo> Convert(std::uint64_t fileId) const override;
    std::optional<framework::AssetInfo> Convert(std::string_view shortName) const override;

    std::string StreamingAssetsInstalledVersion() const override;
    void SetStreamingAssetsInstalledVersion(std::string version) override;

    void OnEvent(const game::model::AssetsTimestamp& timestamp) override;
    void OnEvent(const game::model::GameStateEventData& event) override;

protected:
    void Awake() override;

    const framework::IFileIdToAssetConverter& GetConverter() const override { return *this; }
    framework::DeviceGraphicsQuality GetQuality() const override {
        return framework::DeviceGraphicsQuality::Quality100;
    }
    std::optional<std::string> GetAssetsServerUrl() const override;
    std::int64_t GetFilesUpdatedTimestamp() const override;
    std::int32_t GetSpriteCacheSizeMB() const override { return 2; }
    void DownloadQualityGraphicsList(framework::DeviceGraphicsQuality quality,
                                     framework::GraphicFilesHelper::OnDownloaded onDownloaded) override;
    std::string GameVersion() const override;
    void OnRecovery() override;

private:
    /// The files of one quality. If the server lists an id or a short name twice, the first entry counts.
    struct FileList {
        std::unordered_map<std::uint64_t, std::string> names;
        std::unordered_map<std::string, std::uint64_t> ids;
    };

    void DownloadAndContinue(std::function<void()> onFinishAlways);
    engine::Routine WaitForAssetsToDownload(std::function<void()> onFinishAlways);
    /// Requests the list again after longer and longer pauses, until it has arrived.
    engine::Routine TryAgain();
    const FileList* Files() const;

    std::map<framework::DeviceGraphicsQuality, FileList> _files;
    /// The last known address of the assets server. Kept because a restart clears the server's settings while
    /// pictures are still being downloaded.
    mutable std::optional<std::string> _assetsServerUrl;
    engine::RoutineHandle _waitCoroutine;
    engine::RoutineHandle _nextTry;
};

}  // namespace client
