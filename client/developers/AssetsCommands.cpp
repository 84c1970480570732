/*
 * Gives developers console commands that download assets by id or name, and one that puts an
 * armour asset into the current scene. Loading is asynchronous: `LoadArmor` only starts it, and
 * `ShowArmor` runs on completion, creates the figure and logs what was found. Without an assets
 * loader the commands do nothing.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Instantiate.h"
#include "engine/stage/Figure.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/console/CommandTable.h"

namespace client::AssetsCommands {
namespace {

/// Creates the asset below `parent`, and returns whether this has created a figure. `hasSprites` receives
/// whether the figure has sprite libraries. The asset is either such a library itself, like armour, or a
/// template that may contain a figure.
bool CreateFigure(const framework::AssetHandle& asset, engine::Node& parent, bool& hasSprites) {
    if (const auto library = asset.GetAsset<engine::SpriteLibrary>()) {
        // A library can't be displayed alone, so the parent itself gets a figure that uses it.
        parent.Add<engine::Figure>().SetLibrary(library);
    } else if (const auto object = asset.GetAsset<engine::Template>()) {
        engine::Instantiate(*object, &parent);
    }
    // Searching afterwards covers both cases. A template without a figure, or an asset of another
    // type, leaves nothing to find under a fresh parent.
    const auto* const figure = parent.GetInChildren<engine::Figure>(true);
    hasSprites = figure && !figure->Libraries().empty();
    return figure != nullptr;
}

// Releases the handle on both paths, after a failed load as well as after the figure has been
// created.
void ShowArmor(framework::AssetHandle& asset) {
    if (asset.HasFailed()) return asset.Release();
    bool hasSprites = false;
    const bool hasFigure =
        CreateFigure(asset, engine::Engine::Current().GetScene().Create("heeeere"), hasSprites);
    engine::log::Warning(framework::SafeFormat("spriteLibrary: {0}\nasset: {1}", hasFigure, hasSprites));
    asset.Release();
}

void LoadArmor(std::uint64_t id) {
    if (auto* const loader = GameServices::GetService<framework::AssetsLoader>())
        if (const framework::AssetHandlePtr asset = loader->TryLoadAssetAsync(id))
            asset->OnCompleted(ShowArmor);
}

// The empty callback means that nothing is reported when the download ends.
void DownloadById(std::uint64_t id) {
    if (auto* const loader = GameServices::GetService<framework::AssetsLoader>())
        loader->PreDownload(id, [] {});
}

void DownloadByName(const std::string& name) {
    if (auto* const loader = GameServices::GetService<framework::AssetsLoader>())
        loader->PreDownload(name, [] {});
}

}  // namespace

Commands All() {
    return framework::CommandTable("assets.", {{"get-by-id", DownloadById, {"id"}},
                                               {"get-by-name", DownloadByName, {"name"}},
                                               {"armor", LoadArmor, {"id"}}});
}

}  // namespace client::AssetsCommands
