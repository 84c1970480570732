/*
 * Builds the asset system when the game starts, registers its loader as a service and removes it
 * at the end. The parts live together in `_pieces` and refer to each other and to the generator,
 * so they must stay in place and not outlive it.
 */
#include "framework/assets/AssetsLoaderGenerator.h"

#include "engine/core/Engine.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace framework {

// Runs before `_pieces` is destroyed, so the service is gone before its pointer becomes invalid.
// If `Start` gave up early or the services have already ended, there is nothing to remove.
AssetsLoaderGenerator::~AssetsLoaderGenerator() {
    ServiceLocator* const services = _pieces && Services::Initialized() ? Services::Core() : nullptr;
    if (services) services->RemoveService<AssetsLoader>();
}

void AssetsLoaderGenerator::Start() {
    ServiceLocator* const services = Services::Core();
    auto* const runner = services ? services->GetService<ICoroutineRunner>() : nullptr;
    if (!runner) return;
    engine::Engine& engine = GetEngine();
    // Built in place, because the callbacks inside hold the address of the `Pieces` object.
    _pieces.emplace(*this, *services, *runner, engine.Get<platform::IHttp>(),
                    engine.Get<engine::Resources>());
    services->AddService<AssetsLoader>(&_pieces->loader);
}

// Later parts take references to earlier ones, so the order of declaration matters: `config` must
// also come before `provider` and `loader`. The callbacks ask the game anew at each call, as for
// the server's URL, while the quality, version, converter and cache size are read just once, here.
AssetsLoaderGenerator::Pieces::Pieces(AssetsLoaderGenerator& game, ServiceLocator& services,
                                      ICoroutineRunner& runner, platform::IHttp& http,
                                      engine::Resources& package)
    : logger(services.Logger().GetWrapper("ASSETS")),
      graphicFiles(
          services.BackgroundWorker(), services.FileStorage(), *logger,
          [&game] { return game.GetFilesUpdatedTimestamp(); }, game.GetQuality(),
          [&game](DeviceGraphicsQuality quality, framework::GraphicFilesHelper::OnDownloaded onDownloaded) {
              game.DownloadQualityGraphicsList(quality, std::move(onDownloaded));
          }),
      shipped(package),
      provider({.http = http,
                .shipped = shipped,
                .cdnUrl = [&game] { return game.GetAssetsServerUrl(); },
                .isValidForLowestQuality =
                    [this](std::uint64_t id, const std::string& fileName) {
                        return graphicFiles.IsValidForLowestQuality(id, fileName);
                    },
                .onRecovery = [&game] { game.OnRecovery(); }},
               config, services.FileStorage(), services.BackgroundWorker(), runner,
               logger->GetWrapper("WEB_ASSETS")),
      installer(shipped, services.BackgroundWorker(), services.FileStorage(), logger->GetWrapper("INSTALLER"),
                game, game.GameVersion()),
      loader({.converter = game.GetConverter(),
              .provider = provider,
              .dispatcher = services.Dispatcher(),
              .installer = installer},
             config.maxConcurrentAssetsLoading, game.GetSpriteCacheSizeMB(), logger->GetWrapper("LOADER")) {}

}  // namespace framework
