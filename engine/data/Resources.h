#pragma once

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/data/Codec.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

class Engine;
class LoadingThread;
class Resources;

/// The rest of loading an asset, for the main thread. Empty or answering null when there is no such asset.
template <class T>
using FinishLoading = std::function<std::shared_ptr<const T>()>;

/// Does on any thread what takes long. Throws a DataError where the asset is there but damaged. `content` is
/// where it is looked for, and what it refers to as well.
template <class T>
using Loader = std::function<FinishLoading<T>(Resources& content, const std::string& path)>;

/// An asset on its way. Routines wait for it with `co_await`.
template <class T>
class Loading {
public:
    bool IsDone() const { return _state->isDone; }
    bool KeepWaiting() const { return !IsDone(); }
    /// Null until it is done, and when the asset is missing.
    std::shared_ptr<const T> Get() const { return std::static_pointer_cast<const T>(_state->asset); }

private:
    friend class Resources;

    struct State {
        std::shared_ptr<const void> asset;
        bool isDone = false;
    };

    std::shared_ptr<State> _state = std::make_shared<State>();
};

/// The game's content by path without extension, such as "widgets/button", relative to the content folders.
///
/// Texts and bytes are `std::string` assets. Templates, the theme and described classes need no loader.
/// Everything but the reading of files happens on the main thread.
class Resources {
public:
    /// What is found in an earlier folder hides what later ones have.
    Resources(Engine& engine, const TypeRegistry& types, std::vector<std::filesystem::path> folders);
    /// Content of its own, as JSON by path, that may refer to the game's. What it has hides what the game has
    /// from itself only. Nothing can be loaded from it in the background.
    Resources(Resources& game, Json files);
    ~Resources();
    Resources(const Resources&) = delete;
    Resources& operator=(const Resources&) = delete;

    const TypeRegistry& Types() const { return _types; }
    const std::vector<std::filesystem::path>& Folders() const { return _folders; }
    /// The constants that data refers to as "@name", by section.
    const Json& Theme();

    /// The file with the first of these extensions that there is. On any thread.
    std::optional<std::filesystem::path> FindFile(std::string_view path,
                                                  std::initializer_list<std::string_view> extensions) const;

    /// Nothing when there is no such file. Throws a DataError when it is damaged. On any thread.
    std::optional<Json> ReadJson(std::string_view path) const;

    /// Says how assets of a type are loaded. They are shared while somebody holds them, or kept for the whole
    /// run.
    template <class T>
    void AddLoader(Loader<T> loader, bool areKept = false) {
        _loaders[typeid(T)] = {
            [loader = std::move(loader)](Resources& content, const std::string& path) -> FinishLoading<void> {
                return loader(content, path);
            },
            areKept};
    }

    /// Null when the asset is missing or damaged, which is reported. Loaded assets are shared.
    template <class T>
    std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(Load(path, AssetKindOf<T>(), true));
    }
    /// The same, but a missing asset is no error.
    template <class T>
    std::shared_ptr<const T> TryLoad(std::string_view path) {
        return std::static_pointer_cast<const T>(Load(path, AssetKindOf<T>(), false));
    }

    /// Reads and decodes on another thread. `done` is called on the main thread, in a later frame.
    template <class T>
    Loading<T> LoadAsync(std::string_view path, std::function<void(std::shared_ptr<const T>)> done = {}) {
        return StartLoading<T>(path, std::move(done), true);
    }
    template <class T>
    Loading<T> TryLoadAsync(std::string_view path, std::function<void(std::shared_ptr<const T>)> done = {}) {
        return StartLoading<T>(path, std::move(done), false);
    }

    /// The same for what is no part of the content: `load` runs on the other thread.
    template <class T>
    Loading<T> LoadAsync(std::string name, std::function<FinishLoading<T>()> load) {
        Loading<T> loading;
        RunAside(
            std::move(load),
            [this, name = std::move(name)](const FinishLoading<void>& finish) {
                return Guard(name, {typeid(T)}, true, finish);
            },
            Fulfil<T>(loading, {}));
        return loading;
    }

    /// Null when there is no such asset. Throws a DataError when it is damaged or contains itself.
    std::shared_ptr<const void> Find(std::string_view path, const AssetKind& kind);

private:
    using Done = std::function<void(std::shared_ptr<const void>)>;

    struct AssetLoader {
        Loader<void> load;
        bool areKept = false;
    };
    struct Asset {
        std::weak_ptr<const void> shared;
        std::shared_ptr<const void> kept;
        bool isUnderway = false;
    };

    template <class T>
    Loading<T> StartLoading(std::string_view path, std::function<void(std::shared_ptr<const T>)> done,
                            bool isNeeded) {
        Loading<T> loading;
        Start(std::string(path), AssetKindOf<T>(), isNeeded, Fulfil<T>(loading, std::move(done)));
        return loading;
    }
    template <class T>
    static Done Fulfil(const Loading<T>& loading, std::function<void(std::shared_ptr<const T>)> done) {
        return [state = loading._state, done = std::move(done)](std::shared_ptr<const void> asset) {
            state->asset = std::move(asset);
            state->isDone = true;
            if (done) done(std::static_pointer_cast<const T>(state->asset));
        };
    }

    std::shared_ptr<const void> Load(std::string_view path, const AssetKind& kind, bool isNeeded);
    void Start(std::string path, const AssetKind& kind, bool isNeeded, Done done);
    void RunAside(std::function<FinishLoading<void>()> load,
                  std::function<std::shared_ptr<const void>(const FinishLoading<void>&)> finish, Done done);

    const AssetLoader& LoaderOf(const AssetKind& kind);
    std::shared_ptr<const void> Finish(const std::string& path, const AssetKind& kind,
                                       const FinishLoading<void>& finish);
    /// Reports what goes wrong and answers null then.
    std::shared_ptr<const void> Guard(std::string_view path, const AssetKind& kind, bool isNeeded,
                                      const FinishLoading<void>& load) const;

    Engine& _engine;
    const TypeRegistry& _types;
    std::vector<std::filesystem::path> _folders;
    /// Instead of the folders, for content that is not the game's.
    Resources* _game = nullptr;
    Json _files;
    std::optional<Json> _theme;
    std::unordered_map<std::type_index, AssetLoader> _loaders;
    std::map<std::pair<std::type_index, std::string>, Asset> _assets;
    /// Its end tells what is still under way that nobody waits for it any more.
    std::shared_ptr<Resources*> _life;
    std::unique_ptr<LoadingThread> _thread;
};

}  // namespace engine
