/*
 * Opens screens while the server holds back the response they need, and checks what the player
 * sees before and after the data arrives. Each row of WAITS describes one such screen, and
 * OpenAndWait uses it to hold the request, open the panel and check for the waiting sign. The
 * tests then end the wait in different ways, such as a normal response, a confirmation without
 * data or a lost connection, and ExpectData checks the result. Some tests pick rows by position,
 * so a new order changes what they cover.
 */
#include <span>

#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

struct Wait {
    /// The request whose response the panel waits for, without "logged/".
    const char* request;
    PanelType panel;
    void (*open)();
    /// The tab that shows the contents of the response. Empty if they are visible without a tap.
    const char* tab;
    /// An object that must not be visible before the data arrives.
    const char* unconfirmed;
    // What must become visible once the data has arrived. It may equal `unconfirmed`, as in the
    // SeasonPassPanel row: a ranking row must be absent during the wait and present after it.
    const char* answer;
};

template <PanelType TYPE>
void Open() {
    PanelsManager::Show(TYPE);
}
/// Opens a panel that shows the league. Removes the league's data from the game first, because the panel
/// shows the waiting sign only while this data is missing.
template <PanelType TYPE>
void OpenLeague() {
    SimulateUpdate(R"({"league_preview": [], "league_ranking": []})", Open<TYPE>);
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
    {"battle/getleague", PanelType::SeasonPanel, OpenLeague<PanelType::SeasonPanel>, "", "Next/None", "Ranking/5"},
    {"battle/getleague", PanelType::SeasonBattles, OpenLeague<PanelType::SeasonBattles>, "Tabs/Calendar",
     "Battles/None", "Days/Content/Day"},
    {"player/getindividualseasonranking", PanelType::SeasonPassPanel, Open<PanelType::SeasonPassPanel>,
     "Tabs/Ranking", "PlayersRanking/List/Rows/Row", "PlayersRanking/List/Rows/Row"},
    {"guild/search", PanelType::GuildSearch, Open<PanelType::GuildSearch>, "", "List/Content/NoGuilds",
     "Guilds/Guild/Numbers"},
};
// clang-format on

/// Opens screens while the server hasn't responded yet.
class WaitingTest : public GameOnDevice {
protected:
    void GoHome() {
        Start();
        EnterHome();
        UntilAnswered();
    }
    static std::string TaskOf(const Wait& wait) { return std::string("logged/") + wait.request; }
    void OpenAndWait(const Wait& wait, bool isBare = false) {
        // Both getleague rows have the same task. Without this, FindRequest could return the
        // request of the previous row.
        server.ForgetRequests();
        // Must come before `open`, or the server could answer the request before it is told to
        // hold it.
        server.OverrideResponse(TaskOf(wait), {.isHeld = true, .isBare = isBare});
        wait.open();
        Until([&] { return PanelsManager::GetShowedPanel<GamePanel>(wait.panel); });
        EXPECT_FALSE(SeesSign()) << "the sign must not flash up before a fast response";
        driver->Wait(0.3f);
        // An empty string skips the tap. The table must use "" rather than null here, because the
        // pointer is dereferenced.
        if (*wait.tab) driver->Tap(wait.tab);
        driver->Wait(0.6f);
        EXPECT_TRUE(SeesSign());
        EXPECT_FALSE(driver->Sees(wait.unconfirmed));
    }
    server::Json FindRequest(const Wait& wait) {
        server::Json request;
        const auto isReceived = [&] {
            // The loop doesn't stop at a match, so the last matching request in the list wins.
            for (const server::Json& received : server.Requests())
                if (server::Text(server::At(received, {"task"})) == TaskOf(wait)) request = received;
            return !request.IsNull();
        };
        Until(isReceived);
        return request;
    }
    server::Json FindData(const server::Json& request) {
        server::Json data;
        server.With([&](server::World& world) { data = world.Answer(request); });
        // Without its `req_id` the data no longer counts as the response to the request, so the
        // game has to take it as an ordinary update.
        data.Remove("req_id");
        return data;
    }
    /// Lets the server confirm the held request without sending any data, and waits until the game has
    /// received that. Returns the data that the response should have contained.
    server::Json WaitForBareResponse(const Wait& wait) {
        const server::Json request = FindRequest(wait);
        server::Json data = FindData(request);
        server.RespondNormally();
        const std::int64_t id = server::Number(server::At(request, {"req_id"}));
        // Uses >= because the number may already be past this request: with id 41, a stored 42
        // also ends the wait.
        Until([id] { return ValueOf(GameServices::Data()->reqId) >= id; });
        return data;
    }
    void ExpectData(const Wait& wait) {
        Until([&] { return driver->Sees(wait.answer); });
        Until([this] { return !SeesSign(); });
    }
    bool SeesSign() { return driver->Sees("Waiting/Spinner"); }
};

TEST_F(WaitingTest, ScreensShowAWaitingSignButNoUnconfirmedData) {
    GoHome();
    for (const Wait& wait : WAITS) {
        SCOPED_TRACE(engine::EnumName(wait.panel));
        OpenAndWait(wait);
        server.RespondNormally();
        ExpectData(wait);
        // Rows 0 and 1 both open GuildPreview. Without going home in between, the poll in
        // OpenAndWait could find the panel of the previous row.
        PanelsManager::Show(PanelType::Main);
        driver->Wait(0.5f);
    }
}

TEST_F(WaitingTest, ResponseWithoutDataKeepsTheWaitingSign) {
    GoHome();
    // Leave out the first panel, whose guild banner requests the guild, too.
    for (const Wait& wait : std::span(WAITS).subspan(1)) {
        SCOPED_TRACE(engine::EnumName(wait.panel));
        OpenAndWait(wait, true);
        const server::Json data = WaitForBareResponse(wait);
        // The request is answered by now, so the sign must depend on the data, not on the
        // response.
        EXPECT_TRUE(SeesSign());
        EXPECT_FALSE(driver->Sees(wait.unconfirmed));
        server.SendRaw(data.Write());
        ExpectData(wait);
        PanelsManager::Show(PanelType::Main);
        driver->Wait(0.5f);
    }
}

TEST_F(WaitingTest, DataBeforeTheResponseHidesTheWaitingSign) {
    GoHome();
    for (const Wait& wait : std::span(WAITS).subspan(3, 3)) {
        SCOPED_TRACE(engine::EnumName(wait.panel));
        OpenAndWait(wait);
        server.SendRaw(FindData(FindRequest(wait)).Write());
        ExpectData(wait);
        // The held response must be through before the next row, because rows 3 and 4 hold the
        // same task.
        server.RespondNormally();
        UntilAnswered();
        PanelsManager::Show(PanelType::Main);
        driver->Wait(0.5f);
    }
}

TEST_F(WaitingTest, DataArrivesEvenIfTheConnectionIsLostWhileWaiting) {
    GoHome();
    for (const Wait& wait : {WAITS[2], WAITS[6]}) {
        SCOPED_TRACE(engine::EnumName(wait.panel));
        OpenAndWait(wait);
        server.RespondNormally();
        // Breaks the connection right after the response is released, so the data may have to come
        // over a new one.
        server.HangUp();
        ExpectData(wait);
    }
}

TEST_F(WaitingTest, RefusalHidesTheWaitingSignWithoutCallingTheListEmpty) {
    GoHome();
    server.OverrideResponse("logged/player/gethistory", {.error = "not now"});
    OpenCareer();
    Until([this] { return driver->Sees("not now"); });
    EXPECT_FALSE(driver->Sees("HeroHistory/Content/Nothing"));
    // The sign appears only after a delay, so a check right after the refusal could pass although
    // the sign was still to come.
    driver->Wait(1);
    EXPECT_FALSE(SeesSign());
}

TEST_F(WaitingTest, ArrivingDataDoesNotMoveTheChests) {
    GoHome();
    OpenAndWait(WAITS[3]);
    // Measured while the sign is visible, so that the comparison below covers the change from
    // waiting to loaded content.
    const engine::Vec3 chest = driver->Find("Chests/2").WorldPosition();
    server.RespondNormally();
    ExpectData(WAITS[3]);
    EXPECT_EQ(driver->Find("Chests/2").WorldPosition(), chest);
}

}  // namespace
}  // namespace client
