/*
 * Chooses how to load an asset by the type of its file, then lets a coroutine wait for the engine
 * to open it and pass the result to the callback. Paths and bytes in memory take the same way
 * through `Open`.
 */
#include "framework/assets/AssetFileLoader.h"

namespace framework {

void AssetFileLoader::Load(const AssetInfo& info, const std::filesystem::path& file, OnLoaded onLoaded) {
    Open(info, std::move(onLoaded), file);
}

void AssetFileLoader::LoadBytes(const AssetInfo& info, const std::string& bytes, OnLoaded onLoaded) {
    Open(info, std::move(onLoaded), bytes, info.fileName);
}

// The pack is either a path, or bytes and their file name, and is passed on unchanged to the
// engine's matching overload.
template <class... Source>
void AssetFileLoader::Open(const AssetInfo& info, OnLoaded onLoaded, const Source&... source) {
    if (info.IsBundle()) {
        _runner.Run(LoadBundle(_logger, info, engine::OpenBundle(source...), std::move(onLoaded)));
    } else if (info.Type() == "png") {
        _runner.Run(LoadPicture(engine::OpenPicture(source...), std::move(onLoaded)));
    } else {
        _logger.Error("missing file loader for file extension: " + info.Type());
        onLoaded({});
    }
}

engine::Routine AssetFileLoader::LoadPicture(engine::PictureLoading loading, OnLoaded onLoaded) {
    co_await loading;
    const engine::SpritePtr sprite = loading.Get();
    onLoaded(sprite ? AssetResource{.asset = sprite, .bundle = nullptr} : AssetResource());
}

// Parameters other than the logger are taken by value, because the coroutine outlives the caller's
// arguments while it waits. The logger must outlive the coroutine.
engine::Routine AssetFileLoader::LoadBundle(ILogger& logger, AssetInfo info, engine::BundleLoading loading,
                                            OnLoaded onLoaded) {
    co_await loading;
    AssetResource resource{.asset = {}, .bundle = loading.Get()};
    if (resource.bundle) {
        const std::string name = AssetNameRules::GetAssetBundleName(info.fileName);
        // The last "__" counts: in "ui__shop__icon" it is at 8, so the object's name starts at 10
        // and is "icon".
        const std::size_t separator = name.rfind("__");
        const std::vector<std::string>& objects = resource.bundle->Objects();
        if (separator != std::string::npos)
            resource.asset = resource.bundle->Load(std::string_view(name).substr(separator + 2));
        else if (!objects.empty())
            resource.asset = resource.bundle->Load(objects.front());
        if (!resource.asset) logger.Error("no such object in bundle " + info.ToText());
    }
    // A resource without an asset counts as empty, so a bundle that lacks the object isn't passed
    // on either.
    onLoaded(resource ? std::move(resource) : AssetResource());
}

}  // namespace framework
