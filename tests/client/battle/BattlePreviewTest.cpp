#include "client/battle/preview/BattlePreviewConfigs.h"
#include "client/core/PanelsManager.h"
#include "game/model/BattleLog.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

using game::model::Root;
using server::Json;

constexpr std::int64_t BATTLE = 9001;
constexpr int LINES = 12;

/// A battle as a whole: its overview, its end and its report.
class BattlePreviewTest : public GameOnDevice {
protected:
    BattlePreviewTest() {
        AddLines();
        Start();
        EnterHome();
    }

    /// The battle gets more lines than a screen can show. Wren owns the third.
    void AddLines() {
        server.With([](server::World& world) {
            const Json known = server::At(world.Common(), {"battle_log", "9001", "fighters"});
            Json lines = Json::Object();
            Json points = Json::List();
            for (int i = 0; i < LINES; ++i) {
                if (i > 4) lines.Set(std::to_string(i), server::At(known, {std::to_string(3 + i % 2)}));
                points.Add(1 + i / 4);
            }
            Json battle = Json::Object({{"linescnt", LINES}, {"fighters", lines}});
            world.Change(Json::Object({{"battle_log", Json::Object({{"9001", battle}})},
                                       {"setup", Json::Object({{"linepoints", points}})}}),
                         server::World::Everybody);
        });
    }
    void Happen(std::string_view what, std::int64_t number = 0) {
        server.With([&](server::World& world) { world.Happen(what, *world.FindPlayer(WREN), number); });
    }
    void WaitFor(const std::string& target) {
        Until([&] { return driver->Sees(target); }, 0.02f);
    }
    void Open() {
        PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = BATTLE});
        WaitFor("Lines1/Slots");
        driver->Wait(0.5f);
    }
    void Leave() {
        driver->Tap("BattlePreview/Back");
        driver->Wait(0.6f);
    }
};

TEST_F(BattlePreviewTest, ShowsAllLinesAndOnceTheWayToTheOwnOne) {
    Open();
    driver->Wait(2);
    driver->SavePicture("/tmp/preview_lines.png");
}

}  // namespace
}  // namespace client
