// Measures how long the main thread works in the frames of the season's screens. Scrolling should take no
// more than 4 ms a frame, and an update that doesn't change the screen no more than 0.5 ms above a frame at
// rest.

#include "bench/FrameTimes.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "engine/core/Log.h"
#include "engine/data/Instantiate.h"
#include "game/actions/Gameplay.h"
#include "game/model/League.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using game::model::Root;

class SeasonFrames : public GameOnDevice {
protected:
    SeasonFrames() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") { engine::log::SetEcho(false); }

    /// Waits for the pictures, which arrive one by one from other threads.
    void Settle() {
        for (int i = 0; i < 300; ++i) {
            driver->Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
    }
    void Report(const char* list) {
        const std::string name = list;
        const auto drag = [&](int frame) {
            // Scroll down and up again, each time with a fling.
            if (frame % 75 == 0) driver->Press(name);
            if (frame % 75 == 15) driver->Release();
            if (frame % 75 < 15) driver->Move({0, frame < 75 ? 60.0f : -60.0f}, 0);
        };
        ReportFrames(*driver, "  scrolling", 7, 150, drag);
        const auto sendUpdate = [](int frame) {
            if (frame == 0) SimulateUpdate(R"({"pinfo": {"1104": {"gems": 600}}, "player": {"plim": 3}})");
        };
        // The first of these frames may still copy pictures to the graphics device.
        ReportFrames(*driver, "  at rest", 7, 20, [](int) {});
        ReportFrames(*driver, "  an update", 15, 20, sendUpdate);
    }
};

TEST_F(SeasonFrames, MeasuresGuildsOfTheDivision) {
    Start();
    EnterHome();
    PanelsManager::Show(PanelType::SeasonBattles);
    Settle();
    Report("Ranking/List");
}

TEST_F(SeasonFrames, MeasuresThreeHundredPlayers) {
    Write("ranking.json",
          R"({"template": "widgets/screen", "content": [{"template": "season/players_ranking"}]})");
    Start();
    EnterHome();
    auto* const main = PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main);
    engine::Node& screen = engine::Instantiate(
        *driver->Get<engine::Resources>().Load<engine::Template>("ranking"), main->Owner().Parent());
    GameServices::Gameplay()->seasonActions.GetPlayersSeasonRanking();
    Until([] { return GameServices::Data(&Root::playersSeasonRanking) != nullptr; });
    ASSERT_EQ(GameServices::Data(&Root::playersSeasonRanking)->Value().size(), 300u);
    main->Owner().SetActive(false);
    screen.SetActive(true);
    Settle();
    Report("PlayersRanking/List");
}

TEST_F(SeasonFrames, MeasuresAPassWithAHundredTiers) {
    std::string tiers;
    for (int no = 1; no <= 100; ++no) {
        const char* const premium = no % 10 == 0  ? R"({"skins": [509, 209], "is_special": 1})"
                                    : no % 2 == 0 ? R"({"skin": 506})"
                                                  : R"({"gems": 30})";
        tiers += (no > 1 ? ", " : "") +
                 framework::SafeFormat(
                     R"({{"season_no": 7, "no": {0}, "pts": {1}, "normal": {{"en": 10}}, "premium": {2}}})",
                     no, no * 50, premium);
    }
    Start();
    EnterHome();
    SimulateUpdate(R"({"static_seasonpasses": [)" + tiers + R"(], "player": {"spass": {"pts": 900}}})");
    driver->Step(5);
    PanelsManager::Show(PanelType::SeasonPassPanel);
    Settle();
    Report("Tiers/List");
}

}  // namespace
}  // namespace client
