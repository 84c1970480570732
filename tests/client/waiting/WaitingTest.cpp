#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

struct Wait {
    /// Whose answer it waits for.
    const char* request;
    PanelType panel;
    void (*open)();
    /// Leads to what the answer fills.
    const char* tab;
    /// Nobody has told it yet.
    const char* unsaid;
    const char* answer;
};

template <PanelType TYPE>
void Open() {
    PanelsManager::Show(TYPE);
}
void OpenCareer() {
    PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{.heroId = 1001});
}
template <std::int64_t ID>
void OpenGuild() {
    PanelsManager::Show(PanelType::GuildPreview, GuildPreviewPanelConfig{.guildId = ID});
}

constexpr std::int64_t KETTLE_BRIGADE = 18;
constexpr std::int64_t IRON_FOXES = 12;

// clang-format off
const Wait WAITS[] = {
    {"guild/getotherguild", PanelType::GuildPreview, OpenGuild<KETTLE_BRIGADE>, "", "Numbers/Members",
     "Members/Content/Member"},
    {"guild/gethistory", PanelType::GuildPreview, OpenGuild<IRON_FOXES>, "Tabs/Achievements",
     "Achievements/Content/NoTrophies", "Trophies/Trophy"},
    {"player/gethistory", PanelType::HeroHistory, OpenCareer, "", "HeroHistory/Content/Nothing", "Season 6"},
    {"battle/getleague", PanelType::SeasonPanel, Open<PanelType::SeasonPanel>, "", "Next/None", "Ranking/5"},
    {"player/getindividualseasonranking", PanelType::SeasonPassPanel, Open<PanelType::SeasonPassPanel>,
     "Tabs/Ranking", "PlayersRanking/List/Rows/Row", "PlayersRanking/List/Rows/Row"},
    {"guild/search", PanelType::GuildSearch, Open<PanelType::GuildSearch>, "", "List/Content/NoGuilds",
     "Guilds/Guild/Numbers"},
};
// clang-format on

/// The server takes its time.
class WaitingTest : public GameOnDevice {
protected:
    void GoHome() {
        Start();
        EnterHome();
        UntilAnswered();
    }
    void OpenAndWait(const Wait& wait) {
        server.React(std::string("logged/") + wait.request, {.isHeld = true});
        wait.open();
        Until([&] { return PanelsManager::GetShowedPanel<GamePanel>(wait.panel); });
        EXPECT_FALSE(SeesSign()) << "a fast answer lets nothing flash up";
        driver->Wait(0.3f);
        if (*wait.tab) driver->Tap(wait.tab);
        driver->Wait(0.6f);
        EXPECT_TRUE(SeesSign());
        EXPECT_FALSE(driver->Sees(wait.unsaid));
    }
    void ExpectAnswer(const Wait& wait) {
        Until([&] { return driver->Sees(wait.answer); });
        Until([this] { return !SeesSign(); });
    }
    bool SeesSign() { return driver->Sees("Waiting/Spinner"); }
};

TEST_F(WaitingTest, ScreensSayOnlyWhatTheyKnowAndThatMoreIsComing) {
    GoHome();
    for (const Wait& wait : WAITS) {
        SCOPED_TRACE(wait.request);
        OpenAndWait(wait);
        server.Behave();
        ExpectAnswer(wait);
        PanelsManager::Show(PanelType::Main);
        driver->Wait(0.5f);
    }
}

TEST_F(WaitingTest, TheAnswerComesAlsoToWhoHasLostTheConnectionMeanwhile) {
    GoHome();
    for (const Wait& wait : {WAITS[2], WAITS[5]}) {
        SCOPED_TRACE(wait.request);
        OpenAndWait(wait);
        server.Behave();
        server.HangUp();
        ExpectAnswer(wait);
    }
}

TEST_F(WaitingTest, ARefusalEndsItAndTellsNothing) {
    GoHome();
    server.React("logged/player/gethistory", {.error = "not now"});
    OpenCareer();
    Until([this] { return driver->Sees("not now"); });
    EXPECT_FALSE(driver->Sees("HeroHistory/Content/Nothing"));
    driver->Wait(1);
    EXPECT_FALSE(SeesSign());
}

TEST_F(WaitingTest, NothingMovesAwayFromUnderAFinger) {
    GoHome();
    OpenAndWait(WAITS[3]);
    const engine::Vec3 chest = driver->Find("Chests/2").WorldPosition();
    server.Behave();
    ExpectAnswer(WAITS[3]);
    EXPECT_EQ(driver->Find("Chests/2").WorldPosition(), chest);
}

}  // namespace
}  // namespace client
