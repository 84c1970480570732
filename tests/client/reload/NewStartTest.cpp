#include "game/model/GameSettings.h"
#include "tests/client/ScreenReader.h"

namespace client {
namespace {

struct Pause {
    /// Chooses how the server replies; see `tests::ChooseResponseStyle`.
    std::uint32_t seed;
    std::int64_t seconds;
};

/// Compares what the screens show after a pause and after a restart. A restart requests everything again, so
/// its screens are right.
class NewStartTest : public ScreenReader, public testing::WithParamInterface<Pause> {
protected:
    // Uses a server on which nothing happens by itself.
    NewStartTest()
        : ScreenReader({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN},
                       GetParam().seed) {}

    void StartAtHome() {
        // Hold this request. The game sends one request at a time, and requests the lists that a brief login
        // leaves out after this one. So the updates below, which contain only parts of those lists, arrive
        // first.
        const char* const NEXT = "logged/battle/getbattlesinfo";
        const std::size_t sent = Sent(NEXT);
        server.OverrideResponse(NEXT, {.isHeld = true});
        Start();
        Until([&] { return Sent(NEXT) > sent; });
        server.With([](server::World& world) {
            world.ChangeMember(OWN_GUILD, MATE, server::Json::Object({{"lts", world.Now()}}));
            const std::string message(server::At(world.Common(), {"chat"}).Members().back().name);
            world.Change(server::Nested({"chat", message, "pin"}, 0), server::World::GuildMates(OWN_GUILD));
        });
        server.RespondNormally();
        // The server's clock stands still, but the game's doesn't. Make sure that nobody seems to go offline
        // while the screens are read.
        GameServices::GetService<game::model::GameSettings>()->onlineLastTimestampDelaySec = 300;
        EnterHome();
        AnswerAll();
    }
    /// Pauses the game for `seconds`. Meanwhile others play, and the guild's chat gets more messages than a
    /// login sends.
    void Sleep(std::int64_t seconds) {
        const std::size_t logins = Sent("logged/player/init");
        driver->GetEngine().NotifyPause(true);
        driver->Step();
        LetOthersPlay();
        server.With([=](server::World& world) {
            for (std::size_t i = 0; i < 120; ++i)
                world.AddChat(MATE, "Line " + std::to_string(1000 * logins + i), 0, 0, 0);
            world.Advance(seconds);
        });
        driver->GetEngine().NotifyPause(false);
        driver->Step(1, static_cast<float>(seconds));
        Until([&] { return Sent("logged/player/init") > logins; });
    }
    void LetOthersPlay() {
        server.With([](server::World& world) {
            for (const char* const what : {"roll", "hunt", "gift", "join", "leave", "levelup", "apply"})
                world.Happen(what, *world.FindPlayer(WREN), 1);
        });
    }
};

TEST_P(NewStartTest, ScreensAfterAPauseMatchThoseAfterARestart) {
    StartAtHome();
    // Open all screens once, because things that have been seen aren't marked as new again.
    ReadScreens();

    PanelsManager::Show(PanelType::Hero);
    UntilReadable();
    // Pause twice, the second time while the game's request for the chat is still pending.
    const std::size_t sent = Sent("logged/guild/getchat");
    server.OverrideResponse("logged/guild/getchat", {.isHeld = true});
    Sleep(0);
    Until([&] { return Sent("logged/guild/getchat") > sent; });
    Sleep(GetParam().seconds);
    server.RespondNormally();
    UntilReadable();
    PanelsManager::Show(PanelType::Main);
    AnswerAll();
    // Look at the messages and gifts. Otherwise they would count as new before the restart, but not after it.
    for (const PanelType panel : {PanelType::GuildChat, PanelType::Gifts}) {
        PanelsManager::Show(panel);
        UntilReadable();
    }
    LetOthersPlay();
    // The response to this request arrives after the updates, so `ReadScreens` waits for them, too.
    GameServices::Gameplay()->serverActions.CheckLatestVersion({});

    const Texts shown = ReadScreens();
    StartAtHome();
    ExpectSame(shown, ReadScreens());
}

INSTANTIATE_TEST_SUITE_P(Pause, NewStartTest,
                         testing::Values(Pause{2, 0}, Pause{3, 30 * 3600}, Pause{4, 14 * 24 * 3600}),
                         [](const auto& pause) {
                             return std::to_string(pause.param.seconds / 3600) + "Hours";
                         });

}  // namespace
}  // namespace client
