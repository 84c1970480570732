/*
 * Checks that guild and player names of extreme length or content don't break the layout of three
 * panels. The fixture renames everybody on the server before the client starts, so the names
 * arrive through the normal data path. Each panel is then opened, photographed, searched for flaws
 * and closed before the next one.
 */
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

std::string Repeat(std::string_view part, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += part;
    return text;
}

struct Naming {
    const char* kind;
    std::string name;
};

/// Gives guilds and players a name that could break the lists.
class ExtremeNamesTest : public GameOnDevice, public testing::WithParamInterface<Naming> {
protected:
    // Covers the names of guilds, of their members and of the known players, because each is
    // stored separately.
    ExtremeNamesTest() {
        server.With([](server::World& world) {
            const server::Json name = server::Json(GetParam().name);
            const server::Json guilds = server::At(world.Common(), {"guilds"});
            const server::Json others = server::At(world.Common(), {"pinfo"});
            for (const auto& [id, guild] : guilds.Members()) {
                world.Change(server::Nested({"guilds", id, "n"}, name), server::World::Everybody);
                for (const auto& [member, person] : server::At(guild, {"members"}).Members())
                    world.Change(server::Nested({"guilds", id, "members", member, "name"}, name),
                                 server::World::Everybody);
            }
            for (const auto& [id, person] : others.Members())
                world.Change(server::Nested({"pinfo", id, "name"}, name), server::World::Everybody);
        });
        Start();
        EnterHome();
    }

    void CheckPanel(PanelType type, const std::string& row) {
        // Waits for a filled row, since an empty list would pass without testing a name.
        Until([&] { return driver->Sees(row); });
        driver->Wait(1);
        driver->SavePicture(testing::TempDir() + "names_" + GetParam().kind + "_" +
                            std::string(engine::EnumName(type)) + ".png");
        auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(type);
        // A flaw's description can contain the name itself, which may have 10,000 letters, so it
        // is cut.
        for (const std::string& flaw : engine::FindFlaws(panel.Owner())) ADD_FAILURE() << flaw.substr(0, 200);
        panel.ForceClose();
        driver->Wait(0.5f);
    }
};

TEST_P(ExtremeNamesTest, StayWithinTheirRows) {
    PanelsManager::Show(PanelType::GuildSearch, GuildSearchPanelConfig{.tapToClose = true});
    CheckPanel(PanelType::GuildSearch, "Guilds/Guild/Title/Name");
    PanelsManager::Show(PanelType::GuildApplications);
    CheckPanel(PanelType::GuildApplications, "Application/Accept");
    SimulateUpdate(
        R"({"player": {"platform": 4}, "player2facebook": {"1005": "a", "1016": "b", "1002": "c"}})");
    PanelsManager::Show(PanelType::FriendsPanel);
    CheckPanel(PanelType::FriendsPanel, "Friend/Banner");
}

// Each emoji part is a family of three people held together by two joiners, so 2,000 of them make
// 10,000 code points but far fewer visible characters. `RightToLeft` starts with an override
// character and mixes Hebrew with Latin letters. `Controls` combines control characters, a line
// separator, a size tag and 50 line breaks. The kind becomes part of the test's name and of the
// picture's file name, so it consists of letters only.
INSTANTIATE_TEST_SUITE_P(
    All, ExtremeNamesTest,
    testing::Values(Naming{"Long", Repeat("W", 10'000)},
                    Naming{"Emoji", Repeat("\U0001F468\u200D\U0001F469\u200D\U0001F467", 2'000)},
                    Naming{"RightToLeft", "\u202E" + Repeat("\u05E9\u05DC\u05D5\u05DD abc ", 1'000)},
                    Naming{"Controls", "A\x01\n\n\tB\r\u2028C\x7F<size=300%>" + Repeat("\n", 50)}),
    [](const auto& test) { return test.param.kind; });

}  // namespace
}  // namespace client
