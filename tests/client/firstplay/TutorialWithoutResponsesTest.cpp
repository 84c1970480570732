/*
 * Plays the end of the tutorial while the server leaves requests unanswered. One test expects a
 * guild after a single request of each kind, the other a usable name after a restart during the
 * name check.
 */
#include "client/core/PeopleLookup.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

using TutorialWithoutResponsesTest = Newcomer;

TEST_F(TutorialWithoutResponsesTest, EndsInAGuild) {
    ComeBack(137);
    for (const char* const task : {"logged/player/changename", "logged/guild/join"})
        server.OverrideResponse(task, {.isSilent = true, .isHangingUp = true});
    PlayUntil(-1);
    Until([] { return Step() < 0 && PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
    EXPECT_GT(MyGuildId(), 0);
    EXPECT_EQ(Sent("logged/player/changename"), 1u);
    EXPECT_EQ(Sent("logged/guild/join"), 1u);
}

TEST_F(TutorialWithoutResponsesTest, NameEnteredBeforeARestartCanStillBeUsed) {
    ComeBack(143);
    Until([this] { return driver->Sees("ChangePlayerName/Window/Content/Name"); });
    server.OverrideResponse("unlogged/checkname", {.isSilent = true});
    // The field doesn't contain the name yet, so this call types it and returns before it tries
    // any button.
    ActAlone(143);
    Until([this] { return Sent("unlogged/checkname") > 0; });
    GameServices::Gameplay()->gameActions.Restart();
    // Wait for the old tutorial to end first, or the next line could be satisfied before the
    // restart.
    Until([] { return !GameServices::IsAnyTutorialActive(); });
    Until([] { return GameServices::IsAnyTutorialActive(); });
    PlayUntil(144);
}

}  // namespace
}  // namespace client
