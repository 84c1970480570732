/*
 * Tests how guild banners turn looks into pictures, save them under data/guildBanners and reuse
 * them after a restart, and when saved pictures are deleted or drawn again. Other tests follow
 * banners whose guild changes or must first be requested from the server, and check in which order
 * such requests are sent. The tests share the table LOOKS and judge a banner by the name of its
 * sprite: Shown reads it, and IsReady waits for it to differ from the plain banner's "unknown".
 */
#include "client/banners/GuildBanner.h"
#include "client/banners/GuildBannerAnimated.h"
#include "client/banners/GuildBannerRenderer.h"
#include "client/guild/DrovikRanking.h"
#include "engine/core/Files.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"
#include "tests/client/banners/Sheet.h"

namespace client {
namespace {

constexpr std::int64_t OWLS = 11;
constexpr std::int64_t FOXES = 12;

/// The ids of the flag, icon, crown, icon colour and flag colours.
const PredefinedGuildBannerLook LOOKS[] = {
    {0, 0, 3, 0, 0, 6},    {1, 1, 2, 1, 1, 1},    {2, 2, 1, 1, 9, 1},    {3, 3, 5, 0, 8, 6},
    {4, 4, 9, 1, 9, 10},   {5, 5, 4, 0, 10, 6},   {6, 6, 7, 11, 1, 1},   {7, 7, 8, 1, 5, 3},
    {8, 8, 11, 0, 9, 4},   {9, 9, 5, 0, 15, 0},   {10, 10, 8, 0, 0, 6},  {11, 11, 12, 1, 9, 1},
    {12, 12, 6, 0, 10, 5}, {13, 13, 10, 3, 7, 1}, {2, 14, 0, 0, 12, 15}, {6, 15, 3, 1, 2, 0},
    {13, 0, 7, 0, 9, 12},  {4, 8, 0, 2, 0, 1},    {0, 15, 9, 0, 13, 2},  {11, 1, 6, 0, 11, 14},
};

class GuildBannersTest : public Sheet {
protected:
    void Open() { Sheet::Open({0.21f, 0.27f, 0.56f, 1}); }

    // Drawn pictures are named by their look's key, so the result can be compared with
    // GenerateKey. An image without a sprite yields "nothing" instead of dereferencing null.
    static std::string Shown(const GuildBanner& banner) {
        const engine::SpritePtr& sprite = banner.Owner().Get<engine::Image>()->GetSprite();
        return std::filesystem::path(sprite ? sprite->name : "nothing").stem();
    }
    static bool IsReady(const GuildBanner& banner) { return Shown(banner) != "unknown"; }

    std::vector<GuildBanner*> ShowAll() {
        std::vector<GuildBanner*> banners;
        for (const PredefinedGuildBannerLook& look : LOOKS) {
            // Four banners fit in a row. LOOKS[7], for example, gets column 3 and row 1, which is
            // position 477, 184.
            const auto place = static_cast<int>(banners.size());
            const engine::Vec2 position{12.0f + 155 * static_cast<float>(place % 4),
                                        12.0f + 172 * static_cast<float>(place / 4)};
            banners.push_back(&Add<GuildBanner>("widgets/guild_banner", position));
            banners.back()->Owner().SetSizeDelta({150, 164});
            banners.back()->Setup(&look);
        }
        return banners;
    }

    /// The saved pictures by name, with the time at which each was written.
    std::map<std::string, std::filesystem::file_time_type> Files() const {
        std::map<std::string, std::filesystem::file_time_type> files;
        std::error_code missing;
        // With an error code, a missing folder gives an empty iteration instead of an exception.
        // Tests call this before the first picture has been saved.
        for (const auto& file : std::filesystem::directory_iterator(pictures, missing))
            files[file.path().stem()] = file.last_write_time();
        return files;
    }

    const std::filesystem::path pictures = folder.path / "data/guildBanners";
};

TEST_F(GuildBannersTest, EachLookIsDrawnOnceAndSaved) {
    Open();
    std::vector<GuildBanner*> banners = ShowAll();
    GuildBanner& twin = Add<GuildBanner>("widgets/guild_banner", {});
    // The twin asks for a look that another banner has just requested. It isn't waited for below,
    // so it must have its picture as soon as all the others do.
    twin.Setup(&LOOKS[7]);
    Until([&] { return std::ranges::all_of(banners, [](const auto* banner) { return IsReady(*banner); }); });
    EXPECT_EQ(Shown(twin), Shown(*banners[7]));
    engine::Destroy(twin.Owner());
    Save("guild-banners");
    const auto isSaved = [&](const PredefinedGuildBannerLook& look) {
        return Files().contains(game::model::GuildBannerLookExtension::GenerateKey(&look));
    };
    Until([&] { return std::ranges::all_of(LOOKS, isSaved); });

    // After the next start, the files are used, and only the damaged one is replaced.
    const auto drawn = Files();
    // The damaged file keeps its valid name, so only its content can tell the game that it has to
    // be drawn again.
    const std::string damaged = game::model::GuildBannerLookExtension::GenerateKey(&LOOKS[5]);
    ASSERT_TRUE(engine::WriteFile(pictures / (damaged + ".png"), "no picture"));
    Open();
    // The former widgets belong to the sheet of the previous run, so the list is filled anew.
    banners = ShowAll();
    Until([&] { return std::ranges::all_of(banners, [](const auto* banner) { return IsReady(*banner); }); });
    // The file exists all the time, so its presence proves nothing. The damaged text has 10 bytes,
    // and a real picture exceeds 1000.
    const auto isPicture = [&] { return std::filesystem::file_size(pictures / (damaged + ".png")) > 1000; };
    Until(isPicture);
    // Compares two truths: an intact file must have kept its time, while the damaged one must have
    // a new time.
    for (const auto& [look, time] : drawn) EXPECT_EQ(time == Files().at(look), look != damaged) << look;
    Save("guild-banners-from-files");
}

TEST_F(GuildBannersTest, OldestPicturesAreDeletedAndDrawnAgainWhenNeeded) {
    const std::string oldest = game::model::GuildBannerLookExtension::GenerateKey(&LOOKS[0]);
    const auto now = std::filesystem::file_time_type::clock::now();
    // Writes 1020 files, each an hour older than the one before: "0" is one hour old, "999" is
    // 1000 hours old, and the picture of LOOKS[0] is the oldest with 1020 hours. The 1000 youngest
    // should survive the start, so "999" stays and "1000" goes.
    for (int age = 0; age < 1020; ++age) {
        const auto file = pictures / ((age < 1019 ? std::to_string(age) : oldest) + ".png");
        ASSERT_TRUE(engine::WriteFile(file, "no picture"));
        std::filesystem::last_write_time(file, now - std::chrono::hours(age + 1));
    }
    Open();
    auto& banner = Add<GuildBanner>("widgets/guild_banner", {12, 12});
    banner.Setup(&LOOKS[0]);
    Until([&] { return IsReady(banner); });
    Until([&] { return Files().contains(oldest); });
    EXPECT_TRUE(Files().contains("999"));
    EXPECT_FALSE(Files().contains("1000"));
}

TEST_F(GuildBannersTest, PicturesAreDrawnAgainWhenTheContentHasChanged) {
    const std::string key = game::model::GuildBannerLookExtension::GenerateKey(&LOOKS[0]);
    // Runs the game once with the given fingerprint and returns when the picture was written. The
    // fingerprint has to be in place before Open starts the game. An equal time on a later run
    // means that the file was reused.
    const auto showWith = [&](std::string_view fingerprint) {
        Write("fingerprint.txt", fingerprint);
        Open();
        auto& banner = Add<GuildBanner>("widgets/guild_banner", {12, 12});
        banner.Setup(&LOOKS[0]);
        Until([&] { return IsReady(banner) && Files().contains(key); });
        return Files().at(key);
    };
    const auto drawn = showWith("old");
    EXPECT_EQ(showWith("old"), drawn);
    EXPECT_NE(showWith("new"), drawn);
}

TEST_F(GuildBannersTest, ImagesChangeWithTheBannerOfTheirGuild) {
    Open();
    auto& owls = Add<GuildBanner>("widgets/guild_banner", {12, 12});
    auto& reused = Add<GuildBanner>("widgets/guild_banner", {112, 12});
    auto& hurried = Add<GuildBanner>("widgets/guild_banner", {212, 12});
    owls.Setup(OWLS);
    // A row of a list may be set up again before its first picture has arrived. The later call
    // must win, for guilds as well as for looks.
    reused.Setup(OWLS);
    reused.Setup(FOXES);
    hurried.Setup(&LOOKS[0]);
    hurried.Setup(&LOOKS[1]);
    Until([&] { return IsReady(owls) && IsReady(reused) && IsReady(hurried); });
    EXPECT_EQ(Shown(owls), "1_1_9_0_13_0");
    EXPECT_EQ(Shown(reused), "8_0_2_8_15_4") << "a guild that had to be requested from the server";
    EXPECT_EQ(Shown(hurried), game::model::GuildBannerLookExtension::GenerateKey(&LOOKS[1]));

    auto& guilds = *GameServices::Writable(&game::model::Root::guilds);
    // The key begins with the icon, so this turns "1_1_9_0_13_0" into "4_1_9_0_13_0".
    guilds.GetGuild(OWLS)->banner->ChangeElement(game::model::GuildBannerLookElement::Icon, 4);
    // The model was edited in place here, without a message from the server, so the test reports
    // the change itself.
    GameServices::GetService<GuildBannerLooks>()->OnEvent(guilds);
    Until([&] { return Shown(owls) == "4_1_9_0_13_0"; });
    EXPECT_EQ(Shown(reused), "8_0_2_8_15_4");

    // Without a guild, the banner stays plain, whatever the former guild changes.
    owls.Setup(std::int64_t{0});
    EXPECT_EQ(Shown(owls), "unknown");
    guilds.GetGuild(OWLS)->banner->ChangeElement(game::model::GuildBannerLookElement::Icon, 5);
    GameServices::GetService<GuildBannerLooks>()->OnEvent(guilds);
    // Without these frames, a redraw caused by the former guild would go unnoticed.
    driver->Step(30);
    EXPECT_EQ(Shown(owls), "unknown");

    auto& ranking = Add<DrovikRanking>("guild/drovik_ranking", {312, 8});
    ranking.Setup();
    EXPECT_FALSE(driver->Sees("DrovikRanking/Place")) << "the ranking hasn't been loaded yet";
    GameServices::Gameplay()->seasonActions.GetLeagueRanking();
    Until([&] { return GameServices::Data(&game::model::Root::leagueRanking) != nullptr; });
    // The first Setup ran without data, so the widget is set up again now that the ranking has
    // arrived.
    ranking.Setup();
    driver->Step();
    EXPECT_TRUE(driver->Sees("DrovikRanking/Place"));
    EXPECT_EQ(driver->Text("DrovikRanking/Name"), "Night Owls");

    auto& alive = Add<GuildBannerAnimated>("banners/figure", {12, 200});
    alive.Owner().SetLocalScale(2);
    alive.Setup(&LOOKS[3], true);
    driver->Wait(1.1f);
    Save("guild-banner-waving");
}

TEST_F(GuildBannersTest, PlainBannerIsShownUntilThePictureAppears) {
    Open();
    const auto isSeen = [](const GuildBanner& banner) {
        return banner.Owner().Get<engine::Image>()->IsEnabled();
    };
    auto& nobody = Add<GuildBanner>("widgets/guild_banner", {12, 12});
    nobody.Setup(std::int64_t{0});
    EXPECT_TRUE(isSeen(nobody));
    EXPECT_EQ(Shown(nobody), "unknown");

    server.OverrideResponse("logged/guild/getotherguild", {.isHeld = true});
    auto& drawn = Add<GuildBanner>("widgets/guild_banner", {112, 12});
    auto& unanswered = Add<GuildBanner>("widgets/guild_banner", {212, 12});
    drawn.Setup(&LOOKS[0]);
    unanswered.Setup(20);
    // The order matters: the first banner has its look already and must get ready while the
    // guild's response is held. Only the end of that round releases the response for the second
    // banner.
    for (const auto* const banner : {&drawn, &unanswered}) {
        EXPECT_EQ(Shown(*banner), "unknown");
        // The check runs at every poll, so a banner that vanishes for a single frame during the
        // change of pictures fails the test.
        const auto isReady = [&] {
            EXPECT_TRUE(isSeen(*banner));
            return IsReady(*banner);
        };
        Until(isReady);
        server.RespondNormally();
    }
}

TEST_F(GuildBannersTest, LongListDoesNotDelayThePlayersOwnRequests) {
    constexpr const char* GUILD = "logged/guild/getotherguild";
    constexpr const char* NAME = "logged/player/changename";
    Open();
    // Lists the requests in the order in which the server received them, as guild ids, with 0 for
    // the change of name.
    const auto sent = [&] {
        std::vector<std::int64_t> guilds;
        for (const server::Json& request : server.Requests()) {
            const std::string task = server::Text(server::At(request, {"task"}));
            if (task == GUILD) guilds.push_back(server::Value(request, "guild_id"));
            if (task == NAME) guilds.push_back(0);
        }
        return guilds;
    };
    std::vector<GuildBanner*> rows;
    const auto show = [&](std::int64_t guild) {
        rows.push_back(&Add<GuildBanner>("widgets/guild_banner", {100.0f * rows.size(), 12}));
        rows.back()->Setup(guild);
    };
    const auto areReady = [&] {
        return std::ranges::all_of(rows, [](const auto* row) { return IsReady(*row); });
    };

    UntilAnswered();
    server.ForgetRequests();
    server.OverrideResponse(GUILD, {.isHeld = true});
    // The response to the first request is held, so the other guilds have to wait. Guild 24 is
    // shown by two rows but should be requested once.
    for (const std::int64_t guild : {20, 21, 22, 23, 24, 24}) show(guild);
    Until([&] { return !sent().empty(); });
    // One row now shows another guild, and one is hidden.
    rows[1]->Setup(OWLS);
    rows[2]->Owner().SetActive(false);
    // A hidden row may never get its picture, so areReady mustn't wait for it.
    rows.erase(rows.begin() + 2);
    GameServices::Gameplay()->playerActions.ChangePlayerName("Robin", {});
    server.RespondNormally();
    Until(areReady);
    // 20 was already on its way. The change of name overtakes the waiting guilds, then the newest
    // ones come first: 24, then 23. No row needs 21 or 22 any more.
    EXPECT_EQ(sent(), (std::vector<std::int64_t>{20, 0, 24, 23}));

    // A lost connection affects only one request, which is repeated.
    server.ForgetRequests();
    server.OverrideResponse(GUILD, {.isHangingUp = true});
    for (const std::int64_t guild : {25, 26, 27}) show(guild);
    Until(areReady);
    // Three guilds and one repetition make four requests.
    EXPECT_EQ(std::ranges::count_if(sent(), [](std::int64_t guild) { return guild >= 25; }), 4);
}

}  // namespace
}  // namespace client
