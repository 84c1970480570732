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

/// The second part of loading an asset, which runs on the main thread. It is empty or returns null if there
/// is no such asset.
template <class T>
using FinishLoading = std::function<std::shared_ptr<const T>()>;

/// The first part of loading an asset, which can run on any thread and does the slow work. It finds the
/// asset's file, and other assets that the asset refers to, in `content`. Throws a DataError if the asset is
/// damaged.
template <class T>
using Loader = std::function<FinishLoading<T>(Resources& content, const std::string& path)>;

/// An asset that is being loaded. Routines can wait for it with `co_await`.
template <class T>
class Loading {
public:
    bool IsDone() const { return _state->isDone; }
    bool KeepWaiting() const { return !IsDone(); }
    /// Null until loading has finished. Stays null if the asset is missing or damaged.
    std::shared_ptr<const T> Get() const { return std::static_pointer_cast<const T>(_state->asset); }

private:
    friend class Resources;

    struct State {
        std::shared_ptr<const void> asset;
        bool isDone = false;
    };

    std::shared_ptr<State> _state = std::make_shared<State>();
};

/// Loads the game's content. Paths are relative to the content folders and have no extension, such as
/// "widgets/button".
///
/// Text files and raw bytes are loaded as `std::string`. Templates, the theme and described classes need no
/// loader. Use Resources on the main thread only, except for the functions whose comments allow any thread.
class Resources {
public:
    /// Files in an earlier folder hide those of the same name in later ones.
    Resources(Engine& engine, const TypeRegistry& types, std::vector<std::filesystem::path> folders);
    /// Separate content, given as JSON by path, that can also use the game's assets. Its own assets hide the
    /// game's of the same name, but only from this content. It can't load in the background.
    Resources(Resources& game, Json files);
    ~Resources();
    Resources(const Resources&) = delete;
    Resources& operator=(const Resources&) = delete;

    const TypeRegistry& Types() const { return _types; }
    const std::vector<std::filesystem::path>& Folders() const { return _folders; }
    /// The constants, by section, that data refers to as "@name".
    const Json& Theme();

    /// Returns the file with the first of these extensions that exists, from the first folder that has one.
    /// Can be called on any thread.
    std::optional<std::filesystem::path> FindFile(std::string_view path,
                                                  std::initializer_list<std::string_view> extensions) const;

    /// Returns nothing if there is no such file, and throws a DataError if it is damaged. Can be called on
    /// any thread.
    std::optional<Json> ReadJson(std::string_view path) const;

    /// Sets how assets of type T are loaded. Loaded assets stay in memory while they are in use or, with
    /// `areKept`, as long as the Resources that loaded them exist.
    template <class T>
    void AddLoader(Loader<T> loader, bool areKept = false) {
        _loaders[typeid(T)] = {
            [loader = std::move(loader)](Resources& content, const std::string& path) -> FinishLoading<void> {
                return loader(content, path);
            },
            areKept};
    }

    /// Returns an asset, which all callers share. Logs an error and returns null if it is missing or damaged.
    template <class T>
    std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(Load(path, AssetKindOf<T>(), true));
    }
    /// Like `Load`, but a missing asset isn't an error.
    template <class T>
    std::shared_ptr<const T> TryLoad(std::string_view path) {
        return std::static_pointer_cast<const T>(Load(path, AssetKindOf<T>(), false));
    }

    /// Loads an asset. The first part of its loader runs on another thread. `done` is called on the main
    /// thread, in a later frame, with null if the asset is missing or damaged.
    template <class T>
    Loading<T> LoadAsync(std::string_view path, std::function<void(std::shared_ptr<const T>)> done = {}) {
        return StartLoading<T>(path, std::move(done), true);
    }
    template <class T>
    Loading<T> TryLoadAsync(std::string_view path, std::function<void(std::shared_ptr<const T>)> done = {}) {
        return StartLoading<T>(path, std::move(done), false);
    }

    /// Loads something that isn't part of the content. `load` runs on another thread, and the function that
    /// it returns runs on the main thread.
    template <class T>
    Loading<T> LoadAsync(std::string name, std::function<FinishLoading<T>()> load) {
        Loading<T> loading;
        RunInBackground(
            std::move(load),
            [this, name = std::move(name)](const FinishLoading<void>& finish) {
                return Guard(name, {typeid(T)}, true, finish);
            },
            Fulfil<T>(loading, {}));
        return loading;
    }

    /// Returns null if there is no such asset. Throws a DataError if it is damaged or contains itself.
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
    void RunInBackground(std::function<FinishLoading<void>()> load,
                         std::function<std::shared_ptr<const void>(const FinishLoading<void>&)> finish,
                         Done done);

    const AssetLoader& LoaderOf(const AssetKind& kind);
    std::shared_ptr<const void> Finish(const std::string& path, const AssetKind& kind,
                                       const FinishLoading<void>& finish);
    /// Calls `load`, but logs any error and returns null instead of throwing.
    std::shared_ptr<const void> Guard(std::string_view path, const AssetKind& kind, bool isNeeded,
                                      const FinishLoading<void>& load) const;

    Engine& _engine;
    const TypeRegistry& _types;
    std::vector<std::filesystem::path> _folders;
    /// The game's resources. Only set for separate content, which is read from `_files` instead of the
    /// folders.
    Resources* _game = nullptr;
    Json _files;
    std::optional<Json> _theme;
    std::unordered_map<std::type_index, AssetLoader> _loaders;
    std::map<std::pair<std::type_index, std::string>, Asset> _assets;
    /// Expires with this object, which tells background loading to drop its results.
    std::shared_ptr<Resources*> _life;
    std::unique_ptr<LoadingThread> _thread;
};

}  // namespace engine
