/*
 * Runs the real game against a test server and checks which message the home screen shows, in what
 * order, and how it looks and sounds. Messages arrive in two ways: a test changes the server's
 * world and waits for the update, or it posts to the HomeMessages service under a key. Enter()
 * comes first, because it starts the game and waits for the energy message, behind which the guild
 * master's pinned message is queued. What depends on the server or an animation is polled with
 * Until or given a fixed wait.
 */
#include "client/home/HomeMessages.h"

#include "client/core/GuildBattle.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/core/PopupOpenerManager.h"
#include "client/heroes/HeroRenderer.h"
#include "client/tutorial/TutorialGuildMasterMessage.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

using server::Json;

/// A battle is running, and the guild master has pinned a message for the next hour.
class HomeMessagesTest : public GameOnDevice {
protected:
    // Leaves skirmish_energy as the current message. The last half second lets its bubble open, so
    // that a test can tap Claim/Take at once.
    void Enter() {
        Start();
        EnterHome();
        WaitForKey("skirmish_energy");
        driver->Wait(0.5f);
    }

    static HomeMessages& Messages() { return *GameServices::GetService<HomeMessages>(); }
    // The service is tested before its key, because Messages() dereferences the pointer and the
    // condition may run before the service exists.
    void WaitForKey(const std::string& key, Where where = Where::current()) {
        Until([&key] { return GameServices::GetService<HomeMessages>() && Messages().CurrentKey() == key; },
              where, key);
    }
    std::string MessageText() { return driver->Text("Bubble/Text"); }
    void Pin(std::string_view message) {
        server.With([&](server::World& world) {
            world.Change(
                Json::Object({{"guilds", Json::Object({{"11", Json::Object({{"pin_msg", message}})}})}}),
                server::World::GuildMates(11));
        });
    }
    /// Advances the server's time. Then sends a request, because the client learns the time from the
    /// response.
    void Advance(std::int64_t seconds) {
        server.With([seconds](server::World& world) { world.Advance(seconds); });
        GameServices::Gameplay()->playerActions.GetPlayerProfile(1003, {});
    }
    // The key doubles as the text, so after posting "again" both CurrentKey() and MessageText()
    // can be compared with "again". Posting a known key updates that message instead of adding a
    // second one.
    void Post(const std::string& key, int priority, bool isDropped = false) {
        HomeMessageConfig config;
        config.msg = key;
        config.priority = priority;
        config.showGuildMaster = true;
        config.disableOnPanelClose = isDropped;
        Messages().AddOrUpdate(key, std::make_shared<HomeMessageConfig>(std::move(config)));
    }
    static bool IsHome() { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); }
    // Waits until the home panel is gone before showing it again. Without the first wait, the
    // second could succeed on the panel that was there from the start.
    void LeaveAndReturn() {
        PanelsManager::Show(PanelType::HeroEdit);
        Until([] { return !IsHome(); });
        PanelsManager::Show(PanelType::Main);
        Until(IsHome);
    }
    // A flaw fails the test without stopping it. The screen's width is part of the file name, so
    // checks on two sizes leave two pictures, such as message-energy-de-720.png and
    // message-energy-de-1080.png.
    void Check(const std::string& name) {
        driver->SavePicture(testing::TempDir() + "message-" + name + "-" + std::to_string(screen.x) + ".png");
        EXPECT_EQ(engine::FindFlaws(driver->Find("Panels/Main")), std::vector<std::string>()) << name;
    }
};

TEST_F(HomeMessagesTest, MessagesAppearByPriorityAndExpire) {
    Enter();
    Check("energy");
    const auto guildMaster = [this] { return driver->Find("View/Master").WorldPosition().x; };
    const float place = guildMaster();
    driver->Tap("Claim/Take");
    WaitForKey("guild_master_message");
    driver->Step(3);
    EXPECT_EQ(guildMaster(), place) << "she stays between two messages";
    Until([] {
        return GameServices::Data(&game::model::Root::player,
                                  &game::model::Player::energySkirmishCanBeClaimed) == 0;
    });
    driver->Wait(0.6f);
    EXPECT_EQ(MessageText(), "Third line tonight, everyone! Save your energy for the last hour.");
    Check("pinned");

    // Mixes tags, a lone <, names and a link. The bubble must return exactly the pinned
    // characters, so none may be lost as markup.
    Pin("<b>@Mara</b> @Nobody <3 see https://example.org/a?b=1. @Wren!");
    Until([this] { return MessageText().starts_with("<b>@Mara"); });
    EXPECT_EQ(MessageText(), "<b>@Mara</b> @Nobody <3 see https://example.org/a?b=1. @Wren!");
    driver->Wait(0.3f);
    Check("names");

    Pin("https://a.example");
    Until([this] { return MessageText() == "https://a.example"; });
    driver->Tap("Bubble/Text");
    EXPECT_EQ(system->opened, std::vector<std::string>{"https://a.example"});

    Happen("promote", 2);
    Until([this] { return driver->Sees("Bubble/Tail/Own"); });
    EXPECT_FALSE(driver->Sees("View/Master/Hero")) << "the player is the guild master now";

    // This is 18005 seconds, well past the hour for which the message is pinned. Nothing removes
    // it explicitly, so it has to expire.
    Advance(5 * 3600 + 5);
    Until([] { return Messages().CurrentKey() != "guild_master_message"; });
}

TEST_F(HomeMessagesTest, EnergyIsOfferedForABattleRightAfterAnother) {
    Enter();
    server.With([](server::World& world) {
        server::Player& wren = *world.FindPlayer(WREN);
        world.Happen("battleend", wren);
        world.Happen("battlestart", wren);
    });
    // Must be read before the game runs on, while the client still has the old battle. Later it
    // would be the new id, and the wait below would never see a different one.
    const std::int64_t former = GuildBattle::Find().battle->id;
    Until([former] { return GuildBattle::Find().IsOn() && GuildBattle::Find().battle->id != former; });
    driver->Wait(3);
    EXPECT_EQ(Messages().CurrentKey(), "skirmish_energy");
}

TEST_F(HomeMessagesTest, HigherPriorityInterruptsAndOthersKeepTheirOrder) {
    Enter();
    // This priority beats the energy message, so it's shown at once. The next three posts have 60
    // as well, which isn't higher, so they wait.
    Post("first", 60);
    EXPECT_EQ(Messages().CurrentKey(), "first");
    Post("second", 60);
    Post("third", 60);
    Post("withdrawn", 60);
    Post("second", 55);
    Messages().RemoveKey("withdrawn");
    // This message is waiting. The new priority shows it immediately, and removes it from the queue.
    Post("third", 70);
    std::string order;
    // Removes the current message until none is left. Apart from the interruptions, arrival
    // decides: "first" sent the energy message behind guild_master_message, "second" and "third"
    // joined after it, and "third", raised to 70, sent "first" to the end. So "first" comes last
    // with 60, even after "second" with 55.
    for (std::string key; !(key = Messages().CurrentKey()).empty(); Messages().RemoveKey(key))
        order += key + " ";
    EXPECT_EQ(order, "third guild_master_message skirmish_energy second first ");
}

TEST_F(HomeMessagesTest, DismissedMessageReturnsOnlyIfPostedAgain) {
    Enter();
    // A message that the player has dismissed doesn't return after a more important one.
    driver->Tap("Claim/Take");
    // Interrupts the energy message just after its button was tapped. A message that was merely
    // interrupted would go back to the queue, but this one must not.
    Post("tutorial", 80);
    EXPECT_EQ(Messages().CurrentKey(), "tutorial");
    Messages().RemoveKey("tutorial");
    EXPECT_EQ(Messages().CurrentKey(), "guild_master_message");

    // A message that is posted again while it's closing is shown again.
    Post("again", 80);
    // Lets the message open before it is closed. The second post follows the start of the closing
    // directly, and the end of that animation must not take the renewed message away.
    driver->Wait(0.5f);
    driver->Find<HomeMessage>("Panels/Main").DisableWithAnimation();
    Post("again", 80);
    driver->Wait(1);
    EXPECT_EQ(Messages().CurrentKey(), "again");
    EXPECT_EQ(MessageText(), "again");
    EXPECT_TRUE(driver->Sees("Bubble/Text"));
}

TEST_F(HomeMessagesTest, TapOnTheTextOfADialogueContinues) {
    Enter();
    auto config = std::make_shared<HomeMessageConfig>();
    config->msg = "Tap me!";
    config->priority = 99;
    config->showDialogueButton = config->disableOnButton = true;
    Messages().AddOrUpdate("dialogue", config);
    driver->Wait(1);
    // Taps a point on the screen instead of a named node, so whatever lies over the middle of the
    // text has to accept the tap.
    driver->TapAt(engine::MiddleOnScreen(driver->Find("Bubble/Text")));
    Until([] { return Messages().CurrentKey() != "dialogue"; });
}

TEST_F(HomeMessagesTest, NewGuildMemberIsWelcomedOnceWithoutInterruptions) {
    Enter();
    GameServices::LocalData()->showWelcomeInGuildAnimation = true;
    LeaveAndReturn();
    WaitForKey("welcome_in_guild");
    // This reference is read again after the player has left and returned, so it relies on the
    // same manager staying alive.
    const auto& popups = driver->Find<PopupOpenerManager>("Panels/Main");
    EXPECT_FALSE(popups.IsEnabled());
    EXPECT_FALSE(driver->Sees("Content/Notes"));
    EXPECT_EQ(driver->FindAll("Backpack/Bag").size(), 1u);
    // Twelve pictures at intervals of 0.3 seconds cover 3.6 seconds. Numbers from 10 to 21 keep
    // the files in order when sorted by name.
    for (int i = 0; i < 12; ++i) {
        driver->SavePicture(testing::TempDir() + "welcome-" + std::to_string(10 + i) + ".png");
        driver->Wait(0.3f);
    }
    EXPECT_TRUE(driver->Sees("Bubble/Text"));
    LeaveAndReturn();
    EXPECT_NE(Messages().CurrentKey(), "welcome_in_guild");
    EXPECT_TRUE(popups.IsEnabled());
    EXPECT_TRUE(driver->FindAll("Backpack/Bag").empty());
}

TEST_F(HomeMessagesTest, MessageReturnsWithThePlayerUnlessItWasClosing) {
    Enter();
    LeaveAndReturn();
    EXPECT_EQ(Messages().CurrentKey(), "skirmish_energy");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Claim/Take"));

    // A message whose bubble is closing when the player leaves doesn't return.
    driver->Tap("Claim/Take");
    driver->Step();
    LeaveAndReturn();
    EXPECT_EQ(Messages().CurrentKey(), "guild_master_message");
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Bubble/Text"));
}

TEST_F(HomeMessagesTest, AnotherMemberSpeaksIfThePlayerIsTheGuildMaster) {
    constexpr std::int64_t MIRA = 1002;
    Enter();
    server.With([](server::World& world) { LogIn(world, world.Enter(MIRA)); });
    GameServices::Gameplay()->gameActions.Restart();
    Until([] { return MyId() == MIRA; });
    EnterHome();
    EXPECT_EQ(Messages().CurrentKey(), "skirmish_energy");
    // Mira is the guild master. The best of the other members is a man.
    Until([this] {
        return driver->Find<HeroRenderer>("View/Master/Hero").Instance().Owner().Name() == "Male";
    });
}

TEST_F(HomeMessagesTest, OnlyNewTextPlaysASound) {
    Enter();
    // Samples the sound after 0.4 seconds, then waits two more so that it has ended before the
    // next call. Otherwise the sound of one bubble could be counted for the next.
    const auto playsSound = [this](const char* bubble) {
        driver->Wait(0.4f);
        const bool isPlaying = driver->Find<engine::AudioEmitter>(bubble).IsPlaying();
        driver->Wait(2);
        return isPlaying;
    };
    LeaveAndReturn();
    EXPECT_FALSE(playsSound("Says/Bubble")) << "the same message opens again";
    Happen("promote", 2);
    Until(AmIGuildMaster);
    LeaveAndReturn();
    EXPECT_TRUE(playsSound("Says/Bubble")) << "somebody else says it";
    for (const char* const sentence : {"Hello!", "How are you?", "..."}) {
        HomeMessageConfig config;
        config.msg = sentence;
        config.priority = 60;
        Messages().AddOrUpdate("talk", std::make_shared<HomeMessageConfig>(std::move(config)));
        // The std::string makes this a comparison of characters, not of pointers. Two sentences
        // must be heard, and the dots must stay silent.
        EXPECT_EQ(playsSound("Says/Bubble"), sentence != std::string("...")) << sentence;
    }
    for (const char* const sentence : {"Look!", "And this!"}) {
        GameServices::GetService<TutorialGuildMasterMessage>()->Show({.msg = sentence});
        EXPECT_TRUE(playsSound("GuildMasterMessage/View")) << sentence;
    }
}

TEST_F(HomeMessagesTest, LongGermanTextsFitTheBubble) {
    for (const Screen size : {Screen{720, 1280}, Screen{1080, 2340}}) {
        screen = size;
        Start();
        GameServices::LocalData()->preferredLanguage.Set("de");
        EnterHome();
        WaitForKey("skirmish_energy");
        driver->Wait(0.6f);
        Check("energy-de");
        Messages().RemoveKey("skirmish_energy");
        Pin("Heute Abend greifen wir gemeinsam den dritten Außenposten an! Spart eure Energie für die letzte "
            "Stunde, "
            "setzt die Schilde nicht zu früh ein und sagt im Chat Bescheid, wenn jemand Hilfe auf der "
            "Verteidigungslinie braucht. Wir schaffen das!");
        driver->Wait(0.6f);
        Until([this] { return MessageText().starts_with("Heute"); });
        Check("long-de");
    }
}

TEST_F(HomeMessagesTest, UnknownGuildMasterIsNotReplacedByAnotherMember) {
    Enter();
    const auto tell = [](const std::string& members) {
        SimulateUpdate(R"({"guilds": {"11": {"members": {)" + members + "}}}}");
    };
    const auto seesLeader = [this] { return driver->Find("Message/View").Find("Master/Hero")->IsActive(); };
    EXPECT_TRUE(seesLeader());
    // Takes the mark from the guild master and gives it to nobody. The next message must then show
    // no hero instead of choosing another member.
    tell(R"("1002": {"gm": false})");
    driver->Step(3);
    Post("without", 60);
    driver->Wait(0.5f);
    EXPECT_FALSE(seesLeader());
    tell(R"("1003": {"gm": true})");
    Until(seesLeader);

    std::string others;
    // Each entry begins with a comma because it follows the one for 1001, as in , "1002": {"del":
    // 1}. The player is skipped and so remains in the guild alone.
    for (const auto& [id, member] : FindGuild(11)->members->Value())
        if (id != WREN) others += R"(, ")" + std::to_string(id) + R"(": {"del": 1})";
    tell(R"("1001": {"gm": true})" + others);
    driver->Step(3);
    Post("founder", 70);
    driver->Wait(0.5f);
    EXPECT_FALSE(seesLeader());
    EXPECT_TRUE(driver->Sees("Bubble/Tail/Own"));
    Check("founder");
}

}  // namespace
}  // namespace client
