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

/// An asset of any kind: a template, a sprite, a sprite library, an animator controller or clip, settings.
class AnyAsset {
public:
    AnyAsset() = default;
    template <class T>
    AnyAsset(std::shared_ptr<const T> asset) : _type(&typeid(T)), _asset(std::move(asset)) {}
    AnyAsset(const std::type_info& type, std::shared_ptr<const void> asset)
        : _type(&type), _asset(std::move(asset)) {}

    explicit operator bool() const { return _asset != nullptr; }
    /// Null when it is of another kind.
    template <class T>
    std::shared_ptr<const T> Get() const {
        return _asset && *_type == typeid(T) ? std::static_pointer_cast<const T>(_asset) : nullptr;
    }

private:
    const std::type_info* _type = nullptr;
    std::shared_ptr<const void> _asset;
};

/// Scene objects and pictures that come in one file, perhaps over the network. They find what they refer to
/// in the bundle first, then in the game's content, which never sees the bundle.
///
/// It closes when nobody holds it any more. What was loaded from it lives on for as long as it is used.
class Bundle {
public:
    Bundle(std::string name, BundleFile file, Resources& game, PictureStore& pictures);
    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;

    const std::string& Name() const { return _name; }
    /// What it was made to carry, in order.
    const std::vector<std::string>& Objects() const { return _objects; }

    /// Empty when there is no such object, or when it is damaged, which is reported.
    AnyAsset Load(std::string_view object) const;
    /// Those that are damaged are left out.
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

/// A bundle on its way. Routines wait for it with `co_await`.
class BundleLoading {
public:
    BundleLoading() = default;

    bool KeepWaiting() const;
    bool IsDone() const { return !KeepWaiting(); }
    /// Null until it is done, and when the file is missing or damaged, which is reported.
    BundlePtr Get() const { return IsDone() ? _loading.Get() : nullptr; }

private:
    friend BundleLoading OpenBundle(const std::filesystem::path& file);
    friend BundleLoading OpenBundle(std::string bytes, std::string name);

    explicit BundleLoading(Loading<Bundle> loading) : _loading(std::move(loading)) {}

    Loading<Bundle> _loading;
};

/// Reads a bundle on another thread, and decodes its pictures there. It is done when they are on the graphics
/// device, so that nothing holds up the frame which shows them first.
BundleLoading OpenBundle(const std::filesystem::path& file);
/// The same for the bytes of a file. `name` is for reports.
BundleLoading OpenBundle(std::string bytes, std::string name);

}  // namespace engine
