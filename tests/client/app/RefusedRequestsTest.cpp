/*
 * Opens panels for things that the server refuses to deliver, and checks that each panel shows the
 * server's error, closes by itself and leaves the home screen visible. A table names the panel,
 * the request to refuse and a function that opens the panel. One loop takes all the cases through
 * the same steps after a single login.
 */
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

// The panels ask for this id, but the refusal itself comes from the overridden response.
constexpr std::int64_t GONE = 987654;

class RefusedRequestsTest : public GameOnDevice {
protected:
    RefusedRequestsTest() {
        Start();
        EnterHome();
    }
};

TEST_F(RefusedRequestsTest, PanelsForMissingDataShowTheErrorAndClose) {
    const struct {
        PanelType panel;
        const char* task;
        // A plain function pointer is enough, since the lambdas capture nothing: GONE is a
        // constant outside the test.
        void (*open)();
    } cases[] = {
        {PanelType::BattlePreview, "logged/battle/getbattle",
         [] { PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = GONE}); }},
        {PanelType::BossEvent, "logged/battle/getbattle",
         [] { PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = GONE}); }},
        {PanelType::BossEventRanking, "logged/battle/getbattle",
         [] {
             PanelsManager::Show(PanelType::BossEventRanking,
                                 BossEventRankingPanelConfig{.bossEventId = GONE});
         }},
        {PanelType::GuildPreview, "logged/guild/getotherguild",
         [] { PanelsManager::Show(PanelType::GuildPreview, GuildPreviewPanelConfig{.guildId = GONE}); }},
        {PanelType::HeroPreview, "logged/player/getprofile",
         [] { PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = GONE}); }},
    };
    for (const auto& refused : cases) {
        const std::string panel(engine::EnumName(refused.panel));
        SCOPED_TRACE(panel);
        // The message contains the panel's name, so an error left over from the previous case
        // can't end the wait for this one.
        const std::string message = panel + " is gone.";
        // Must be in place before the panel opens and sends its request. It lasts until
        // RespondNormally, so a repeated request is refused as well.
        server.OverrideResponse(refused.task, {.error = message, .times = server::GameServer::ALWAYS});
        refused.open();
        Until([&] { return driver->Sees(message); });
        // Comes after the wait for the message, because a panel that hasn't opened yet would also
        // count as closed.
        Until([&] { return !PanelsManager::GetShowedPanel<GamePanel>(refused.panel); });
        driver->Wait(0.6f);
        EXPECT_TRUE(driver->Sees("Main/Content"));
        server.RespondNormally();
    }
}

}  // namespace
}  // namespace client
