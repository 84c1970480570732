/*
 * Finds, loads and shares assets by type and path. A loader's first part reads files, and the
 * function it returns builds the asset in `Finish`, which records it in `_assets`. `Load` does
 * both at once through `Guard` and `Find`, while `Start` runs the first part on the
 * `LoadingThread` and posts the second to the engine. Separate content uses the same path with its
 * own JSON, and borrows loaders and absent assets from the game.
 */
#include "engine/data/Resources.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <mutex>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Template.h"

namespace engine {

/// Runs jobs one after the other on a background thread. Its destructor drops those that haven't begun.
class LoadingThread {
public:
    LoadingThread() : _thread([this](std::stop_token stop) { Run(stop); }) {}

    void Add(std::function<void()> job) {
        {
            const std::scoped_lock lock(_mutex);
            _jobs.push_back(std::move(job));
        }
        // Notified after unlocking, so the thread doesn't wake up only to wait for the mutex.
        _changed.notify_one();
    }

private:
    void Run(const std::stop_token& stop) {
        std::unique_lock lock(_mutex);
        // Sleeps until there is a job or a stop is requested. `wait` returns the result of the
        // condition, so a stop with an empty queue ends the loop here.
        while (_changed.wait(lock, stop, [this] { return !_jobs.empty(); })) {
            // After a stop with jobs still queued, `wait` returns true. Without this check, they
            // would all run before the destructor could finish.
            if (stop.stop_requested()) return;
            const std::function<void()> job = std::move(_jobs.front());
            _jobs.pop_front();
            // The job runs unlocked, so `Add` doesn't have to wait for slow loading.
            lock.unlock();
            job();
            lock.lock();
        }
    }

    std::mutex _mutex;
    std::condition_variable_any _changed;
    std::deque<std::function<void()>> _jobs;
    // Must stay the last member: it starts when the others exist, and its destructor requests the
    // stop and joins before they are destroyed.
    std::jthread _thread;
};

Resources::Resources(Engine& engine, const TypeRegistry& types, std::vector<std::filesystem::path> folders)
    : _engine(engine),
      _types(types),
      _folders(std::move(folders)),
      _life(std::make_shared<Resources*>(this)),
      _thread(std::make_unique<LoadingThread>()) {
    AddLoader<std::string>([](Resources& content, const std::string& path) -> FinishLoading<std::string> {
        // The empty extension comes first, so a path that already names a complete file is found
        // as it is.
        const auto file = content.FindFile(path, {"", ".txt", ".json", ".csv"});
        if (!file) return {};
        std::string error;
        auto bytes = ReadFile(*file, &error);
        if (!bytes) throw DataError(error);
        return [text = std::make_shared<const std::string>(std::move(*bytes))] { return text; };
    });
    AddLoader<Template>(LoadTemplate, true);
    // Only the game's resources are registered with the engine, so only they are withdrawn in the
    // destructor.
    _engine.Provide(*this);
}

// Has no folders, so `FindFile` finds nothing here and JSON comes from `_files` alone. There is no
// `_thread` or `_life` either, which `Start` and `RunInBackground` depend on.
Resources::Resources(Resources& game, Json files)
    : _engine(game._engine), _types(game._types), _game(&game), _files(std::move(files)) {}

// Members are destroyed in reverse order: `_thread` goes first and waits for its current job,
// which still uses this object. Then `_life` expires, and results that were already posted are
// dropped.
Resources::~Resources() {
    if (!_game) _engine.Withdraw<Resources>();
}

const Json& Resources::Theme() {
    if (_game) return _game->Theme();
    if (_theme) return *_theme;
    try {
        _theme = ReadJson("theme").value_or(Json());
    } catch (const DataError& failure) {
        log::Error(failure.what());
        // An empty theme is stored after a failure too, so the file isn't read again and the error
        // is logged once.
        _theme.emplace();
    }
    return *_theme;
}

std::optional<std::filesystem::path> Resources::FindFile(
    std::string_view path, std::initializer_list<std::string_view> extensions) const {
    // Normalizing moves any way out of the folder to the front: "a/../../b" becomes "../b". That
    // is why checking the first part is enough.
    const std::filesystem::path relative = std::filesystem::path(path).lexically_normal();
    // Paths can come from downloaded content, which must not reach files outside these folders.
    if (relative.empty() || relative.is_absolute() || *relative.begin() == "..") return std::nullopt;
    // The folder counts more than the extension: an earlier folder wins even if a later one has a
    // file with a preferred extension.
    for (const std::filesystem::path& folder : _folders) {
        for (const std::string_view extension : extensions) {
            std::filesystem::path file = folder / relative;
            file += extension;
            std::error_code ignored;
            if (std::filesystem::is_regular_file(file, ignored)) return file;
        }
    }
    return std::nullopt;
}

std::optional<Json> Resources::ReadJson(std::string_view path) const {
    if (const Json* const own = _files.Find(path)) return *own;
    const auto file = FindFile(path, {".json"});
    if (!file) return std::nullopt;
    std::string error;
    const auto text = ReadFile(*file, &error);
    if (!text) throw DataError(error);
    return Json::Parse(*text, file->string());
}

// Own content is tried first and the game only if it has no such asset. A damaged asset throws, so
// it isn't silently replaced by the game's.
std::shared_ptr<const void> Resources::Find(std::string_view path, const AssetKind& kind) {
    const std::string key(path);
    const FinishLoading<void> load = [&] {
        // The loader may belong to the game, but it gets `*this` and so reads from this content.
        const FinishLoading<void> finish = LoaderOf(kind).load(*this, key);
        return finish ? finish() : nullptr;
    };
    if (auto found = Finish(key, kind, load)) return found;
    return _game ? _game->Find(path, kind) : nullptr;
}

std::shared_ptr<const void> Resources::Load(std::string_view path, const AssetKind& kind, bool isNeeded) {
    return Guard(path, kind, isNeeded, [&] { return Find(path, kind); });
}

void Resources::Start(std::string path, const AssetKind& kind, bool isNeeded, Done done) {
    if (const auto asset = _assets.find({kind.type, path}); asset != _assets.end()) {
        if (auto known = asset->second.shared.lock()) {
            // Even an asset in memory is delivered through the engine, so `done` isn't called
            // before `Start` returns. `known` keeps the asset alive until then.
            return _engine.Post(
                [life = std::weak_ptr(_life), done = std::move(done), known = std::move(known)] {
                    if (!life.expired()) done(known);
                });
        }
    }
    // The loader is copied here, on the main thread, so the background job doesn't touch
    // `_loaders`.
    RunInBackground([this, path, load = LoaderOf(kind).load] { return load(*this, path); },
                    [this, path, kind, isNeeded](const FinishLoading<void>& finish) {
                        // If the same asset is requested twice before it is ready, both requests
                        // read the file, but `Finish` gives the second one the asset of the first.
                        return Guard(path, kind, isNeeded, [&] { return Finish(path, kind, finish); });
                    },
                    std::move(done));
}

void Resources::RunInBackground(std::function<FinishLoading<void>()> load,
                                std::function<std::shared_ptr<const void>(const FinishLoading<void>&)> finish,
                                Done done) {
    // `done` is moved and never copied, because the objects it captures must be destroyed on the main thread.
    _thread->Add([this, load = std::move(load), finish = std::move(finish), done = std::move(done),
                  life = std::weak_ptr(_life)]() mutable {
        FinishLoading<void> rest;
        try {
            rest = load();
        } catch (...) {
            // An exception that left the job would end the program. It is packed into a function
            // that throws it again on the main thread, where `Guard` logs it.
            rest = [failure = std::current_exception()]() -> std::shared_ptr<const void> {
                std::rethrow_exception(failure);
            };
        }
        _engine.Post([finish = std::move(finish), done = std::move(done), rest = std::move(rest),
                      life = std::move(life)] {
            // Checked on the main thread just before use, because `finish` refers to the
            // Resources. If they are gone, `done` isn't called at all.
            if (!life.expired()) done(finish(rest));
        });
    });
}

// Looks for a loader set here, then asks the game. Only the game's resources reach the last step,
// which makes and stores a loader for a described class on first use.
const Resources::AssetLoader& Resources::LoaderOf(const AssetKind& kind) {
    if (const auto own = _loaders.find(kind.type); own != _loaders.end()) return own->second;
    if (_game) return _game->LoaderOf(kind);
    if (!kind.read) throw DataError("there is no loader for " + ShortName(kind.type));
    AssetLoader& loader = _loaders[kind.type];
    loader.areKept = true;
    loader.load = [kind](Resources& content, const std::string& path) -> FinishLoading<void> {
        auto json = content.ReadJson(path);
        if (!json) return {};
        const Json* const name = json->Find("asset");
        const AssetKind* const named =
            name && name->AsText() ? content._types.FindAsset(*name->AsText()) : nullptr;
        // The member "asset" is optional, but if it is there it must name exactly the requested
        // type. A value that isn't text is refused as well.
        if (name && (!named || named->type != kind.type))
            throw DataError(name->Place() + ": this asset is not of type " + ShortName(kind.type));
        // Reading the fields can load further assets, so it is left to the main thread. The JSON
        // is shared because copies of a `std::function` copy its captures.
        return [&content, kind, fields = std::make_shared<const Json>(std::move(*json))] {
            DataReader reader(content);
            return kind.read(*fields, reader);
        };
    };
    return loader;
}

std::shared_ptr<const void> Resources::Finish(const std::string& path, const AssetKind& kind,
                                              const FinishLoading<void>& finish) {
    // This also adds an entry for an asset that turns out to be missing. The reference stays valid
    // while nested loads add entries, because a `std::map` doesn't move its elements.
    Asset& asset = _assets[{kind.type, path}];
    if (auto known = asset.shared.lock()) return known;
    // If A needs B and B needs A, the second call for A arrives while the first is still in
    // `finish`. Without the flag this would recurse without end.
    if (asset.isUnderway) throw DataError(ShortName(kind.type) + " \"" + path + "\" contains itself");

    struct Underway {
        explicit Underway(bool& f) : flag(f) { flag = true; }
        ~Underway() { flag = false; }
        bool& flag;
    };
    // Clears the flag even if `finish` throws, so a later attempt isn't mistaken for an asset that
    // contains itself.
    const Underway underway(asset.isUnderway);
    auto loaded = finish ? finish() : nullptr;
    // The weak pointer lets an asset go with its last user, unless `kept` holds on to it.
    asset.shared = loaded;
    if (LoaderOf(kind).areKept) asset.kept = loaded;
    return loaded;
}

std::shared_ptr<const void> Resources::Guard(std::string_view path, const AssetKind& kind, bool isNeeded,
                                             const FinishLoading<void>& load) const {
    try {
        if (auto asset = load()) return asset;
        // `isNeeded` only silences a missing asset. A damaged one is logged in either case.
        if (isNeeded) log::Error("there is no " + ShortName(kind.type) + " \"" + std::string(path) + "\"");
    } catch (const std::exception& failure) {
        log::Error(failure.what());
    }
    return nullptr;
}

}  // namespace engine
