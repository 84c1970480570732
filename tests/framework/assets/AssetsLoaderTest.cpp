/*
 * Checks the loading, caching, cleaning and installing of assets without a network. The loader
 * passes its requests on to ManualProvider when the services tick, and they stay open until a test
 * calls Finish(). The fixture itself converts ids to files and stores the installed version. Tests
 * therefore go through the same steps: request, Tick(), Finish(), then look at the handle.
 */
#include "framework/assets/AssetsLoader.h"

#include <fstream>
#include <thread>

#include "framework/assets/GraphicFilesHelper.h"
#include "framework/assets/ResourceCleanerHeavy.h"
#include "framework/core/CoroutineRunner.h"
#include "framework/core/IBackgroundWorker.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

/// Finishes requests only when the test tells it to.
class ManualProvider final : public IAssetProvider {
public:
    void Load(AssetRequestPtr request) override { requests.push_back(std::move(request)); }
    // Ids below 100 stand for files on the device, higher ones for files that must be downloaded.
    bool IsCachedLocally(const AssetInfo& info) const override { return info.id < 100; }

    std::vector<std::uint64_t> Ids() const {
        std::vector<std::uint64_t> ids;
        for (const AssetRequestPtr& request : requests) ids.push_back(request->Info().id);
        return ids;
    }
    // The sprite has a size but no pixels, which is enough to tell assets apart and to fill the
    // cache.
    static AssetResource Picture(int side) {
        const auto size = static_cast<float>(side);
        return {.asset = std::make_shared<const engine::Sprite>(engine::Sprite{.size = {size, size}}),
                .bundle = nullptr};
    }
    // Completes the oldest request, so at least one must be pending. It leaves the list first,
    // because completing it may run code that adds new requests.
    void Finish(AssetResource resource = Picture(1)) {
        const AssetRequestPtr request = requests.front();
        requests.erase(requests.begin());
        request->Complete(std::move(resource));
    }

    std::vector<AssetRequestPtr> requests;
};

class AssetsLoaderTest : public ServicesFixture,
                         public IFileIdToAssetConverter,
                         public IStreamingAssetsInstalledSetting {
protected:
    AssetsLoaderTest() {
        Create();
        WriteShippedFiles(R"([{"Id": 1, "Quality": 100, "FileName": "a.png"},
                 {"Id": 2, "Quality": 100, "FileName": "b.png"}])",
                          {"a.png", "b.png"});
        // These parts are optional members so that they can be built here, after Create() has made
        // the services and the shipped files are on disk.
        shipped.emplace(package);
        installer.emplace(*shipped, locator->BackgroundWorker(), locator->FileStorage(),
                          locator->Logger().GetWrapper("INSTALLER"), *this, "2.0");
        loader.emplace(AssetsLoader::Parts{*this, provider, locator->Dispatcher(), *installer}, 2, 2,
                       locator->Logger().GetWrapper("LOADER"));
    }

    std::optional<AssetInfo> Convert(std::uint64_t id) const override {
        // Ids outside 1 to 1000 have no file, which lets tests request assets that do not exist.
        if (id == 0 || id > 1000) return std::nullopt;
        return AssetInfo{.id = id, .fileName = std::to_string(id) + ".png"};
    }
    std::optional<AssetInfo> Convert(std::string_view) const override { return std::nullopt; }
    std::string StreamingAssetsInstalledVersion() const override { return version; }
    void SetStreamingAssetsInstalledVersion(std::string v) override { version = std::move(v); }

    /// Requests an asset and finishes loading it right away.
    AssetHandlePtr LoadNow(std::uint64_t id, AssetResource resource) {
        AssetHandlePtr handle = loader->LoadAssetAsync(id);
        locator->Tick();
        provider.Finish(std::move(resource));
        return handle;
    }

    void Install() {
        engine::Node& node = engine.GetScene().Create("runner");
        CoroutineRunner& runner = node.Add<CoroutineRunner>();
        const engine::RoutineHandle handle = runner.Run(installer->Install());
        // The installer uses a background worker, so the steps are repeated until its routine
        // ends. The limit of 30 seconds in real time keeps a stuck installation from blocking the
        // test run.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        while (engine.GetRoutines().IsRunning(handle) && std::chrono::steady_clock::now() < end)
            engine.Step();
    }
    // The content of each file is its own name, so a copied file can be told from one that was
    // there before.
    void WriteShippedFiles(const std::string& list, std::initializer_list<const char*> files) const {
        std::filesystem::create_directories(folder.path / "package/bundles_included");
        std::ofstream(folder.path / "package/bundles_included.json") << list;
        for (const char* const file : files)
            std::ofstream(folder.path / "package/bundles_included" / file) << file;
    }
    Lines Installed() const {
        Lines names;
        for (const std::string& path :
             locator->FileStorage().GetAllFilesInDirectory("assets_installed", true))
            names.push_back(std::filesystem::path(path).filename());
        // The order of files in a directory is not defined, so they are sorted for the comparison.
        std::ranges::sort(names);
        return names;
    }

    std::string version;
    engine::TypeRegistry types;
    engine::Resources package{engine, types, {folder.path / "package"}};
    std::optional<StreamingAssets> shipped;
    ManualProvider provider;
    std::optional<StreamingAssetsInstaller> installer;
    // Declared last and so destroyed first, while the provider and the installer that it was given
    // still exist.
    std::optional<AssetsLoader> loader;
};

TEST_F(AssetsLoaderTest, LoadsFilesOnTheDeviceFirstAndSkipsReleasedAssets) {
    const AssetHandlePtr remote = loader->LoadAssetAsync(200);
    const AssetHandlePtr local = loader->LoadAssetAsync(20);
    EXPECT_EQ(loader->LoadAssetAsync(200), remote);
    // Released before the tick that hands out requests, so 21 never reaches the provider.
    loader->LoadAssetAsync(21)->Release();
    loader->LoadAssetAsync(201);
    loader->PauseLoading();
    locator->Tick();
    EXPECT_TRUE(provider.requests.empty());
    loader->ResumeLoading();
    locator->Tick();
    // The file on the device overtakes 200, which was requested earlier. The remote files keep
    // their order.
    EXPECT_EQ(provider.Ids(), (std::vector<std::uint64_t>{20, 200, 201}));

    provider.Finish();
    EXPECT_TRUE(local->HasAsset<engine::Sprite>());
    locator->Tick();
    EXPECT_EQ(provider.Ids(), (std::vector<std::uint64_t>{200, 201}));
    // Asset 200 was requested twice through the same handle, so it takes two releases to give it
    // up. Its result then arrives too late and is dropped, and a new request gets a new handle.
    remote->Release();
    EXPECT_FALSE(remote->IsReleased());
    remote->Release();
    provider.Finish();
    EXPECT_FALSE(remote->HasAsset<engine::Sprite>());
    EXPECT_NE(loader->LoadAssetAsync(200), remote);

    int empty = 0;
    // Without a file there is nothing to wait for, so the listeners are called at once, without a
    // tick.
    loader->LoadAssetAsync(0)->OnCompleted([&](AssetHandle&) { ++empty; });
    loader->LoadAssetAsync(2000)->OnCompleted([&](AssetHandle&) { ++empty; });
    EXPECT_EQ(empty, 2);

    EXPECT_FALSE(loader->AllAssetsAreReleased());
    // Requests such as 201 are still open at the shutdown. They are finished before the handles
    // are checked.
    loader->ShutDown();
    while (!provider.requests.empty()) provider.Finish();
    EXPECT_TRUE(loader->AllAssetsAreReleased());
    loader->CleanReleased();
    EXPECT_TRUE(loader->GetAllHandles().empty());
}

TEST_F(AssetsLoaderTest, CacheKeepsTheLatestPicturesUpToItsSize) {
    // 388 * 388 pixels with 4 bytes each are 602,176 bytes.
    constexpr int SIDE = 388;  // 600 kB per picture
    std::vector<engine::SpritePtr> shown;
    for (const std::uint64_t id : {1, 2, 3, 4}) {
        const AssetHandlePtr handle = LoadNow(id, ManualProvider::Picture(SIDE));
        // Keeps the first picture alive outside the loader. It is the oldest, so without this
        // reference it would be the first that the cache gives up.
        if (id == 1) shown.push_back(handle->GetAsset<engine::Sprite>());
        handle->Release();
    }
    EXPECT_EQ(loader->LoadAssetAsync(4)->Source(), AssetSource::Cache);
    EXPECT_EQ(loader->LoadAssetAsync(1)->GetAsset<engine::Sprite>(), shown[0]) << "it is still in use";
    EXPECT_FALSE(loader->LoadAssetAsync(3)->IsCompleted());
}

TEST_F(AssetsLoaderTest, ExceptionInAListenerDoesNotStopTheOthers) {
    tests::ExpectExceptions();
    const AssetHandlePtr handle = loader->LoadAssetAsync(200);
    int calls = 0;
    // The listener that throws is added first, so the count shows that the one after it is still
    // called.
    handle->OnCompleted([](AssetHandle&) { throw std::runtime_error("a missing part"); });
    handle->OnCompleted([&](AssetHandle&) { ++calls; });
    locator->Tick();
    provider.Finish();
    EXPECT_EQ(calls, 1);
}

TEST_F(AssetsLoaderTest, CleanerWaitsForLoadingAssetsAndFreesReleasedOnes) {
    CoroutineRunner& runner = engine.GetScene().Create("runner").Add<CoroutineRunner>();
    ResourceCleanerHeavy cleaner({.runner = runner,
                                  .dispatcher = locator->Dispatcher(),
                                  .assetsLoader = *loader,
                                  .timestamps = locator->TimestampGenerator(),
                                  .application = locator->ApplicationController()},
                                 locator->Logger().GetWrapper("CLEANER"), 3);
    // Moves the clock, the engine and the services together in steps of 0.1 seconds, because the
    // cleaning spreads over many frames.
    const auto passTime = [&](float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.1f) {
            time.Advance(0.1f);
            engine.Step();
            locator->Tick();
        }
    };
    int finished = 0;
    const auto clean = [&](bool isForced) { cleaner.Clean([&] { ++finished; }, isForced, false); };

    LoadNow(1, ManualProvider::Picture(8))->Release();
    const AssetHandlePtr slow = loader->LoadAssetAsync(200);
    locator->Tick();
    clean(false);
    locator->Tick();
    EXPECT_EQ(finished, 1) << "nothing is cleaned unless forced";
    // Both requests wait while asset 200 is loading. After it arrives, one second is enough to
    // call both callbacks, which raises the count from 1 to 3.
    clean(true);
    clean(true);
    passTime(2);
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(cleaner.IsCleaning());
    provider.Finish();
    passTime(1);
    EXPECT_EQ(finished, 3);
    EXPECT_EQ(loader->GetAllHandles(), std::vector{slow});
    EXPECT_TRUE(loader->LoadAssetAsync(1)->IsCompleted()) << "this cleaning keeps the cached pictures";

    // Unlike Release(), this also removes the picture from the cache, as the last request for
    // asset 1 shows: it has to be loaded again.
    loader->LoadAssetAsync(1)->ForceRelease();
    cleaner.PauseCleaning();
    clean(true);
    passTime(1);
    EXPECT_EQ(finished, 4) << "a request during a pause finishes at once";
    // The callback has already run, but the cleaning itself goes on and ends within the next 6
    // seconds.
    EXPECT_TRUE(cleaner.IsCleaning());
    passTime(6);
    EXPECT_FALSE(cleaner.IsCleaning());
    EXPECT_FALSE(loader->LoadAssetAsync(1)->IsCompleted());
    locator->Tick();
    EXPECT_EQ(provider.Ids(), std::vector<std::uint64_t>{1}) << "loading continues after the cleaning";
}

TEST_F(AssetsLoaderTest, InstallsShippedFilesOncePerVersion) {
    // "old.png" is not on the list of shipped files and is removed. "a.png" is on it and already
    // installed, so it keeps its content.
    locator->FileStorage().SaveFile("assets_installed/old.png", "old");
    locator->FileStorage().SaveFile("assets_installed/a.png", "kept");
    Install();
    EXPECT_EQ(Installed(), (Lines{"a.png", "b.png"}));
    EXPECT_EQ(locator->FileStorage().LoadFile("assets_installed/a.png"), "kept");
    EXPECT_EQ(version, "2.0");
    // The stored version is now the installer's own, so a second run copies nothing and the
    // removed file stays away.
    locator->FileStorage().RemoveFile("assets_installed/b.png");
    Install();
    EXPECT_EQ(Installed(), Lines{"a.png"});
}

// The downloads only collect their callbacks, so the test decides when and in which order the
// answers arrive.
TEST_F(AssetsLoaderTest, AbandonedUpdateOfTheFileListNeitherBlocksNorFinishesTheNextOne) {
    std::vector<GraphicFilesHelper::OnDownloaded> callbacks;
    GraphicFilesHelper lists(
        locator->BackgroundWorker(), locator->FileStorage(), locator->Logger(), [] { return 7; },
        DeviceGraphicsQuality::Quality100,
        [&](DeviceGraphicsQuality, GraphicFilesHelper::OnDownloaded done) { callbacks.push_back(done); });
    const GraphicFilesHelper::Files files{{1, {.id = 1, .name = "a.png", .quality = 50}}};
    int firstEnds = 0, secondEnds = 0;
    EXPECT_TRUE(lists.UpdateIfRequired([&] { ++firstEnds; }));
    EXPECT_FALSE(lists.UpdateIfRequired());
    lists.Abandon();
    EXPECT_TRUE(lists.UpdateIfRequired([&] { ++secondEnds; }));
    // The answer to the abandoned update comes late. It must not request another list, so the
    // count of callbacks stays at 2.
    callbacks[0](files);
    EXPECT_EQ(callbacks.size(), 2u);
    // An update fetches two lists one after the other: this answer requests the second, and only
    // the next one ends the update.
    callbacks[1](files);
    callbacks[2](files);
    EXPECT_EQ(firstEnds, 0);
    EXPECT_EQ(secondEnds, 1);
    EXPECT_EQ(lists.LocalUpdateTimestamp(), 7);
    EXPECT_TRUE(lists.IsValidForLowestQuality(1, "a.png"));
    // Names are compared with regard to case.
    EXPECT_FALSE(lists.IsValidForLowestQuality(1, "A.png"));
}

}  // namespace
}  // namespace framework
