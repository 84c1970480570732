/*
 * Checks that a player who comes back at step 137 still ends up in a guild when the server never
 * answers the name change or the join, and that neither request is sent twice.
 */
#include "client/core/PeopleLookup.h"
#include "tests/client/SentRequests.h"
#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

using LostAnswersTest = Newcomer;

TEST_F(LostAnswersTest, TheTutorialEndsInTheGuildThoughNameAndJoinAreNeverAnswered) {
    ComeBack(137);
    for (const char* const task : {"logged/player/changename", "logged/guild/join"})
        server.React(task, {.isSilent = true, .isHangingUp = true});
    PlayUntil(-1);
    // PlayUntil(-1) returns as soon as no tutorial is active, which may be before the main panel
    // is open.
    Until([] { return Step() < 0 && PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
    EXPECT_GT(MyGuildId(), 0);
    EXPECT_EQ(SentRequests(server, "logged/player/changename").size(), 1u);
    EXPECT_EQ(SentRequests(server, "logged/guild/join").size(), 1u);
}

}  // namespace
}  // namespace client
