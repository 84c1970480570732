/*
 * Plays one chat conversation between two game processes in the same guild. The parent process
 * runs the second test, puts settings and a login token on a shared board folder, and only then
 * launches the disabled test as the other player. From there each side waits for the other's chat
 * text before its next step, so the two scripts must stay in matching order. Near the end the
 * board's "fights" and "end" marks take over from chat as the signals.
 */
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "game/actions/Gameplay.h"
#include "tests/client/OtherPlayersGame.h"
#include "tests/client/chat/ChatOnDevice.h"

namespace client {
namespace {

class TwoInOneGuild : public ChatOnDevice {};

/// Plays the guild master. The other test runs this one in a second process.
TEST_F(TwoInOneGuild, DISABLED_GuildMasterInSecondProcess) {
    const Board board = Board::OfParentProcess();
    engine::log::SetEcho(false);
    // Settings go to disk before Start, and the token written by the parent is set before Open, so
    // this process enters the game as Mira.
    Write("settings/game.json", *engine::ReadFile(board.Folder() / "settings"));
    Start();
    GameServices::LocalData()->token.Set(*engine::ReadFile(board.Folder() / "token"));
    Open();
    Say("Is anybody here?");
    UntilSeen("Always!");
    driver->Tap("Say/Text");
    driver->Type("Well done @");
    Until([this] { return driver->Sees("Window/Content/Search"); });
    driver->Wait(0.5f);
    driver->Tap("Search");
    driver->Type("m");
    driver->Wait(0.1f);
    EXPECT_EQ(driver->Text("Member/Name"), "Marguerite") << "Mira can't mention herself";
    // Backspace empties the one-letter search, so the next letter starts a new query rather than
    // extending the old one. The last query, "wre " with its trailing space, still finds Wren.
    driver->PressKey(engine::Key::Backspace);
    driver->Type("s");
    driver->Wait(0.1f);
    EXPECT_EQ(driver->Text("Member/Name"), "Saoirse") << "the straw men are bots";
    driver->PressKey(engine::Key::Backspace);
    driver->Type("wre ");
    driver->Wait(0.1f);
    driver->Tap("Member/Name");
    driver->Wait(0.5f);
    driver->Tap("Say/Send");
    UntilSeen("Well done @Wren ");

    driver->Tap("Say/Text");
    driver->Type("All to the harbour");
    driver->Tap("ToAll/Button");
    UntilSeen("Yes");
    driver->Wait(0.5f);
    driver->Tap("Yes");
    UntilSeen("All to the harbour");
    driver->Wait(0.5f);
    driver->Tap("Pin/Pin");
    Until([this] { return driver->Sees("Pin/Unpin"); });
    driver->Tap("Say/Text");
    driver->Type("Once more");
    driver->Tap("ToAll/Button");
    driver->Wait(0.3f);
    EXPECT_TRUE(driver->Sees("Say/Wait")) << "only one message per hour can go to all members";

    UntilSeen("Line II needs you!");
    driver->Wait(0.5f);
    driver->Tap("Line II needs you!");
    Until([this] { return driver->Sees("Battle/Content/Score"); });
    // Tells the parent that the shared line led into the battle. This process then stays alive
    // until the parent posts "end".
    board.Post("fights");
    Until([&] { return board.Has("end"); });
}

TEST_F(TwoInOneGuild, MessagesPinsAndSharedLinesReachTheOtherPlayer) {
    const Board board(folder.path / "board");
    std::filesystem::copy_file(folder.path / "settings/game.json", board.Folder() / "settings");
    Start();
    // The temporary stream closes at the end of this statement, so the token file is complete
    // before the other process starts and reads it.
    server.With(
        [&](server::World& world) { std::ofstream(board.Folder() / "token") << world.Enter(MIRA).token; });
    Open();
    Say("Good evening");
    OtherPlayersGame other(board, "TwoInOneGuild.DISABLED_GuildMasterInSecondProcess");
    UntilSeen("Is anybody here?");
    Say("Always!");
    UntilSeen("Well done @Wren ");
    UntilSeen("All to the harbour");
    GameServices::Gameplay()->guildActions.ShareBattleLine(9001, 12, 1);
    UntilSeen("Line II needs you!");
    Until([&] { return board.Has("fights"); });
    board.Post("end");
    EXPECT_TRUE(other.WaitForSuccess());

    // The pinned message stays in sight when others follow it.
    for (int i = 0; i < 12; ++i)
        server.With([&](server::World& world) { world.AddChat(1007, "Tick " + std::to_string(i), 0, 0, 0); });
    // Tick 11 is the last of the twelve messages, so seeing it means the pinned one has had all of
    // them added after it.
    UntilSeen("Tick 11");
    Until([this] { return driver->Sees("Pinned/Copy"); });
    EXPECT_EQ(driver->Text("Pinned/Copy/Text"), "All to the harbour");
}

}  // namespace
}  // namespace client
