/*
 * Runs the game against a test server, puts hero pictures on a sheet over the home screen and
 * checks when they are drawn, loaded from files, shared or withheld. A test calls `Open` first,
 * then `Add` for an image and `Setup` on it to choose the hero. Pictures appear some frames later,
 * so results are awaited with `Until`. A component in the scene turns log lines into counts, which
 * is how a test tells drawing from loading. Several tests hold back, fail or change the server's
 * answers to create the situation they need.
 */
#include <atomic>

#include "client/core/GameServices.h"
#include "client/core/PanelPicture.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/HeroLooks.h"
#include "engine/canvas/Canvas.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "game/model/GameDataWarehouse.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

// Builds on the ordinary image widget and only switches its mount on. The constructor stores it as
// `widgets/mounted.json`, so `Add("widgets/mounted")` can load it by name.
constexpr const char* MOUNTED = R"({"template": "widgets/hero_image", "HeroImage": {"_showMount": true}})";

bool Contains(const std::string& text, const char* part) {
    return text.find(part) != std::string::npos;
}

/// Counts the attempts to draw pictures and to load them from files.
struct PicturesLog final : engine::Component {
    static void Describe(engine::Descriptor<PicturesLog>&) {}
    // Counting starts here, so lines logged before the component was added to the scene are
    // missing from both counts.
    void Awake() override { framework::Services::Log()->LogAdded().Subscribe<&PicturesLog::OnLog>(this); }
    void OnLog(const framework::LogData& line) {
        // A match is true and adds 1, any other line adds 0.
        drawn += Contains(line.Message(), "hero avatar: generating: ");
        loaded += Contains(line.Message(), "hero avatar: loading from file: ");
    }

    /// Atomic, because lines are counted on the thread that logs them.
    std::atomic<int> drawn = 0;
    // Counts attempts, not successes. A damaged file is counted here and then once more in
    // `drawn`, when its picture is made anew.
    std::atomic<int> loaded = 0;
};

/// Shows pictures of heroes on a sheet.
class HeroPicturesTest : public GameOnDevice {
protected:
    HeroPicturesTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {
        screen = {1080, 1688};
        Write("widgets/mounted.json", MOUNTED);
    }

    // May be called again within a test to start the game anew. Each call adds a fresh log
    // component, so both counts return to zero, and whoever needs the old counts must copy them
    // first.
    void Open() {
        Start();
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        log = &driver->GetScene().Create("Log").Add<PicturesLog>();
        _sheet = &driver->GetScene().Create("Sheet");
        _sheet->Add<engine::Canvas>().SetSortingOrder(1000);
        engine::Node& ground = _sheet->AddChild("Ground");
        ground.SetAnchors({0, 0}, {1, 1});
        ground.SetSizeDelta({0, 0});
        ground.Add<engine::Image>().SetColor({0.36f, 0.42f, 0.62f, 1});
        // The images of an earlier start must not be waited for, and the next one belongs in the
        // first cell again.
        images.clear();
    }

    // Returns an image without a hero, and the caller chooses one with `Setup`. Cells fill row by
    // row in the order of the calls.
    HeroImage& Add(const char* widget = "widgets/hero_image") {
        constexpr int COLUMNS = 7;
        constexpr float CELL = 90;
        const auto source = driver->Get<engine::Resources>().Load<engine::Template>(widget);
        engine::Node& node = engine::Instantiate(source->Root(), _sheet);
        const int index = static_cast<int>(images.size());
        node.SetAnchors({0, 1}, {0, 1});
        node.SetPivot({0, 1});
        node.SetSizeDelta({CELL - 6, CELL - 6});
        // The number of images so far gives the cell. Index 9 is in column 2 of row 1, so x is 8 +
        // 2 * 90 = 188 and y is -8 - 90 = -98.
        node.SetAnchoredPosition({8 + static_cast<float>(index % COLUMNS) * CELL,
                                  -8 - static_cast<float>(index / COLUMNS) * CELL});
        images.push_back(node.Get<HeroImage>());
        return *images.back();
    }

    /// Returns null if no picture is shown.
    static engine::SpritePtr Shown(const HeroImage* hero) {
        const auto* const image = hero->Owner().Get<engine::Image>();
        return image->IsEnabled() ? image->GetSprite() : nullptr;
    }
    /// Whether a picture is shown, other than that of an empty look.
    static bool IsReady(const HeroImage* hero) {
        const engine::SpritePtr shown = Shown(hero);
        // The sprite's name tells the looks apart: nine zeros joined by underscores mark the empty
        // one.
        return shown && !Contains(shown->name, "0_0_0_0_0_0_0_0_0");
    }
    void WaitForAll(Where where = Where::current()) {
        // Wait for each picture separately. On a busy machine all of them together take minutes, longer than
        // `Until` waits.
        for (const HeroImage* const image : images)
            Until([image] { return IsReady(image); }, where, "a picture");
        // Checks them once more together, because an image that was ready early may have changed
        // while later ones were awaited.
        Until([this] { return std::ranges::all_of(images, IsReady); }, where, "all pictures");
    }

    void Save(const std::string& name) {
        driver->Step(2);
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / ("portraits-" + name + ".png"));
    }

    // In the order of the `Add` calls. The nodes on the sheet own the images.
    std::vector<HeroImage*> images;
    // Null until `Open` has run, and replaced by each further call.
    PicturesLog* log = nullptr;

private:
    engine::Node* _sheet = nullptr;
};

TEST_F(HeroPicturesTest, PicturesAreDrawnOnceAndThenLoadedFromTheDevice) {
    // Members of the player's guild, and others, some of whose looks must be requested first.
    std::vector<std::int64_t> players;
    server.With([&players](server::World& world) {
        // Skips ids without a profile. The loop ends only when 50 are found, so the server's world
        // must have that many from 1001 on.
        for (std::int64_t id = 1001; players.size() < 50; ++id)
            if (!world.Profile(id).IsNull()) players.push_back(id);
    });
    const auto fill = [&] {
        for (const std::int64_t id : players) Add().Setup(id);
        WaitForAll();
    };
    Open();
    fill();
    Save("list");
    // A copy, because the second `Open` replaces the log and its counts.
    const int drawn = log->drawn;
    EXPECT_GE(drawn, 40);
    EXPECT_LE(drawn, 51) << "each look once, plus the empty one";

    auto& storage = framework::Services::Core()->FileStorage();
    const auto files = [&] { return storage.GetAllFilesInDirectory("avatars_v5", false); };
    // A picture can be on the screen before its file is written. Restarting earlier would leave
    // some pictures without a file, and they would be drawn again.
    Until([&] { return static_cast<int>(files().size()) == drawn; });
    // The file still exists under its name but can't be decoded, so the game has to fall back to
    // drawing.
    storage.SaveFile(files().front(), "no picture");
    server.ForgetRequests();
    Open();
    fill();
    // The damaged file is included, since trying to load it counts too.
    EXPECT_EQ(log->loaded, drawn);
    EXPECT_EQ(log->drawn, 1) << "only the one whose file is damaged";
    // Even the picture that is drawn again must do without downloads, using parts kept from the
    // first run.
    for (const std::string& task : server.Tasks()) EXPECT_FALSE(task.starts_with("GET /assets/")) << task;
}

TEST_F(HeroPicturesTest, EmotionsAndMountsGiveDifferentPictures) {
    server.With([](server::World& world) {
        for (const auto& [id, mount] : {std::pair(1004, 701), {1006, 705}}) {
            server::Player& player = world.Enter(id);
            // The text stays open after the number, and the three braces are added below. For 701
            // the result is {"player": {"horse": {"ts": -1, "id": 701}}}.
            const std::string horse = R"({"player": {"horse": {"ts": -1, "id": )" + std::to_string(mount);
            world.Change(player, server::Json::Parse(horse + "}}}"));
            world.ShowMember(player);
        }
    });
    Open();
    // Eleven emotions for seven players make 77 images, and the five mounted ones below bring them
    // to 82.
    for (int emotion = 0; emotion <= 10; ++emotion)
        for (const std::int64_t id : {1001, 1002, 1003, 1006, 1009, 1010, 1025})
            Add().Setup(id, static_cast<AvatarEmotion>(emotion));
    for (const std::int64_t id : {1001, 1003, 1004, 1005, 1006})
        Add("widgets/mounted").Setup(id, AvatarEmotion::Happy);
    WaitForAll();
    Save("emotions");

    auto& storage = framework::Services::Core()->FileStorage();
    const auto files = [&] { return storage.GetAllFilesInDirectory("avatars_v5", false); };
    // Compares with the current count on each try, as drawing may still be going on while files
    // are written.
    Until([&] { return static_cast<int>(files().size()) == log->drawn; });
    // Had two images shared a picture, there could be fewer files than images. More are allowed,
    // such as one for an empty look.
    EXPECT_GE(files().size(), images.size());
    // Maps the bytes of a picture to the first file that has them. Inserting the same bytes again
    // fails and yields that earlier file for the message.
    std::map<std::string, std::string> seen;
    for (const std::string& file : files()) {
        const std::string bytes = storage.LoadFile(file);
        const auto [twin, isNew] = seen.emplace(bytes, file);
        EXPECT_TRUE(isNew) << file << " looks like " << twin->second;
        const engine::Pixels face = engine::DecodePicture(std::as_bytes(std::span(bytes))).value();
        const auto painted =
            std::ranges::count_if(face.data, [](engine::Color32 pixel) { return pixel.a > 0; });
        // More than a fifth of the pixels must not be fully transparent, which catches blank
        // pictures and those with hardly any parts.
        EXPECT_GT(painted, std::ssize(face.data) / 5) << file;
    }
}

TEST_F(HeroPicturesTest, StalledDownloadDelaysOtherPicturesForTenSeconds) {
    // Mira's weapon.
    server.FailHttp("/assets/a_weapon_millers_hammer", {.isStalling = true});
    Open();
    Add().Setup(1002);
    // Mira's picture must be under way before the next image is set up, or there would be nothing
    // for the second one to wait behind.
    Until([&] { return log->drawn == 1; });
    HeroImage& alex = Add();
    alex.Setup(1003);
    const double start = driver->GetEngine().GetClock().RealTime();
    Until([&] { return Shown(&alex) != nullptr; }, 0.05f);
    // The clock is read shortly after the first drawing began, so slightly less than the full ten
    // seconds may remain.
    EXPECT_GT(driver->GetEngine().GetClock().RealTime() - start, 9.5);
}

TEST_F(HeroPicturesTest, PictureIsDrawnWhenItsLatePartsArrive) {
    server.FailHttp("/assets/a_weapon_millers_hammer", {.isHeld = true});
    Open();
    HeroImage& mira = Add();
    mira.Setup(1002);
    Until([&] { return log->drawn == 1; });
    HeroImage& alex = Add();
    alex.Setup(1003);
    Until([&] { return Shown(&alex) != nullptr; }, 0.1f);
    // Another hero's picture gets past the waiting one, and Mira's is not shown with her weapon
    // missing.
    EXPECT_FALSE(Shown(&mira));
    server.RespondNormally();
    // No second `Setup` is needed: the arrival of the part is enough.
    Until([&] { return Shown(&mira) != nullptr; });
}

TEST_F(HeroPicturesTest, PicturesAreNotDrawnWithoutGameData) {
    Open();
    UntilAnswered();
    Add().Setup(1002);
    driver->Step();
    EXPECT_EQ(log->drawn, 1);
    GameServices::GetService<game::model::GameDataWarehouse>()->ClearAllData();
    Add().Setup(1001);
    // Gives the image time to start drawing, which it must not do while the data is gone. The
    // final count would reveal it.
    driver->Wait(1);
    GameServices::Gameplay()->gameActions.Restart();
    WaitForAll();
    // One drawing before the data was cleared and two after the restart make three.
    EXPECT_EQ(log->drawn, 3) << "both with their looks, one of them for the second time";
}

TEST_F(HeroPicturesTest, ImageShowsTheLastHeroSetAndFollowsLookChanges) {
    constexpr std::int64_t MIRA = 1002;
    constexpr std::int64_t ALEX = 1003;
    Open();
    HeroImage& mira = Add();
    mira.Setup(MIRA);
    HeroImage& twin = Add();
    twin.Setup(MIRA);
    HeroImage& alex = Add();
    alex.Setup(ALEX);
    HeroImage& changing = Add();
    changing.Setup(MIRA);
    // Both calls happen within one frame, so the first hero must neither be drawn nor appear
    // later.
    changing.Setup(ALEX);
    HeroImage& nobody = Add();
    nobody.Setup(MIRA);
    nobody.Setup(0);
    Until([&] { return Shown(&mira) && Shown(&alex); });
    // Five images need two drawings, because images with the same look and emotion share one
    // sprite.
    EXPECT_EQ(log->drawn, 2);
    EXPECT_EQ(Shown(&twin), Shown(&mira));
    EXPECT_EQ(Shown(&changing), Shown(&alex));
    EXPECT_FALSE(Shown(&nobody));

    const engine::SpritePtr former = Shown(&mira);
    server.With([](server::World& world) {
        server::Player& player = world.Enter(MIRA);
        world.Change(player,
                     server::Json::Parse(R"({"player": {"skin": [17, 209, 302, 402, 507, 605, 1]}})"));
        world.ShowMember(player);
    });
    Until([&] { return Shown(&mira) != former; });
    EXPECT_EQ(Shown(&twin), Shown(&mira));
    EXPECT_EQ(Shown(&changing), Shown(&alex));
    // One new look costs one drawing, although two images show it.
    EXPECT_EQ(log->drawn, 3);

    mira.Setup(MIRA, AvatarEmotion::Happy);
    EXPECT_EQ(Shown(&mira), Shown(&twin)) << "until the happy face has been drawn";
    Until([&] { return Shown(&mira) != Shown(&twin); });
    // The wait above would also end if the picture had vanished, so its presence is checked
    // separately.
    EXPECT_TRUE(Shown(&mira));
}

TEST_F(HeroPicturesTest, UnknownPlayerHasNoPictureUntilTheProfileArrives) {
    constexpr const char* PROFILE = "logged/player/getprofile";
    constexpr std::int64_t JO = 1200;
    constexpr std::int64_t PLAIN = 1203;
    Open();
    UntilAnswered();
    // The test needs a player whose look the game doesn't know yet.
    ASSERT_FALSE(FindPerson(JO).skin);
    server.OverrideResponse(PROFILE, {.isHeld = true});
    HeroImage& jo = Add();
    jo.Setup(JO);
    driver->Wait(1);
    EXPECT_FALSE(Shown(&jo));
    server.RespondNormally();
    Until([&] { return IsReady(&jo); });

    // A player whose profile contains no look has the picture of an empty one, even after a restart.
    server.OverrideResponse(
        PROFILE, {.isBare = true, .more = server::Json::Parse(R"({"pinfo": {"1203": {"name": "Tom"}}})")});
    HeroImage* plain = &Add();
    plain->Setup(PLAIN);
    // Uses `Shown` and not `IsReady`, which would reject the picture of an empty look and wait in
    // vain.
    Until([&] { return Shown(plain) != nullptr; });
    SimulateUpdate(R"({"forceinit": 1})");
    // The name disappears when the restart has dropped the old data. Without this wait the new
    // image could still use the profile received earlier.
    Until([] { return FindPerson(PLAIN).name.empty(); });
    plain = &Add();
    plain->Setup(PLAIN);
    Until([&] { return Shown(plain) != nullptr; });
}

}  // namespace
}  // namespace client
