#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/data/Resources.h"
#include "engine/render/BundleFile.h"
#include "engine/render/PictureStore.h"

namespace engine {

/// An asset of any kind, such as a template, a sprite, a sprite library, an animator controller or settings.
class AnyAsset {
public:
    AnyAsset() = default;
    template <class T>
    AnyAsset(std::shared_ptr<const T> asset) : _type(&typeid(T)), _asset(std::move(asset)) {}
    AnyAsset(const std::type_info& type, std::shared_ptr<const void> asset)
        : _type(&type), _asset(std::move(asset)) {}

    explicit operator bool() const { return _asset != nullptr; }
    /// Null if the asset is empty or of another kind.
    template <class T>
    std::shared_ptr<const T> Get() const {
        return _asset && *_type == typeid(T) ? std::static_pointer_cast<const T>(_asset) : nullptr;
    }

private:
    const std::type_info* _type = nullptr;
    std::shared_ptr<const void> _asset;
};

/// Templates, pictures and other assets from a single file, which may have been downloaded. References
/// between them are looked up in the bundle first, then in the game's content. The game's own content can't
/// refer to a bundle.
///
/// A bundle is closed when its last owner releases it. Assets that were loaded from it stay usable.
class Bundle {
public:
    Bundle(std::string name, BundleFile file, Resources& game, PictureStore& pictures);
    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;

    const std::string& Name() const { return _name; }
    /// The names of the objects that the bundle was made for: "main" first, if it exists, then the others by
    /// name. `Load` also finds the parts that these objects use.
    const std::vector<std::string>& Objects() const { return _objects; }

    /// Returns an empty asset if there is no such object, or if it can't be loaded, which is logged. Wrong
    /// fields are logged, too, but the rest of the object is still loaded.
    AnyAsset Load(std::string_view object) const;
    /// Loads all of `Objects()` except missing and damaged ones.
    std::vector<AnyAsset> LoadAll() const;

private:
    friend class BundleLoading;

    void AddPictures(const BundleFile& file, PictureStore& pictures);
    AssetKind KindOf(const Json& json) const;

    std::string _name;
    std::vector<std::string> _objects;
    std::unordered_map<std::string, SpritePtr> _sprites;
    std::unique_ptr<Resources> _content;
    mutable PictureStore::Preparation _preparation;
};

using BundlePtr = std::shared_ptr<const Bundle>;

/// A bundle that is being loaded. Routines wait for it with `co_await`.
class BundleLoading {
public:
    BundleLoading() = default;

    bool KeepWaiting() const;
    bool IsDone() const { return !KeepWaiting(); }
    /// Null until loading has finished, or if the file can't be read, which is logged.
    BundlePtr Get() const { return IsDone() ? _loading.Get() : nullptr; }

private:
    friend BundleLoading OpenBundle(const std::filesystem::path& file);
    friend BundleLoading OpenBundle(std::string bytes, std::string name);

    explicit BundleLoading(Loading<Bundle> loading) : _loading(std::move(loading)) {}

    Loading<Bundle> _loading;
};

/// Reads a bundle and decodes its pictures on another thread. Loading finishes when the pictures are on the
/// graphics device, so that they don't delay the first frame that shows them.
BundleLoading OpenBundle(const std::filesystem::path& file);
/// Loads a bundle from the bytes of its file instead. Error messages about its data refer to it as `name`.
BundleLoading OpenBundle(std::string bytes, std::string name);

}  // namespace engine
