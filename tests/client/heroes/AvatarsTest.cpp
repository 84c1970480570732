/*
 * Checks how avatar widgets get their pictures: from a download, from a file saved by an earlier
 * run, or from a built-in picture when there is none. Tests call Open() to start the game, Add()
 * widgets to a sheet and wait until their sprites change. They then compare the sprites with the
 * requests the server has logged and the files on the device. Server failures and obstacles on the
 * disk are set up before Open(), so that they affect the first requests.
 */
#include <algorithm>
#include <set>

#include "client/core/PanelsManager.h"
#include "client/heroes/UserAvatars.h"
#include "engine/canvas/Canvas.h"
#include "engine/data/Instantiate.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/program/ExpectedExceptions.h"

namespace client {
namespace {

constexpr std::int64_t MIRA = 1002;
constexpr std::int64_t ALEX = 1003;
constexpr std::int64_t CHLOE = 1005;
constexpr std::int64_t DUMMY = -11;

/// Places widgets side by side in front of the game, and counts the requests for their pictures.
class AvatarsTest : public GameOnDevice {
protected:
    // May be called again within a test to simulate another run. Requests are forgotten once the
    // main panel is there, so Downloads() counts only what follows, and the grid starts from its
    // first cell.
    void Open() {
        Start();
        Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main) != nullptr; });
        server.ForgetRequests();
        _sheet = &driver->GetScene().Create("Sheet");
        _sheet->Add<engine::Canvas>().SetSortingOrder(1000);
        _count = 0;
    }

    // Fills rows of six from the top left. The eighth widget, with _count at 7, lands in column 1
    // of row 1, at x = 104 - 260 = -156 and y = 260 - 120 = 140.
    UserAvatar& Add(std::int64_t id) {
        constexpr int COLUMNS = 6;
        const auto widget = driver->Get<engine::Resources>().Load<engine::Template>("widgets/user_avatar");
        engine::Node& node = engine::Instantiate(widget->Root(), _sheet);
        node.SetAnchoredPosition({static_cast<float>(_count % COLUMNS) * 104 - 260,
                                  260 - static_cast<float>(_count / COLUMNS) * 120});
        ++_count;
        auto& avatar = *node.Get<UserAvatar>();
        avatar.Setup(id, {.level = true, .countryFlag = true, .online = true});
        return avatar;
    }
    static const engine::Sprite* PictureOf(UserAvatar& avatar) {
        return avatar.Owner().Find("Picture")->Get<engine::Image>()->GetSprite().get();
    }
    // The built-in pictures have names such as "avatars/player" and "avatars/bot"; a sprite with
    // any other name counts as the player's own.
    static bool IsOwn(UserAvatar& avatar) { return !PictureOf(avatar)->name.starts_with("avatars/"); }

    // Matches the beginning of the request, so an id selects one player's pictures whatever their
    // timestamps, and no argument counts all pictures.
    long Downloads(const std::string& whose = "") {
        return std::ranges::count_if(server.Tasks(), [&](const std::string& task) {
            return task.starts_with("GET /avatars/" + whose);
        });
    }
    std::set<std::string> Files() const {
        std::set<std::string> files;
        const std::filesystem::path pictures = folder.path / "data" / UserAvatars::DIR;
        // The folder may not exist before the first picture is saved, and iterating over a missing
        // one would throw.
        if (std::filesystem::exists(pictures))
            for (const auto& file : std::filesystem::directory_iterator(pictures))
                files.insert(file.path().filename().string());
        return files;
    }
    // Changes the picture's timestamp in the guild's list of members and tells everybody. The
    // timestamp becomes part of the file's name, as in "1002_1700000001.png", and zero means that
    // there is no picture.
    void ChangePicture(std::int64_t id, std::int64_t timestamp) {
        server.With([&](server::World& world) {
            world.Change(server::Nested({"guilds", "11", "members", std::to_string(id), "av"}, timestamp),
                         server::World::Everybody);
        });
    }

    engine::Node* _sheet = nullptr;
    int _count = 0;
};

TEST_F(AvatarsTest, EachPictureIsDownloadedOnceAndFailuresDoNotBlockOthers) {
    server.FailHttp("/avatars/1003", {.isDamaged = true});
    server.FailHttp("/avatars/1005", {.status = 404});
    Open();
    UntilAnswered();
    UserAvatar& broken = Add(ALEX);
    UserAvatar& missing = Add(CHLOE);
    UserAvatar& dummy = Add(DUMMY);
    std::vector<UserAvatar*> members;
    for (std::int64_t id = 1006; id <= 1026; ++id) members.push_back(&Add(id));
    UserAvatar& mira = Add(MIRA);
    UserAvatar& miraAgain = Add(MIRA);
    // Only Mira's widgets are waited for. They were added last, so the members' pictures are
    // expected to be there by then.
    Until([&] { return IsOwn(mira) && IsOwn(miraAgain); });
    driver->SavePicture(testing::TempDir() + "avatars.png");
    EXPECT_EQ(PictureOf(mira), PictureOf(miraAgain));
    EXPECT_EQ(Downloads("1002"), 1);
    EXPECT_EQ(PictureOf(broken)->name, "avatars/player");
    EXPECT_EQ(PictureOf(missing)->name, "avatars/player");
    EXPECT_EQ(PictureOf(dummy)->name, "avatars/bot");
    // Of these 21 members, 13 have pictures. Together with Mira's that makes 14 files, as the
    // damaged and the missing picture must leave none behind.
    EXPECT_EQ(std::ranges::count_if(members, [](UserAvatar* avatar) { return IsOwn(*avatar); }), 13);
    EXPECT_EQ(Files().size(), 14u);

    // The next run downloads only a picture that failed and one whose file is damaged.
    std::ofstream(folder.path / "data" / UserAvatars::DIR / "1007_1700000000.png") << "no picture";
    server.RespondNormally();
    Open();
    UserAvatar& repaired = Add(1007);
    UserAvatar& now = Add(ALEX);
    UserAvatar& known = Add(MIRA);
    Until([&] { return IsOwn(repaired) && IsOwn(now) && IsOwn(known); });
    EXPECT_EQ(Downloads("1002"), 0);
    // One download is for 1007, whose file was overwritten, and one for Alex, whose picture was
    // damaged last time. Mira's comes from her file.
    EXPECT_EQ(Downloads(), 2);
}

TEST_F(AvatarsTest, NewPictureReplacesTheOldOneOnScreenAndOnTheDevice) {
    Open();
    UserAvatar& mira = Add(MIRA);
    Until([&] { return IsOwn(mira); });
    // Keeps the sprite itself and not just its address: if it were freed, the new sprite could get
    // the same address and the comparisons below would mislead.
    const engine::SpritePtr former = mira.Owner().Find("Picture")->Get<engine::Image>()->GetSprite();
    ChangePicture(MIRA, 1'700'000'001);
    Until([&] { return PictureOf(mira) != former.get(); });
    EXPECT_EQ(Files().count("1002_1700000000.png"), 0u);
    EXPECT_EQ(Files().count("1002_1700000001.png"), 1u);
    // The file of the first picture has been removed, so it's downloaded again.
    ChangePicture(MIRA, 1'700'000'000);
    Until([&] { return Files().contains("1002_1700000000.png"); });
    Until([&] { return PictureOf(mira)->name.find("1700000000") != std::string::npos; });
    EXPECT_NE(PictureOf(mira), former.get());

    // Only the last player set up in a widget counts, in whatever order the pictures arrive.
    UserAvatar& reused = Add(ALEX);
    // The widget is given to a dummy while Alex's picture may still be on its way. Waiting for
    // Chloe's picture, requested later, gives the earlier one time to arrive.
    reused.Setup(DUMMY, {});
    UserAvatar& later = Add(CHLOE);
    Until([&] { return IsOwn(later); });
    EXPECT_EQ(PictureOf(reused)->name, "avatars/bot");

    // Dummies have no profile to open.
    EXPECT_FALSE(reused.Owner().Find("Tap")->IsActive());
    driver->Tap(*later.Owner().Find("Tap"));
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::HeroPreview) != nullptr; });
}

TEST_F(AvatarsTest, ProfileDoesNotBringBackARemovedPicture) {
    // The guild's list of members doesn't say whether Jonas has a picture.
    constexpr std::int64_t JONAS = 1013;
    Open();
    // The profiles give both players a picture. For Mira the guild's list says so too, and when
    // that list later says zero, her profile must not restore the picture. For Jonas the profile
    // is the only source, so it must be enough to start a download.
    server.SendRaw(R"({"pinfo": {"1002": {"av": 1700000000}, "1013": {"av": 1700000000}}})");
    UserAvatar& mira = Add(MIRA);
    Until([&] { return IsOwn(mira); });
    ChangePicture(MIRA, 0);
    Until([&] { return !IsOwn(mira); });
    Add(JONAS);
    Until([&] { return Downloads("1013") > 0; });
}

TEST_F(AvatarsTest, ReusedWidgetShowsNothingOfThePreviousPlayer) {
    constexpr std::int64_t STRANGER = 1'999'999;
    Open();
    // Joins the texts of all labels in the widget, so an empty result means that none of them
    // shows anything.
    const auto level = [](UserAvatar& avatar) {
        std::string text;
        for (const auto* const label : avatar.Owner().GetAllInChildren<engine::Label>())
            text += label->Text();
        return text;
    };
    UserAvatar& badge = Add(MIRA);
    Until([&] { return IsOwn(badge); });
    EXPECT_NE(level(badge), "");
    // The game knows nothing about this id, so whatever remains in the widget would be Mira's.
    badge.Setup(STRANGER, {.level = true});
    EXPECT_EQ(PictureOf(badge)->name, "avatars/player");
    EXPECT_EQ(level(badge), "");

    badge.Setup(MIRA, {.level = true});
    Until([&] { return IsOwn(badge); });
    badge.Clear();
    EXPECT_EQ(PictureOf(badge)->name, "avatars/player");
}

TEST_F(AvatarsTest, PicturesAreShownEvenIfTheyCannotBeSaved) {
    tests::ExpectExceptions("Not a directory");
    std::filesystem::create_directories(folder.path / "data");
    // A plain file takes the place of the pictures' folder, so nothing can be saved below it.
    std::ofstream(folder.path / "data" / "user_avatars") << "in the way";
    server.FailHttp("/avatars/1005", {.status = 404});
    Open();
    UserAvatar& mira = Add(MIRA);
    UserAvatar& chloe = Add(CHLOE);
    // Chloe's request serves to show that a failed download is handled as well when saving is
    // impossible.
    Until([&] { return IsOwn(mira) && Downloads("1005") > 0; });
    EXPECT_EQ(PictureOf(chloe)->name, "avatars/player");
    EXPECT_EQ(Downloads("1002"), 1);
}

TEST_F(AvatarsTest, OwnPictureIsUploadedAndThenDownloaded) {
    Open();
    UserAvatar& own = Add(WREN);
    EXPECT_FALSE(IsOwn(own));
    const engine::Pixels green(64, 64, {30, 200, 60, 255});
    std::optional<bool> isSent;
    // Clears the last result first, so that the wait ends with the answer to this upload and not
    // with an earlier one. The callback writes to isSent, which therefore has to outlive the wait.
    const auto upload = [&] {
        isSent.reset();
        GameServices::GetService<UserAvatars>()->UploadMyAvatar(
            &green, [&isSent](bool success) { isSent = success; });
        Until([&] { return isSent.has_value(); });
        return *isSent;
    };
    EXPECT_TRUE(upload());
    Until([&] { return IsOwn(own); });
    // The size of the uploaded pixels shows that the sprite was made from them.
    EXPECT_EQ(PictureOf(own)->size.x, 64);
    // The server may announce the picture before the client asks.
    Until([&] { return Sent("logged/player/void") == 1; });

    server.FailHttp("/api/uploadavatar/", {.status = 403});
    EXPECT_FALSE(upload());
    GameServices::LocalData()->token.Set("");
    EXPECT_FALSE(upload());
    // Three uploads were tried but only two requests arrived: the last one failed before reaching
    // the server.
    EXPECT_EQ(Sent("POST /api/uploadavatar/"), 2u);
}

}  // namespace
}  // namespace client
