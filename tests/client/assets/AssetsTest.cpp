/*
 * Checks where the client gets its pictures from: the server, the files saved on the device, or
 * those shipped with the app. The tests offer square pictures of known sizes, so the width of a
 * loaded sprite tells whether loading worked and, where there are several files, which one was
 * used. The number of saved files and of download requests shows the rest. Offers and
 * configuration are written before StartAndLogIn, which also forgets the requests made so far, so
 * that counting begins after the login. Faults are set on the server and last until it responds
 * normally again or their number of times is used up.
 */
#include "client/assets/AssetImageLoader.h"
#include "client/core/GameServices.h"
#include "engine/render/Pixels.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/core/Crypto.h"
#include "game/actions/Gameplay.h"
#include "tests/client/GameOnDevice.h"
#include "tests/program/ExpectedExceptions.h"

namespace client {
namespace {

using framework::AssetHandlePtr;
using framework::AssetSource;

// The ids under which the server lists the pictures of two skin colours.
constexpr std::uint64_t HONEY = 171;
constexpr std::uint64_t OLIVE = 181;

/// The game with pictures to download, each of its own size.
class AssetsTest : public GameOnDevice {
protected:
    // Downloads is static, so it can be called here, before the fixture itself exists. The short
    // timeout and the missing retries let a stalled download fail soon.
    AssetsTest() : GameOnDevice(WREN, Downloads()) {
        Write("Vorlith/AssetsConfig.json",
              R"({"asset": "AssetsConfig", "_downloadingTimeoutSec": 1, "_downloadingRetries": 0})");
        // By default no picture is shipped with the app. A test that needs one overwrites this
        // list before the start.
        Write("bundles_included.json", "[]");
    }
    ~AssetsTest() override { std::filesystem::remove_all(Downloads()); }

    // The process id keeps test programs that run side by side apart. Tests within one process
    // share the folder, which is why the destructor removes it.
    static std::filesystem::path Downloads() {
        return std::filesystem::path(testing::TempDir()) / ("downloads-" + std::to_string(getpid()));
    }
    /// Puts a picture on the server and returns its file name.
    static std::string Offer(const std::string& quality, const std::string& name, int side) {
        const std::vector<std::byte> png = engine::EncodePng(engine::Pixels(side, side, {200, 40, 90}));
        const std::string bytes(reinterpret_cast<const char*>(png.data()), png.size());
        // The name contains the MD5 of the bytes. A file whose content doesn't match its name is
        // what the tests below call damaged.
        const std::string file = "i_" + name + "_" + framework::Crypto::GenerateMd5(bytes) + ".png";
        std::filesystem::create_directories(Downloads() / quality);
        // The stream is a temporary object, so the file is complete when the statement ends.
        std::ofstream(Downloads() / quality / file, std::ios::binary) << bytes;
        return file;
    }

    void StartAndLogIn() {
        Start();
        Until([this] { return driver->Sees("PlayerName"); });
        server.ForgetRequests();
    }
    framework::AssetsLoader& Loader() { return *GameServices::GetService<framework::AssetsLoader>(); }
    /// Waits until the asset has been loaded or has failed.
    AssetHandlePtr Load(std::uint64_t id) {
        AssetHandlePtr handle = Loader().LoadAssetAsync(id);
        Until([&] { return handle->IsCompleted(); });
        return handle;
    }
    /// The width of the picture, or 0 if there is none.
    static float Side(const AssetHandlePtr& handle) {
        const auto sprite = handle->GetAsset<engine::Sprite>();
        return sprite ? sprite->size.x : 0;
    }
    std::size_t FilesOnDevice() const {
        // With an error code, a missing folder doesn't throw. The iterator then equals the end,
        // and the count is 0.
        std::error_code missing;
        const std::filesystem::directory_iterator files(folder.path / "data/assets", missing);
        return static_cast<std::size_t>(std::distance(begin(files), end(files)));
    }
    // Counts requests, not successes: a download that the server refuses is included.
    std::size_t DownloadCount() const {
        const std::vector<std::string> tasks = server.Tasks();
        return static_cast<std::size_t>(
            std::ranges::count_if(tasks, [](const auto& task) { return task.starts_with("GET /assets/"); }));
    }
};

TEST_F(AssetsTest, DownloadedPictureIsShownAndLoadedFromTheDeviceNextTime) {
    Offer("100", "skincolor_honey_m", 8);
    StartAndLogIn();
    engine::Node& node = engine::Engine::Current().GetScene().Create("Picture");
    auto& image = node.Add<framework::AssetImage>();
    image.LoadAssetAsync(HONEY);
    // Loading is asynchronous, so the sprite can't be there right after the call.
    EXPECT_FALSE(image.GetSprite());
    Until([&] { return image.GetSprite() != nullptr; });
    EXPECT_EQ(image.GetSprite()->size.x, 8);
    EXPECT_EQ(FilesOnDevice(), 1u);

    // Starts the game again on the same folder. The saved file is still there, while the list of
    // requests is empty again.
    StartAndLogIn();
    const AssetHandlePtr again = Load(HONEY);
    EXPECT_EQ(Side(again), 8);
    // A picture that was saved after an earlier download still counts as remote, although nothing
    // is downloaded in this run.
    EXPECT_EQ(again->Source(), AssetSource::Remote);
    EXPECT_EQ(DownloadCount(), 0u);
    // As long as the handle is in use, another request for the same id returns that handle instead
    // of a new one.
    EXPECT_EQ(Loader().LoadAssetAsync(HONEY), again);
    EXPECT_TRUE(Loader().LoadAssetAsync(OLIVE)->IsReleased()) << "the server doesn't offer it";
}

TEST_F(AssetsTest, FailedDownloadLeavesNoFileAndCanBeRepeated) {
    Offer("100", "skincolor_honey_m", 32);
    StartAndLogIn();
    using Fault = server::GameServer::HttpFault;
    const std::pair<const char*, Fault> CASES[] = {{"missing", {.status = 404}},
                                                   {"busy", {.status = 504}},
                                                   {"damaged", {.isDamaged = true}},
                                                   {"cut off", {.isCutOff = true}},
                                                   {"stalled", {.isStalling = true}}};
    // Each case has to end as it began, with no file on the device and the server responding
    // normally. Otherwise the next case could find a remnant instead of downloading.
    for (const auto& [what, fault] : CASES) {
        SCOPED_TRACE(what);
        server.FailHttp("/assets/", fault);
        const AssetHandlePtr failed = Load(HONEY);
        EXPECT_EQ(Side(failed), 0);
        EXPECT_EQ(FilesOnDevice(), 0u);
        server.RespondNormally();
    }
    EXPECT_EQ(Side(Load(HONEY)), 32) << "even while the failed handle is still in use";
}

TEST_F(AssetsTest, DownloadIsRepeatedAfterATemporaryServerError) {
    // The length of a frame while the test waits for the server: no game time passes.
    constexpr float AT_ONCE = 0;
    Offer("100", "skincolor_honey_m", 8);
    StartAndLogIn();
    auto& image = driver->GetScene().Create("Picture").Add<framework::AssetImage>();
    const auto isAnswered = [] { return GameServices::Gameplay()->RequestsInProgressCount() == 0; };
    // Passes 60 seconds of game time in steps of one second. After each step, frames of length 0
    // give the server real time to answer, so slow responses don't use up game time.
    const auto passAMinute = [&] {
        for (int second = 0; second < 60; ++second) {
            driver->Step(1, 1);
            Until(isAnswered, AT_ONCE);
        }
    };
    // The flag tells whether the client should ask again by itself: not after 404 or a damaged
    // file, but after 503 and 504.
    const std::pair<server::GameServer::HttpFault, bool> CASES[] = {{{.status = 404}, false},
                                                                    {{.isDamaged = true}, false},
                                                                    {{.status = 504}, true},
                                                                    {{.status = 503}, true}};
    for (const auto& [fault, isTemporary] : CASES) {
        SCOPED_TRACE(fault.status);
        server.FailHttp("/assets/", fault);
        image.LoadAssetAsync(HONEY);
        // The first attempt has to be over before the requests are forgotten, so that just the
        // repeated ones are counted.
        Until([this] { return !Loader().IsLoading(); }, AT_ONCE);
        server.ForgetRequests();
        passAMinute();
        server.RespondNormally();
        if (!isTemporary) {
            EXPECT_EQ(DownloadCount(), 0u);
            continue;
        }
        // Nobody calls LoadAssetAsync again. The image has to receive its picture from the
        // client's own repetition.
        Until([&] { return image.GetSprite() != nullptr; }, 0.2f);
        // Prepare the next case.
        image.SetSprite(nullptr);
        // The picture has to leave both the memory and the device, or the next case would load it
        // without any download.
        Loader().UnloadUnused();
        std::filesystem::remove_all(folder.path / "data/assets");
    }
}

TEST_F(AssetsTest, PictureIsShownEvenIfItCannotBeSaved) {
    tests::ExpectExceptions("Not a directory");
    Offer("100", "skincolor_honey_m", 8);
    std::filesystem::create_directories(folder.path / "data");
    // A plain file takes the place of the folder, so nothing can be saved in it.
    std::ofstream(folder.path / "data/assets") << "in the way";
    StartAndLogIn();
    for (int i = 0; i < 3; ++i) {
        const AssetHandlePtr handle = Load(HONEY);
        EXPECT_EQ(Side(handle), 8);
        handle->Release();
    }
    // The handle is released after each load and no file exists, so one download for three loads
    // means that the picture was kept in memory.
    EXPECT_EQ(DownloadCount(), 1u);
}

TEST_F(AssetsTest, DamagedFileOnTheDeviceIsDownloadedAgain) {
    const std::string file = Offer("100", "skincolor_honey_m", 8);
    StartAndLogIn();
    Load(HONEY);
    // Opening the file with trunc empties it but keeps its name, so content and checksum no longer
    // match.
    std::ofstream(folder.path / "data/assets" / file, std::ios::trunc).flush();
    StartAndLogIn();
    EXPECT_EQ(Side(Load(HONEY)), 8);
    EXPECT_EQ(DownloadCount(), 1u);
}

TEST_F(AssetsTest, UndamagedButUnreadableFileIsDownloadedOnlyOnce) {
    const std::string bytes = "a picture of the future";
    // The checksum is right, but the bytes are no PNG. The download succeeds without giving a
    // sprite, and repeating it would bring the same bytes, so one request has to do for all three
    // loads.
    const std::string file = "i_skincolor_honey_m_" + framework::Crypto::GenerateMd5(bytes) + ".png";
    std::filesystem::create_directories(Downloads() / "100");
    std::ofstream(Downloads() / "100" / file) << bytes;
    StartAndLogIn();
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Side(Load(HONEY)), 0);
    EXPECT_EQ(DownloadCount(), 1u);
}

TEST_F(AssetsTest, DownloadsContinueDuringARestart) {
    Offer("100", "skincolor_honey_m", 8);
    Offer("100", "skincolor_olive_m", 16);
    // With one download at a time, the second picture has to wait for the first.
    Write("Vorlith/AssetsConfig.json", R"({"asset": "AssetsConfig", "_maxConcurrentAssetsDownloading": 1})");
    StartAndLogIn();
    // The first download takes 300 ms and the restart's own request 1500 ms, so there is time for
    // both downloads while the restart is still going on.
    server.FailHttp("/assets/", {.delay = std::chrono::milliseconds(300), .times = 1});
    server.OverrideResponse("unlogged/nop", {.delay = std::chrono::milliseconds(1500)});
    const AssetHandlePtr first = Loader().LoadAssetAsync(HONEY);
    const AssetHandlePtr waiting = Loader().LoadAssetAsync(OLIVE);
    // At this moment the first picture is on its way and the second hasn't been requested yet, so
    // the restart meets both states.
    Until([this] { return DownloadCount() == 1; });
    GameServices::Gameplay()->gameActions.Restart();
    Until([&] { return waiting->IsCompleted(); });
    EXPECT_EQ(Side(first), 8);
    EXPECT_EQ(Side(waiting), 16);
}

TEST_F(AssetsTest, PictureThatIsReleasedWhileLoadingIsDownloadedOnlyOnce) {
    Offer("100", "skincolor_honey_m", 8);
    StartAndLogIn();
    const AssetHandlePtr left = Loader().LoadAssetAsync(HONEY);
    // Releases the handle only after the request has reached the server. The next load then has to
    // make use of that download instead of starting another.
    Until([this] { return DownloadCount() == 1; });
    left->Release();
    EXPECT_EQ(Side(Load(HONEY)), 8);
    EXPECT_EQ(DownloadCount(), 1u);
}

TEST_F(AssetsTest, BetterPictureReplacesTheOneShippedWithTheApp) {
    const std::string small = Offer("50", "skincolor_honey_m", 4);
    Offer("100", "skincolor_honey_m", 8);
    // Id 171 is HONEY. The entry and the copied file together make the small picture one that is
    // shipped with the app, in quality 50, while the server also offers quality 100.
    Write("bundles_included.json", R"([{"Id": 171, "Quality": 50, "FileName": ")" + small + R"("}])");
    std::filesystem::create_directories(folder.path / "bundles_included");
    std::filesystem::copy_file(Downloads() / "50" / small, folder.path / "bundles_included" / small);
    StartAndLogIn();
    server.FailHttp("/assets/", {.status = 404});
    const AssetHandlePtr kept = Load(HONEY);
    EXPECT_EQ(Side(kept), 4);
    EXPECT_EQ(kept->Source(), AssetSource::Stream);
    Until([this] { return DownloadCount() == 1; });
    // The request has just arrived at the server. The short wait gives the refusal time to reach
    // the client.
    driver->Wait(0.1f);
    EXPECT_EQ(Side(kept), 4) << "a failed download doesn't remove the picture";

    server.RespondNormally();
    StartAndLogIn();
    const AssetHandlePtr handle = Load(HONEY);
    EXPECT_EQ(Side(handle), 4);
    // The same handle changes from width 4 to 8 when the download is complete, so its users
    // needn't load again.
    Until([&] { return Side(handle) == 8; });
    handle->Release();
    // After the release, a new load has to give the better picture at once, without showing the
    // small one first.
    EXPECT_EQ(Side(Load(HONEY)), 8);
}

TEST_F(AssetsTest, GameContinuesWithoutTheListOfFilesAndRequestsItAgain) {
    using ResponseOverride = server::GameServer::ResponseOverride;
    constexpr int ALWAYS = server::GameServer::ALWAYS;
    Offer("100", "skincolor_honey_m", 8);
    for (const ResponseOverride& response : {ResponseOverride{.error = "busy", .times = ALWAYS},
                                             ResponseOverride{.isBare = true, .times = ALWAYS}}) {
        SCOPED_TRACE(response.error);
        server.OverrideResponse("unlogged/getfilesinfo", response);
        StartAndLogIn();
        auto& image = driver->GetScene().Create("Picture").Add<framework::AssetImage>();
        image.LoadAssetAsync(HONEY);
        driver->Wait(1);
        EXPECT_FALSE(image.GetSprite());
        server.ForgetRequests();
        // 700 frames of 0.2 seconds are 140 seconds of game time, long enough for the client to
        // try again several times. At most 3 times 2, that is 6, requests are allowed.
        driver->Step(700, 0.2f);
        EXPECT_LE(Sent("unlogged/getfilesinfo"), 6u) << "no more than 3 tries with 2 requests each";
        server.RespondNormally();
        // The image was asked to load before the list existed. It has to get its picture now
        // without another call.
        Until([&] { return image.GetSprite() != nullptr; }, 0.2f);

        // The server gets new content while the app is in the background.
        server.OverrideResponse("unlogged/getfilesinfo", response);
        driver->GetEngine().NotifyPause(true);
        driver->Step();
        server.With([](server::World& world) {
            const auto news = server::Json::Parse(R"({"staticdata_ts": "8", "assets_ts": 8})");
            world.Change(news, server::World::Everybody);
        });
        // Forgets the earlier login, so that the wait below ends only with a login made after the
        // app has been resumed.
        server.ForgetRequests();
        driver->GetEngine().NotifyPause(false);
        Until([this] { return Sent("logged/player/init") > 0; });
        EXPECT_EQ(Side(Load(HONEY)), 8) << "the previous list is still used";
        server.RespondNormally();
    }
}

TEST_F(AssetsTest, LogsInEvenIfTheRequestForTheListOfFilesIsCutOff) {
    Offer("100", "skincolor_honey_m", 8);
    server.OverrideResponse("unlogged/getfilesinfo", {.isHangingUp = true});
    // The login is part of the check: the helper waits for the player's name, which has to appear
    // despite the broken connection.
    StartAndLogIn();
    EXPECT_EQ(Side(Load(HONEY)), 8);
}

}  // namespace
}  // namespace client
