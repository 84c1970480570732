/*
 * Opens bundles in two steps and finds assets in them. The function given to `LoadAsync` reads and
 * parses the bytes, then returns a second function that builds the `Bundle` with the engine's
 * stores. The constructor registers every picture and makes the sprites available to the bundle's
 * own `Resources`, so that its JSON assets can refer to them. `BundleLoading` waits first for the
 * bundle, then for its pictures.
 */
#include "engine/render/Bundle.h"

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Template.h"
#include "engine/render/PictureFile.h"

namespace engine {
namespace {

Pixels DecodeFromAlbum(const std::string& album, const AlbumEntry& entry) {
    return DecodeOrThrow(std::string_view(album).substr(entry.offset, entry.length),
                         "\"" + entry.name + "\" in a bundle");
}

FinishLoading<Bundle> Prepare(std::string bytes, const std::string& name) {
    // The file is parsed right here, not in the returned function. That function moves the
    // contents out of the shared file, so it can build a complete bundle only once.
    return [name, file = std::make_shared<BundleFile>(BundleFile::Read(std::move(bytes), name))] {
        Engine& engine = Engine::Current();
        return std::make_shared<const Bundle>(name, std::move(*file), engine.Get<Resources>(),
                                              engine.Get<PictureStore>());
    };
}

}  // namespace

Bundle::Bundle(std::string name, BundleFile file, Resources& game, PictureStore& pictures)
    : _name(std::move(name)),
      _objects(std::move(file.objects)),
      _content(std::make_unique<Resources>(game, std::move(file.data))) {
    // Uses the pictures, scale and album, which the initialisers above haven't moved from. It also
    // needs `_content` to exist.
    AddPictures(file, pictures);
}

void Bundle::AddPictures(const BundleFile& file, PictureStore& pictures) {
    std::vector<PicturePtr> all;
    for (const AlbumEntry& entry : file.pictures) {
        // Each decoder shares ownership of the album, so the bytes outlive the bundle for as long
        // as a picture may still need them.
        all.push_back(pictures.Add([album = file.album, entry] { return DecodeFromAlbum(*album, entry); },
                                   entry.size * file.scale));
        // If two entries have the same name, the later one replaces the sprite of the earlier one.
        _sprites[entry.name] = std::make_shared<const Sprite>(
            Sprite{.name = entry.name, .picture = all.back(), .size = entry.size, .border = entry.border});
    }
    _preparation = pictures.Prepare(all);
    // The loader refers to the bundle by `this`. `_content` is declared after `_sprites` and is
    // therefore destroyed before the map that the loader searches.
    _content->AddLoader<Sprite>([this](Resources&, const std::string& path) -> FinishLoading<Sprite> {
        const auto sprite = _sprites.find(path);
        if (sprite == _sprites.end()) return {};
        return [found = sprite->second] { return found; };
    });
}

AnyAsset Bundle::Load(std::string_view object) const {
    const std::string path(object);
    try {
        // JSON assets win over sprites of the same name. If one fails to load, the result is
        // empty, and the sprite isn't tried.
        if (const auto json = _content->ReadJson(path)) {
            const AssetKind kind = KindOf(*json);
            return {kind.type, _content->Find(path, kind)};
        }
    } catch (const std::exception& failure) {
        log::Error(failure.what());
        return {};
    }
    const auto sprite = _sprites.find(path);
    return sprite == _sprites.end() ? AnyAsset() : AnyAsset(sprite->second);
}

std::vector<AnyAsset> Bundle::LoadAll() const {
    std::vector<AnyAsset> all;
    for (const std::string& object : _objects)
        if (AnyAsset asset = Load(object)) all.push_back(std::move(asset));
    return all;
}

AssetKind Bundle::KindOf(const Json& json) const {
    const Json* const name = json.Find("asset");
    if (!name) return AssetKindOf<Template>();
    // A value that isn't text ends in the same error as an unknown name.
    const AssetKind* const kind = name->AsText() ? _content->Types().FindAsset(*name->AsText()) : nullptr;
    if (!kind) throw DataError(name->Place() + ": unknown kind of asset");
    return *kind;
}

bool BundleLoading::KeepWaiting() const {
    if (!_loading.IsDone()) return true;
    const BundlePtr bundle = _loading.Get();
    // A failed load leaves no bundle, and waiting ends at once instead of going on forever.
    return bundle && bundle->_preparation.KeepWaiting();
}

BundleLoading OpenBundle(const std::filesystem::path& file) {
    const std::string name = file.string();
    return BundleLoading(Engine::Current().Get<Resources>().LoadAsync<Bundle>(name, [file, name] {
        std::string why;
        auto bytes = ReadFile(file, &why);
        if (!bytes) throw DataError(why);
        return Prepare(std::move(*bytes), name);
    }));
}

BundleLoading OpenBundle(std::string bytes, std::string name) {
    return BundleLoading(Engine::Current().Get<Resources>().LoadAsync<Bundle>(
        name, [bytes = std::move(bytes), name] { return Prepare(bytes, name); }));
}

}  // namespace engine
