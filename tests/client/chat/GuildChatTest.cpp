/*
 * Drives the game's chat screen against a simulated server, and checks what the player sees, what
 * the server receives and what data the client holds. The basic fixture starts the game in its
 * constructor; the others derived from it change the player or the way the login delivers the
 * chat. Tests change the server's world through `server.With`, act through `driver` and then wait,
 * because messages arrive with a delay. Failures are set up by overriding a response before the
 * action that causes the request. `ReceiveAll` joins both sides: when its message has become the
 * guild's last one, the earlier ones have arrived too.
 */
#include "client/chat/ChatChannel.h"
#include "client/core/MessageFormatter.h"
#include "client/core/PanelPicture.h"
#include "client/core/PeopleLookup.h"
#include "engine/canvas/HostKeyboard.h"
#include "engine/canvas/InputField.h"
#include "engine/render/text/RichText.h"
#include "game/model/Chat.h"
#include "game/model/Root.h"
#include "tests/client/SentRequests.h"
#include "tests/client/chat/ChatOnDevice.h"

namespace client {
namespace {

constexpr std::int64_t TOM = 1007;
constexpr std::int64_t CHLOE = 1005;
// Belongs to guild 12. Messages from here to guild 11 land in the conversation between these two
// guilds.
constexpr std::int64_t FOE = 1102;
// As the last argument of `AddChat`, this puts a message into the hunt's conversation instead of
// the guild's own.
constexpr std::int64_t BOSS = 9100;

// Counts parts, not bytes: 400 times "港" are 400 characters, but 1200 bytes in UTF-8.
std::string Repeat(std::string_view part, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += part;
    return text;
}

/// Returns the horizontal position of a word's first letter in a label. The letters before it must have no
/// combining marks.
float PositionOf(engine::Label& label, std::u16string_view word) {
    // The text of a rich label contains tags that aren't shown. The search needs the parsed text,
    // because the layout counts just the letters that it shows.
    const auto shown =
        label.IsRich() ? engine::ParseRichText(label.Text(), {}) : engine::PlainText(label.Text());
    // The word must occur in the text: otherwise `find` returns npos, which the cast turns into
    // -1. If it occurs more than once, the first place counts.
    const int first = static_cast<int>(shown.text.find(word));
    return label.GetLayout().RangeRects(first, first + 1).at(0).Center().x;
}

// Helpers that only change the server's world, such as `ReceiveMessage`, return before the client
// knows of the change. Those that end with a wait, such as `ReceiveAll`, return when the client
// has caught up.
class GuildChat : public ChatOnDevice {
protected:
    explicit GuildChat(std::int64_t player = WREN, ResponseStyle style = ResponseStyle::AllInReply)
        : ChatOnDevice(player, style) {
        // The game has been started before a test's body begins. A test that overrides the
        // response to the login therefore has to call `Start` again.
        Start();
    }

    // The zeros stand for an ordinary message to the sender's own guild. Tests that need another
    // conversation or another kind of message call `AddChat` themselves.
    void ReceiveMessage(std::int64_t who, const std::string& text) {
        server.With([&](server::World& world) { world.AddChat(who, text, 0, 0, 0); });
    }
    // Every third message is Chloe's: of four messages, 1, 2 and 4 come from Tom and 3 from Chloe.
    // The list thus has neighbours with the same sender and with different ones.
    void ReceiveMessages(int count) {
        for (int i = 1; i <= count; ++i) ReceiveMessage(i % 3 ? TOM : CHLOE, "Word " + std::to_string(i));
    }
    float HeightOf(const std::string& text) { return engine::MiddleOnScreen(driver->Find(text)).y; }
    // Counts the requests that have reached the server, not the messages that were typed. While
    // the response to one is held, the next ones wait in the client and aren't counted.
    std::size_t SentMessages() { return Sent("logged/guild/addchat"); }
    /// Waits until everything that the server has sent has arrived and is shown. `text` is sent as the last
    /// message, to notice when that is the case.
    void ReceiveAll(const std::string& text = "Anybody?") {
        ReceiveMessage(TOM, text);
        // `text` must differ from the message that is the last one already, or the condition holds
        // before the new message has arrived.
        Until([&] {
            // Null until the chat has been loaded.
            const auto last = ChatChannel::OfOwnGuild().LastMessage();
            return last && ValueOf(last->message) == text;
        });
        // The condition above looks at the client's data. The screen gets some time to follow.
        driver->Wait(0.5f);
    }
    /// Returns the given label of the latest message, which is the lowest one.
    engine::Label& Latest(const std::string& label = "Bubble/Text") {
        // World coordinates grow upwards, so the lowest label is the one with the smallest lower
        // edge.
        const auto height = [](const engine::Node* node) { return node->WorldBounds().Min().y; };
        // `std::ranges::min` needs at least one element, so a message with such a label must be on
        // the screen before this is called.
        return *std::ranges::min(driver->FindAll(label), {}, height)->Get<engine::Label>();
    }
    // Waits for the same button that `Open` taps, so the two can be called in turn.
    void GoBack() {
        driver->Tap("GuildChat/Back");
        UntilSeen("ChatNotifier");
        driver->Wait(0.5f);
    }
    // Shows the chat anew without calling `Open`, which would mark the tips as seen.
    void OpenShopAndReturn() {
        PanelsManager::Show(PanelType::Shop);
        UntilSeen("Panels/Shop");
        driver->Wait(0.5f);
        driver->PressBack();
        UntilSeen("Chat/Say/Text");
        driver->Wait(0.5f);
    }
    // Each tab has to be shown once, because opening the chat leaves the other conversations
    // unread. This needs a running battle and a running hunt, since their tabs are tapped.
    void ReadAll() {
        Open();
        for (const char* const tab : {"First/Way", "Hunt/Way", "Own/Way"}) driver->Tap(tab);
        GoBack();
    }
    void PauseWhileOthersWrite(int messages) {
        // The game takes a step after it has been told of the pause, and the others write after
        // that, so none of their messages comes before the pause.
        driver->GetEngine().NotifyPause(true);
        driver->Step();
        server.With([=](server::World& world) {
            // Spreads the messages over three conversations. Of ten, 0 and 5 go to the hunt, 2, 4,
            // 6 and 8 come from the enemies, and 1, 3, 7 and 9 go to the own guild.
            for (int i = 0; i < messages; ++i) {
                const std::string text = "Word " + std::to_string(i);
                if (i % 5 == 0)
                    world.AddChat(CHLOE, text, 0, 0, BOSS);
                else if (i % 2 == 0)
                    world.AddChat(FOE, text, 0, 11, 0);
                else
                    world.AddChat(TOM, text, 0, 0, 0);
            }
        });
        driver->GetEngine().NotifyPause(false);
        // The number makes the text differ between calls with different counts, as the wait in
        // `ReceiveAll` requires. This message adds one more to the guild's conversation.
        ReceiveAll("What, " + std::to_string(messages) + " words?");
        UntilReloaded();
    }
};

/// Runs each test twice: with a server that sends the chat at login, and with one that doesn't.
class ChatAfterAnyLogin : public GuildChat,
                          public testing::WithParamInterface<server::GameServer::ResponseStyle> {
protected:
    // `GuildChat` is constructed before the base class that provides the parameter. `GetParam`
    // works here all the same, because it is static and the framework sets the parameter before it
    // creates the fixture.
    ChatAfterAnyLogin() : GuildChat(WREN, GetParam()) {}
};
// The first argument is left out, so the suite's name gets no prefix. The lambda ends each test's
// name with the response style instead of a number.
INSTANTIATE_TEST_SUITE_P(, ChatAfterAnyLogin,
                         testing::Values(server::GameServer::ResponseStyle::AllInReply,
                                         server::GameServer::ResponseStyle::BriefLogin),
                         [](const auto& test) { return std::string(engine::EnumName(test.param)); });

// Covers the time between the login and the arrival of the chat. The client has to request the
// messages separately here, and a test can hold the response to that request.
class ChatLoadedAfterLogin : public GuildChat {
protected:
    ChatLoadedAfterLogin() : GuildChat(WREN, ResponseStyle::BriefLogin) {}
};

// Plays as Mira, because the buttons for writing to all and for pinning belong to the guild
// master.
class GuildMasterChat : public GuildChat {
protected:
    GuildMasterChat() : GuildChat(MIRA) {}

    // Stops while the confirmation is open. The message is sent when the test taps "Yes".
    void WriteToAll(const std::string& text) {
        driver->Tap("Say/Text");
        driver->Type(text);
        driver->Tap("ToAll/Button");
        UntilSeen("Yes");
        driver->Wait(0.5f);
    }
};

TEST_F(GuildChat, OpensAtTheFirstUnreadMessage) {
    Open();
    EXPECT_TRUE(driver->Sees("Harbour is quiet. Too quiet."))
        << "no message has been read before, so the chat begins with the first";
    // The tab goes on showing its 14 messages while the chat is open. They leave the total when
    // the player leaves the chat.
    EXPECT_EQ(driver->Text("Tabs/Own/Way/Badge"), "14");
    driver->PressBack();
    EXPECT_EQ(driver->Text("ChatNotifier/New/Badge"), "7")
        << "only the messages of the other conversations are still unread";
    driver->Wait(0.5f);

    ReceiveMessages(30);
    // The notifier shows the guild's latest message, so its text tells when all thirty have
    // arrived.
    Until([this] { return driver->Text("ChatNotifier/Message/Text") == "Word 30"; });
    Open();
    // Thirty messages don't fit on the screen. Seeing the first but not the last shows that the
    // list has opened where the unread ones begin.
    EXPECT_TRUE(driver->Sees("Word 1"));
    EXPECT_TRUE(driver->Sees("New"));
    EXPECT_FALSE(driver->Sees("Word 30"));
}

TEST_F(GuildChat, CountsUnreadMessagesInSpiteOfAReadMarkerInTheFuture) {
    EnterHome();
    ReadAll();
    EXPECT_FALSE(driver->Sees("ChatNotifier/New/Badge"));
    // Read markers are times in nanoseconds. 9e18 of them are 9e9 seconds, about 285 years after
    // 1970, and still fit into a signed 64-bit number.
    constexpr std::uint64_t YEAR_2255 = 9'000'000'000'000'000'000;
    // Simulate a read marker from when the server's clock was wrong. The message that it marks no longer
    // exists.
    GameServices::LocalData()->chatLastReadMessages.Modify([](auto& read) { read.Set(0, YEAR_2255); });
    // This message is older than the marker. If the client just compared the two times, it would
    // count as read.
    ReceiveAll("The clock is right again");
    EXPECT_TRUE(driver->Sees("ChatNotifier/New/Badge"));
    ReadAll();
    EXPECT_FALSE(driver->Sees("ChatNotifier/New/Badge"));
    // Reading must have replaced the marker with a usable one, so that a single new message counts
    // as exactly one.
    ReceiveAll("Tick");
    EXPECT_EQ(driver->Text("ChatNotifier/New/Badge"), "1");
}

TEST_F(GuildChat, KeepsItsPlaceWhenMessagesArriveAndScrollsDownAfterSending) {
    ReceiveMessages(130);
    Open();
    // The server has sent the latest hundred messages.
    ASSERT_TRUE(driver->Sees("Word 31"));
    const float height = HeightOf("Word 32");
    ReceiveMessage(CHLOE, "A late word");
    // The client holds "Word 31" to "Word 130", which are 100 messages. The late one makes 101.
    Until([] { return GameServices::Data()->chat->GetAll(0, {}).size() == 101; });
    driver->Wait(0.5f);
    EXPECT_EQ(HeightOf("Word 32"), height);

    // While the response is held, dragging the list can't add older messages. That leaves time to
    // measure where the oldest loaded one is.
    server.OverrideResponse("", {.isHeld = true, .times = server::GameServer::ALWAYS});
    driver->Drag("Own/View/List", {0, -400});
    driver->Wait(1);
    const float oldest = HeightOf("Word 31");
    server.RespondNormally();
    // More than 101 means that older messages have been added above, which must not move those
    // that the player sees.
    Until([] { return GameServices::Data()->chat->GetAll(0, {}).size() > 101; });
    driver->Wait(1);
    EXPECT_NEAR(HeightOf("Word 31"), oldest, 1)
        << "even though the day's heading has moved to an older message";
    driver->Drag("Own/View/List", {0, -400});
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Word 28")) << "older messages are above";

    // The player is far above the end of the list now. Sending must bring the list down, so that
    // Tom's answer comes into view without scrolling.
    Say("Good evening");
    UntilSeen("Good evening");
    driver->Wait(1);
    EXPECT_TRUE(driver->Find<engine::InputField>("Say/Text").Text().empty());
    ReceiveMessage(TOM, "There you are");
    UntilSeen("There you are");
}

TEST_P(ChatAfterAnyLogin, ShowsTheSameAfterAPauseAsAfterARestart) {
    // Puts each channel's unread count before each of its messages, as in "5Word 1". Comparing two
    // such lists reveals differences in the texts, their order, their number and the unread
    // counts.
    const auto read = [this] {
        std::vector<std::string> texts = {driver->Text("ChatNotifier/New/Badge"),
                                          driver->Text("ChatNotifier/Message/Text")};
        for (const ChatChannel& channel : ChatChannel::OfTabs(GameServices::GetCurrentTimestamp()))
            for (const auto& message : channel.Messages())
                texts.push_back(std::to_string(channel.UnreadCount()) + *ValueOf(message->message));
        return texts;
    };
    ReadAll();
    // Nothing is read between the rounds, so the counts add up: 0 + 1 is 1, 4 + 1 more make 6, and
    // 100 + 1 more make 107.
    int unread = 0;
    for (const int messages : {0, 4, 100}) {
        PauseWhileOthersWrite(messages);
        UntilAnswered();
        const auto texts = read();
        // Plus the message that `ReceiveAll` sends.
        unread += messages + 1;
        EXPECT_EQ(texts[0], std::to_string(unread));
        // The restarted game has to build from a new login what the running game has put together
        // after the pause. The read markers must survive the restart for the counts to match.
        Start();
        EnterHome();
        UntilAnswered();
        driver->Wait(0.1f);
        EXPECT_EQ(texts, read());
    }
}

// Of the 360 messages, 72 go to the hunt, 144 come from the enemies and 144 go to the own guild.
TEST_P(ChatAfterAnyLogin, PullingLoadsWholeConversations) {
    ReadAll();
    // The conversations with guilds get more messages than the first response contains. The total stays below
    // the server's limit, so that it deletes none.
    PauseWhileOthersWrite(360);
    Open();
    for (const std::string tab : {"Own", "First", "Hunt"}) {
        driver->Tap(tab + "/Way");
        // Stops after 300 drags, so that a list that doesn't reach its beginning fails the check
        // below instead of keeping the test running forever.
        for (int i = 0; i < 300 && !driver->Sees(tab + "/View/List/Content/Beginning"); ++i) {
            driver->Drag(tab + "/View/List", {0, -700});
            driver->Wait(0.5f);
        }
        EXPECT_TRUE(driver->Sees(tab + "/View/List/Content/Beginning"));
    }
    // The expected number comes from the server's own rule: `ChatFor` yields a value for the
    // entries that Wren may see, and each of them adds one.
    std::size_t said = 0;
    server.With([&](server::World& world) {
        for (const auto& [key, entry] : server::At(world.Common(), {"chat"}).Members())
            said += world.ChatFor(*world.FindPlayer(WREN), entry).has_value();
    });
    EXPECT_EQ(GameServices::Data()->chat->Value().Count(), said);
}

// With 120 newer messages, the pinned one isn't among the latest hundred that the server sends.
// The copy at the top can't depend on the loaded list.
TEST_F(GuildChat, ShowsThePinnedMessageEvenIfItIsNotLoaded) {
    ReceiveMessages(120);
    Open();
    Until([this] { return driver->Sees("Pinned/Copy"); });
    EXPECT_EQ(driver->Text("Copy/Sender/Name"), "Mira");
    EXPECT_EQ(driver->Text("Copy/Text"), "Third line tonight, everyone! Save your energy for the last hour.");
    driver->SavePicture(testing::TempDir() + "chat-pinned-before.png");
}

TEST_P(ChatAfterAnyLogin, UndeliveredMessagesReturnToTheFieldButNotInAnotherGuild) {
    Open();
    // The server receives the first message. The others wait for its response.
    server.OverrideResponse("logged/guild/addchat", {.isHeld = true});
    driver->Tap("Say/Text");
    for (const char* const text : {"Good evening", "Foxes are weak", "on line 4"}) {
        driver->Type(text);
        driver->PressKey(engine::Key::Return);
    }
    Until([this] { return SentMessages() == 1; });
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    EXPECT_EQ(field.Text(), "");
    // The player goes on writing while the messages are under way. Returned texts have to be put
    // before this beginning.
    driver->Type("Att");
    // "Good evening" has reached the server and must not return, although its response is lost.
    // The other two were still waiting and do return, in their order and joined by blanks.
    server.HangUp();
    Until([&] { return field.Text() != "Att"; });
    // The caret must still be behind "Att", or these letters wouldn't complete the word.
    driver->Type("ack!");
    EXPECT_EQ(field.Text(), "Foxes are weak on line 4 Attack!");

    // The returned text was meant for the old guild, so it must be gone in the new one.
    server.With([](server::World& world) { world.Join(WREN, 12); });
    // Joining another guild closes the chat, which is why the test enters the home screen and
    // opens it again.
    Until([this] { return MyGuildId() == 12 && !driver->Sees("GuildChat/Back"); });
    EnterHome();
    Open();
    EXPECT_EQ(driver->Find<engine::InputField>("Say/Text").Text(), "");
}

TEST_F(GuildChat, UndeliveredMessageReturnsOnlyToItsOwnConversation) {
    Open();
    server.OverrideResponse("logged/guild/addchat", {.isHeld = true});
    Say("Mates!");
    Say("Only for us");
    Until([this] { return SentMessages() == 1; });
    // The player is in another conversation when the connection breaks. "Only for us" mustn't show
    // up there, where a tap would send it to the enemies.
    driver->Tap("First/Way");
    server.HangUp();
    // The first login was the one at the start, so a second one shows that the game has connected
    // again.
    Until([this] { return Sent("logged/player/init") == 2; });
    ReceiveAll();
    UntilReloaded();
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    EXPECT_EQ(field.Text(), "");
    driver->Tap("Own/Way");
    EXPECT_EQ(field.Text(), "Only for us");
}

TEST_F(GuildChat, LongUndeliveredTextReturnsWholeAndIsSentInParts) {
    // `first` has 20 * 16 + 5 = 325 characters and `second` has 400, the most that a message may
    // have. With the blanks and "Attack!" the field holds 734 in the end, which must be sent as
    // three messages: 325 + 1 + 400 would be too many for one.
    const std::string first = Repeat("Foxes are weak. ", 20) + "First", second = Repeat("港", 400);
    Open();
    server.OverrideResponse("logged/guild/addchat", {.isHeld = true});
    for (const std::string& text : {std::string("Mates!"), first, second}) Say(text);
    Until([this] { return SentMessages() == 1; });
    driver->Tap("Say/Text");
    driver->Type("At");
    server.HangUp();
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    Until([&] { return field.Text() != "At"; });
    driver->Type("tack!");
    EXPECT_EQ(field.Text(), first + " " + second + " Attack!");
    UntilReloaded();
    driver->Tap("Say/Send");
    UntilSeen("Attack!");
    EXPECT_EQ(field.Text(), "");
    const auto said = ChatChannel::OfOwnGuild().Messages();
    // The indices below count from the end, so there must be three messages at least. The last one
    // is "Attack!".
    ASSERT_GE(said.size(), 3u);
    EXPECT_EQ(ValueOf(said.end()[-3]->message), first);
    EXPECT_EQ(ValueOf(said.end()[-2]->message), second);
}

TEST_F(GuildChat, DraftReturnsWholeToItsOwnConversation) {
    Open();
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    // Leaves the chat and opens it again. It then shows the own guild's conversation, so a draft
    // for another tab is out of sight and must not appear in the field.
    const auto leaveFor = [&](const std::string& line) {
        GoBack();
        ReceiveAll(line);
        Open();
        EXPECT_TRUE(driver->Sees("Own/Way/On"));
    };
    driver->Tap("First/Way");
    // Write a draft that is longer than one message: the server refuses a message of the maximum length,
    // which returns to the field, and the player adds to it.
    server.OverrideResponse("logged/guild/addchat", {.error = "not now"});
    const std::string lost = Repeat("港", 400);
    Say(lost);
    Until([&] { return field.Text() == lost; });
    driver->Type(" Ha!");
    leaveFor("Anybody?");
    EXPECT_EQ(field.Text(), "");
    // Sending something here must neither send nor drop the draft that belongs to the other tab.
    Say("Here");
    driver->Tap("First/Way");
    EXPECT_EQ(field.Text(), lost + " Ha!");
    // The draft has 404 characters, so "Ha!" goes out as a message of its own after the first 400.
    driver->Tap("Say/Send");
    UntilSeen("Ha!");

    // This draft has the same text as a message that was sent before, and must still be kept.
    driver->Tap("Say/Text");
    driver->Type("Ha!");
    leaveFor("Hello?");
    server.HangUp();
    Until([this] { return Sent("logged/player/init") == 2; });
    UntilReloaded();
    EXPECT_EQ(field.Text(), "");
    // Going away and back once more checks that the draft isn't used up when its tab is shown for
    // the first time.
    for (const char* const tab : {"First/Way", "Hunt/Way", "First/Way"}) driver->Tap(tab);
    EXPECT_EQ(field.Text(), "Ha!");
    // The caret is behind the three characters, so typing would continue the draft.
    EXPECT_EQ(field.CaretPosition(), 3);
}

TEST_F(GuildChat, DraftWaitsWhileTheFieldHoldsOtherText) {
    Open();
    driver->Tap("First/Way");
    driver->Tap("Say/Text");
    driver->Type("Well fought, foxes");
    GoBack();
    ReceiveAll("Which line?");
    Open();
    driver->Tap("Say/Text");
    driver->Type("Line 3 at eight");
    // The text in the field stays there when the tab changes. The draft that waits in this tab
    // must neither replace it nor be joined to it.
    driver->Tap("First/Way");
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    EXPECT_EQ(field.Text(), "Line 3 at eight");
    driver->Tap("Own/Way");
    driver->Tap("Say/Send");
    UntilSeen("Line 3 at eight");
    // The field is empty after sending, so there is room for the draft now.
    driver->Tap("First/Way");
    EXPECT_EQ(field.Text(), "Well fought, foxes");
}

TEST_F(GuildChat, SentMessageDoesNotReturnAfterALongPause) {
    Open();
    // A silent server stores the message but sends no response, so the client doesn't learn that
    // it has been delivered.
    server.OverrideResponse("logged/guild/addchat", {.isSilent = true});
    Say("Good night");
    Until([this] { return SentMessages() == 1; });
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    // These push "Good night" out of the latest hundred messages. The client can't find it among
    // those that it gets after the pause, and must not take it for undelivered because of that.
    ReceiveMessages(150);
    driver->GetEngine().NotifyPause(false);
    ReceiveAll("Good morning");
    UntilReloaded();
    EXPECT_EQ(driver->Find<engine::InputField>("Say/Text").Text(), "");
}

TEST_F(GuildChat, ShortConversationStartsAtTheBottomAndLoadsNothing) {
    Open();
    // The requests caused by opening the chat have to be finished before they are forgotten, or
    // they would be counted at the end.
    UntilAnswered();
    server.ForgetRequests();
    driver->Tap("First/Way");
    const std::string text(300, 'm');
    Say(text);
    UntilSeen(text);
    driver->Wait(1);
    const float height = HeightOf(text);

    std::string all;
    // Builds one update that deletes all messages the client holds. For the keys _1 and _2 it is
    // {"chat": {"_1": {"del": 1}, "_2": {"del": 1}}}.
    for (const auto& [key, entry] : GameServices::Data()->chat->Value())
        all += (all.empty() ? "\"" : ", \"") + key + R"(": {"del": 1})";
    SimulateUpdate(R"({"chat": {)" + all + "}}");
    UntilSeen("It's quiet here. Say hello!");
    // The same text gives a bubble of the same size, so the two heights can be compared.
    Say(text);
    UntilSeen(text);
    driver->Step();
    EXPECT_NEAR(HeightOf(text), height, 1)
        << "the first message is at the lower edge, like the latest in longer conversations";
    driver->Wait(1);
    EXPECT_EQ(Sent("logged/guild/getchat"), 0u) << "the player hasn't pulled the list";
}

TEST_F(GuildChat, ConversationStaysOpenWhenItsTabChanges) {
    // Enough unread messages that the list opens at "Boast 1" with more below. If the chat were
    // opened anew, the list could jump.
    server.With([](server::World& world) {
        for (int i = 1; i <= 25; ++i) world.AddChat(FOE, "Boast " + std::to_string(i), 0, 11, 0);
    });
    Open();
    driver->Tap("First/Way");
    driver->Tap("Say/Text");
    driver->Type("Well fought");
    const float height = HeightOf("Boast 1");
    // Usually a battle that began earlier gets the first tab.
    const std::int64_t begun = GameServices::GetCurrentTimestamp() - 20'000;
    // Adds a battle against guild 13 that takes over the first tab. The open conversation with
    // guild 12 has to move to the second tab without being closed.
    SimulateUpdate(R"({"battle_log": {"9500": {"typ": "guild", "guild1": 11, "guild2": 13, "linesec": 7200,
        "linescnt": 5, "livets": )" +
                   std::to_string(begun) + "}}}");
    ReceiveAll();
    EXPECT_TRUE(driver->Sees("Second/Way"));
    EXPECT_EQ(HeightOf("Boast 1"), height);
    // Still 0, because the change of tabs doesn't count as leaving the conversation, which would
    // mark it as read.
    EXPECT_EQ(ChatChannel::OfGuild(12).LastRead(), 0u);
    driver->Tap("Say/Send");
    UntilSeen("Well fought");
    // The text goes to guild 12, whose messages are on the screen, and not to the guild that has
    // the first tab by now.
    EXPECT_EQ(SentRequests(server, "logged/guild/addchat").back().Find("guild2_id")->Write(), "12");

    OpenShopAndReturn();
    EXPECT_TRUE(driver->Sees("Second/Way/On"));
    EXPECT_EQ(driver->Text("Second/Way/Name"), "Iron Foxes");
    // The first tab belongs to guild 13 now. The reopened chat must not have passed through it on
    // the way to the second one, or its messages would count as read.
    EXPECT_EQ(ChatChannel::OfGuild(13).LastRead(), 0u);

    // The earlier battle is long over, so the later one would usually get the first tab.
    driver->Tap("First/Way");
    SimulateUpdate(R"({"battle_log": {"9500": {"livets": 1000}}})");
    ReceiveAll("Over");
    // The tabs keep their places while the chat is open, even though the battle in the first one
    // has ended.
    EXPECT_EQ(driver->Text("Second/Way/Name"), "Iron Foxes");
    // The conversation on the screen has ended, so the text has to stay in the field instead of
    // going to whoever would get this tab next.
    Say("Not for the foxes");
    EXPECT_EQ(driver->Find<engine::InputField>("Say/Text").Text(), "Not for the foxes");
    // When the chat is shown again, the ended conversation is gone, and the own guild's takes its
    // place.
    OpenShopAndReturn();
    EXPECT_TRUE(driver->Sees("Own/Way/On"));
}

TEST_F(GuildChat, TextForAnEndedConversationIsNotSentToAnother) {
    Open();
    driver->Tap("Hunt/Way");
    driver->Tap("Say/Text");
    driver->Type("For the hunters");
    Happen("bossend");
    // Wait for the game's clock, which may be behind the server's.
    Until([] { return !ChatChannel::OfTabs(GameServices::GetCurrentTimestamp()).back(); }, 0.1f);
    ReceiveAll();
    driver->Tap("Say/Send");
    // Proving that nothing was sent takes time: by the arrival of this message, a wrongly sent one
    // would have reached the server.
    ReceiveAll("Still there?");
    EXPECT_EQ(SentMessages(), 0u);
    EXPECT_EQ(driver->Find<engine::InputField>("Say/Text").Text(), "For the hunters");
}

TEST_F(GuildChat, PreviewOpensWhatItShowsAndFollowsTheLastTabIfEnabled) {
    // Makes the enemies' conversation the last one opened and then lets the own guild get a newer
    // message. The returned preview tells which of the two it follows.
    const auto previewAfterEnemies = [this](const std::string& toOwls) {
        Open();
        driver->Tap("First/Way");
        Say("Well fought");
        UntilSeen("Well fought");
        GoBack();
        ReceiveAll(toOwls);
        return driver->Text("ChatNotifier/Message/Text");
    };
    EXPECT_EQ(previewAfterEnemies("Anybody?"), "Anybody?");
    server.With([](server::World& world) { world.AddChat(FOE, "Boo", 0, 11, 0); });
    Until([] { return ChatChannel::OfGuild(12).UnreadCount() == 1; });
    // "Boo" is the latest message of all, but the preview stays with the own guild. Opening the
    // chat has to match the preview and leave "Boo" unread.
    Open();
    EXPECT_TRUE(driver->Sees("Own/Way/On"));
    EXPECT_EQ(driver->Text("First/Way/Badge"), "1");
    GoBack();
    // Turns the setting on in the running game. The message after it makes sure that the setting
    // has arrived before the preview is checked.
    server.SendRaw(R"({"static_gamesettings": {"chat_preview_opened_tab": true}})");
    ReceiveAll("Still there?");
    EXPECT_EQ(previewAfterEnemies("Hello?"), "Well fought");
    Open();
    EXPECT_TRUE(driver->Sees("First/Way/On"));
    driver->Tap("Own/Way");
    GoBack();
    EXPECT_EQ(driver->Text("ChatNotifier/Message/Text"), "Hello?");
}

TEST_F(ChatLoadedAfterLogin, PreviewDoesNotCallTheChatEmptyBeforeItHasLoaded) {
    EnterHome();
    Until([this] { return driver->Sees("ChatNotifier/Message"); });
    // With this response held, the restarted game reaches the home screen without any messages.
    server.OverrideResponse("logged/guild/getchat", {.isHeld = true});
    GameServices::Gameplay()->gameActions.Restart();
    // Seeing the loading screen first ensures that the notifier found next belongs to the
    // restarted game and isn't the old one.
    UntilSeen("Loading...");
    UntilSeen("ChatNotifier");
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Say hello to your guild!"));
    server.RespondNormally();
    Until([this] { return driver->Sees("ChatNotifier/Message"); });
}

TEST_F(ChatLoadedAfterLogin, DeliveredMessageDoesNotReturnWhileTheChatLoads) {
    Open();
    // The server stores "Once" but doesn't respond, so the message is still unconfirmed when the
    // game restarts.
    server.OverrideResponse("logged/guild/addchat", {.isSilent = true});
    Say("Once");
    Until([this] { return SentMessages() == 1; });
    GoBack();
    server.OverrideResponse("logged/guild/getchat", {.isHeld = true});
    GameServices::Gameplay()->gameActions.Restart();
    UntilSeen("Loading...");
    UntilSeen("ChatNotifier");
    Open();
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    // As long as the chat is loading, the client can't tell whether the message has arrived, so it
    // must not put the text back yet. The loaded chat then contains it.
    EXPECT_EQ(field.Text(), "");
    server.RespondNormally();
    UntilSeen("Once");
    EXPECT_EQ(field.Text(), "");
}

TEST_F(GuildChat, OpeningRequestsTheChatIfTheLoginHasNotLoadedIt) {
    constexpr const char* CHAT = "logged/guild/getchat";
    // Makes the login's response delete the chat and the guilds, so that the client has neither of
    // them afterwards.
    server.OverrideResponse("logged/player/init",
                            {.more = server::Json::Parse(R"({"chat": {"del": 1}, "guilds": {"del": 1}})")});
    server.OverrideResponse("logged/guild/getotherguild",
                            {.error = "not now", .times = server::GameServer::ALWAYS});
    // If the game asks for the chat by itself after the login, that attempt fails. The messages
    // are then still missing when the player opens the chat.
    server.OverrideResponse(CHAT, {.error = "not now"});
    Start();
    EnterHome();
    UntilAnswered();
    server.OverrideResponse(CHAT, {.isHeld = true});
    Open();
    // A chat that hasn't been loaded has to look different from an empty one, so the spinner is
    // shown and the note for empty conversations isn't.
    UntilSeen("Chat/Waiting/Spinner");
    EXPECT_FALSE(driver->Sees("Own/Empty"));
    EXPECT_FALSE(driver->Sees("Content/Online")) << "the guild's members aren't known";
    server.RespondNormally();
    UntilSeen("Harbour is quiet. Too quiet.");
    Until([this] { return !driver->Sees("Chat/Waiting/Spinner"); });
}

TEST_F(GuildChat, PreviewShowsTheSendersNewName) {
    EnterHome();
    ReceiveAll();
    server.With([guild = MyGuildId()](server::World& world) {
        world.ChangeMember(guild, TOM, server::Nested({"name"}, "Thomas"));
    });
    // No further message arrives, so the preview has to notice by itself that the sender's name
    // has changed.
    Until([this] { return driver->Text("ChatNotifier/Message/Name") == "Thomas"; });
}

TEST_F(GuildChat, PreviewShowsTheNameOfAFormerMember) {
    EnterHome();
    ReceiveAll();
    server.With([](server::World& world) {
        const auto nobody = [](const server::Player&) { return false; };
        const auto everybody = [](const server::Player&) { return true; };
        // The second argument selects the players who are told of a change. Nobody is told of
        // Rook, so the client gets a message from somebody it doesn't know.
        world.Change(server::Json::Parse(R"({"pinfo": {"1998": {"name": "Rook"}}})"), nobody);
        // Keys contain nanoseconds while `Now` counts seconds, hence the nine zeros: 1700000000
        // gives _1700000001000000000. The added second makes this message the latest.
        const std::string key = "_" + std::to_string(world.Now() + 1) + "000000000";
        world.Change(server::Nested({"chat", key}, server::Json::Parse(R"({"p": 1998, "msg": "Farewell"})")),
                     everybody);
    });
    Until([this] { return driver->Text("ChatNotifier/Message/Text") == "Farewell"; });
    // The name may come later than the text, because the client has to ask for it first.
    Until([this] { return driver->Text("ChatNotifier/Message/Name") == "Rook"; });
}

TEST_F(GuildChat, ReturnKeySendsTheTextAndKeepsTheFocus) {
    Open();
    driver->Tap("Say/Text");
    // There is no tap between the texts, so "Two" arrives only if the field has kept the focus.
    // The empty text must not be sent, which leaves two requests.
    for (const char* const text : {"One", "", "Two"}) {
        driver->Type(text);
        driver->PressKey(engine::Key::Return);
        driver->Step(2);
    }
    UntilSeen("Two");
    EXPECT_EQ(SentMessages(), 2u);
}

TEST_F(GuildChat, NewestMessageIsShownWhenTheKeyboardOpensButNotWhileTyping) {
    ReceiveMessages(40);
    Open();
    // Checks that the newest message is really out of view. Without that, the later checks would
    // prove nothing.
    const auto scrollUp = [this] {
        driver->Drag("Own/View/List", {0, -500});
        driver->Wait(1);
        EXPECT_FALSE(driver->Sees("Word 40"));
    };
    scrollUp();
    auto& keyboard = driver->Get<engine::HostKeyboard>();
    const float height = 0.4f * driver->Get<engine::Display>().ScreenSize().y;
    // The keyboard takes up 40 percent of the screen's height, so the list has to move for its end
    // to stay visible.
    keyboard.SetHeight(height);
    driver->Tap("Say/Text");
    UntilSeen("Word 40");
    driver->Wait(1);
    scrollUp();
    // A row of suggestions appears above the keys.
    keyboard.SetHeight(height + 60);
    driver->Type("Good");
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Word 40")) << "the player is reading older messages while typing";
    scrollUp();
    driver->Type(" @");
    WaitFor(PanelType::ChatSearchGuildMember);
    EXPECT_FALSE(keyboard.IsShown());
    driver->Tap("Alex");
    // The keyboard returns because the player goes on with the same text. This must not count as
    // opening it, which would scroll to the end.
    Until([&] { return keyboard.IsShown() && !driver->Sees("ChatSearchGuildMember"); });
    driver->Wait(1);
    EXPECT_FALSE(driver->Sees("Word 40"))
        << "the player is mentioning somebody in a reply to an older message";
}

TEST_F(GuildChat, TapBesideTheMessagesDoesNotEndTyping) {
    // A wide screen leaves room beside the messages, and the first tap below goes there, close to
    // the left edge.
    driver->Get<engine::Display>().Resize(1920, 1080);
    Open();
    driver->Tap("Say/Text");
    const auto& field = driver->Find<engine::InputField>("Say/Text");
    driver->TapAt({60, 500});
    EXPECT_TRUE(field.IsEditing()) << "the player can scroll the messages from here";
    driver->TapAt(engine::MiddleOnScreen(driver->Find("GuildChat/Title")));
    EXPECT_FALSE(field.IsEditing());
}

TEST_F(GuildChat, SendsTextThatAnInputMethodIsStillComposing) {
    Open();
    driver->Tap("Say/Text");
    driver->Type("안");
    // This syllable is still being composed: the input method shows it but hasn't committed it.
    // Sending must include it.
    driver->Send({.kind = engine::InputKind::TextEditing, .text = "녕", .caret = 1});
    driver->Tap("Say/Send");
    UntilSeen("안녕");
    // The input method commits the syllable after the message has been sent. The field has to
    // ignore that, or the syllable would be left behind.
    driver->Send({.kind = engine::InputKind::Text, .text = "녕"});
    EXPECT_EQ(driver->Find<engine::InputField>("Say/Text").Text(), "");
}

TEST_F(GuildMasterChat, ReturnKeySendsNothingWhileAConfirmationIsOpen) {
    Open();
    driver->Tap("ToAll/Button");
    EXPECT_FALSE(driver->Find<engine::InputField>("Say/Text").IsEditing())
        << "the field is empty, so the button does nothing";
    WriteToAll("To the harbour");
    // The field still holds the text behind the confirmation, and the key must not reach it.
    driver->PressKey(engine::Key::Return);
    driver->Tap("Yes");
    Until([this] { return SentMessages() == 1; });
    // The very first request has to be the confirmed one, which is marked by "/all". `Write`
    // returns JSON, hence the quotes in the expected text.
    EXPECT_EQ(SentRequests(server, "logged/guild/addchat")[0].Find("msg")->Write(),
              R"("/all To the harbour")");
}

TEST_F(GuildMasterChat, TipOnMessagesToAllAppearsOnlyInTheGuildsConversation) {
    const auto openForTheFirstTime = [this](const char* conversation) {
        Open();
        driver->Tap(conversation);
        // `Open` has just marked the tip as seen. Resetting that and coming back from the shop
        // shows this conversation with the tip still due.
        GameServices::LocalData()->seenGuildMasterChatTips.Set(false);
        OpenShopAndReturn();
        driver->Wait(1);
    };
    openForTheFirstTime("Hunt/Way");
    EXPECT_FALSE(driver->Sees("Cutout"));
    GoBack();
    openForTheFirstTime("Own/Way");
    EXPECT_TRUE(driver->Sees("Cutout"));
}

TEST_F(GuildMasterChat, PinTipPointsAtThePinButtonAndPinnedTextsAreNotCut) {
    const std::string text = Repeat("All to the harbour. ", 9) + "Tonight!";
    Open();
    // Has to come after `Open`, which marks this tip as seen.
    GameServices::LocalData()->seenGuildMasterPinMessageTips.Set(false);
    server.With([](server::World& world) { world.AddChat(MIRA, "hi", 2, 0, 0); });
    UntilSeen("Cutout");
    driver->Wait(1);
    driver->SavePicture(testing::TempDir() + "chat-pin-tip.png");
    ASSERT_TRUE(driver->Sees("Pin/Pin"));
    // The tip leaves a gap around what it explains. The middle of that gap may be at most a few
    // units away from the middle of the button.
    EXPECT_LT((driver->Find("Cutout").WorldBounds().Center() - driver->Find("Pin/Pin").WorldBounds().Center())
                  .Length(),
              8);
    driver->TapAt({360, 640});
    Until([this] { return !driver->Sees("Cutout"); });

    server.With([&](server::World& world) { world.AddChat(MIRA, text, 2, 0, 0); });
    UntilSeen(text);
    const auto message = ChatChannel::OfOwnGuild().LastMessage();
    // The chat and its translations share their keys: an underscore and the message's time in
    // nanoseconds. The same time identifies the message when it is pinned.
    const std::string key = "_" + std::to_string(message->TimestampNano());
    GameServices::Gameplay()->guildActions.PinMessage(message->TimestampNano(), true);
    ReceiveMessages(14);
    ReceiveAll();
    Until([&] { return driver->Sees("Pinned/Copy") && driver->Text("Copy/Text") == text; });
    driver->Step();
    EXPECT_FALSE(driver->Find<engine::Label>("Copy/Text").GetLayout().IsCut());

    // This translation has 200 * 16 = 3200 characters. The copy must not grow with it without
    // limit, because it takes its space from the list below.
    SimulateUpdate(server::Nested({"translated_chat", key, "msg"}, Repeat("Alle zum Hafen. ", 200)).Write());
    UntilSeen("Copy/Translation");
    driver->Step(2);
    driver->SavePicture(testing::TempDir() + "chat-pinned.png");
    const engine::Rect copy = driver->Find("Pinned/Copy").WorldBounds();
    EXPECT_LT(copy.size.y, 400);
    EXPECT_NEAR(driver->Find("Own/View").WorldBounds().Max().y, copy.Min().y, 5)
        << "the list ends below the pinned message";
}

TEST_F(GuildChat, LongMessagesAreNotCutInAnyScript) {
    Open();
    // The player's own message brings the list to its end, so that those received afterwards come
    // into view. Several tests below begin in the same way.
    Say("Last");
    UntilSeen("Last");
    // Each text shows 400 letters, but they consist of different numbers of units. The family is
    // five code points, three people and two joiners, which makes 2000. A limit counted in smaller
    // units than letters would cut it.
    for (const char* const letters : {"कि", "港", "👨‍👩‍👧"}) {
        const std::string text = Repeat(letters, 400);
        ReceiveMessage(TOM, text);
        UntilSeen(text);
        EXPECT_FALSE(Latest().GetLayout().IsCut()) << letters;
    }
    const std::string key = "_" + std::to_string(ChatChannel::OfOwnGuild().LastMessage()->TimestampNano());
    const std::string translation = Repeat("A family. ", 120);
    SimulateUpdate(server::Nested({"translated_chat", key, "msg"}, translation).Write());
    UntilSeen(translation);
    EXPECT_FALSE(Latest("Bubble/Translation").GetLayout().IsCut());
}

TEST_F(GuildChat, MessagesDoNotOverlapAfterTheScreenGetsNarrower) {
    driver->Get<engine::Display>().Resize(1280, 1280);
    Open();
    const std::string text =
        "Is there anybody who has some energy left for the third line of today's battle?";
    for (const std::string& word : {text, text, text}) ReceiveMessage(TOM, word);
    Say("Last");
    UntilSeen("Last");
    // At half the width, the long texts need more lines and their bubbles get higher, so the rows
    // have to be placed again.
    driver->Get<engine::Display>().Resize(640, 1280);
    driver->Wait(0.5f);
    EXPECT_TRUE(driver->Sees("Last"));
    auto bubbles = driver->FindAll("Line/Bubble");
    const auto top = [](const engine::Node* bubble) { return bubble->WorldBounds().Max().y; };
    // Sorted from top to bottom, so each bubble has to begin below the lower edge of the one
    // before it.
    std::ranges::sort(bubbles, std::greater(), top);
    ASSERT_GT(bubbles.size(), 3);
    for (std::size_t i = 1; i < bubbles.size(); ++i)
        EXPECT_LT(top(bubbles[i]), bubbles[i - 1]->WorldBounds().Min().y);
}

TEST_F(GuildChat, RightToLeftTextKeepsItsOrderNextToMentionsAndLinks) {
    Open();
    Say("Last");
    UntilSeen("Last");
    // Lists the words in the order of their places on the screen. In the first text, Hebrew sets
    // the direction: it begins at the right and ends with the 2 at the left, but "@" still stands
    // left of "Wren". A mention at the start doesn't set the direction, so the "!" of the second
    // text is at the far left. "Hi" does set it in the fourth. The last text begins with U+202E,
    // which forces the order from right to left, and yet its link must read from left to right.
    const struct {
        const char* text;
        std::vector<std::u16string_view> fromLeftToRight;
    } messages[] = {
        {"אחת 1 @Wren שתיים 2", {u"2", u"שתיים", u"@", u"Wren", u"1", u"אחת"}},
        {"@Wren אחת!", {u"!", u"אחת", u"@", u"Wren"}},
        {"אחת http://a.bc/d= שש", {u"שש", u"http", u"d=", u"=", u"אחת"}},
        {"Hi @Wren אחת!", {u"Hi", u"@", u"אחת", u"!"}},
        {"\xE2\x80\xAEsee http://a.bc/de", {u"http", u"bc", u"de"}},
    };
    for (const auto& [text, words] : messages) {
        ReceiveAll(text);
        // Gives the place of a word's first letter, so the words are sorted if they stand in the
        // expected order.
        const auto place = [this](std::u16string_view word) { return PositionOf(Latest(), word); };
        EXPECT_TRUE(std::ranges::is_sorted(words, {}, place)) << text;
    }
    server.With([](server::World& world) { world.AddChat(TOM, "9001,2,3,7 محمد,12", 4, 0, 0); });
    UntilSeen("Crit/Texts/Text");
    driver->Wait(0.5f);
    driver->SavePicture(testing::TempDir() + "chat-right-to-left.png");
    engine::Label& crit = Latest("Crit/Texts/Text");
    // The name is "7 محمد", a text from right to left within a sentence from left to right. Its 7
    // comes first and therefore stands at the right of the letters.
    EXPECT_LT(PositionOf(crit, u"Target"), PositionOf(crit, u"محمد"));
    EXPECT_LT(PositionOf(crit, u"محمد"), PositionOf(crit, u"7"));
}

TEST(MessageFormatter, LinkEndsBeforePunctuationAndSymbols) {
    // Pairs of a message and the address that its link must have. U+2215 looks like a slash and
    // U+3164 like a blank: as parts of the address, they would make the link seem to lead to
    // another host than it does. Letters of other scripts, combining marks and the "&" between
    // parameters do belong to it, but a full stop at the end doesn't.
    const std::pair<const char*, const char*> cases[] = {
        {"https://example.org/plan😄", "https://example.org/plan"},
        {"“https://example.org/plan”", "https://example.org/plan"},
        {"https://example.org/plan。次は三番", "https://example.org/plan"},
        {"https://example.org/plan\u00A0now…", "https://example.org/plan"},
        {"https://good.example\u2215login.evil.example/x", "https://good.example"},
        {"https://good.example\u3164.evil.example/x", "https://good.example"},
        {"http://bücher.example/योजना_1?a=b%20&c. Go", "http://bücher.example/योजना_1?a=b%20&c"},
        {"See https://example.org.", "https://example.org"},
        {"http://a.bc<b>\"", "http://a.bc"},
    };
    for (const auto& [text, address] : cases) {
        const auto shown = engine::ParseRichText(MessageFormatter::FormatMessage(text, 0), {});
        EXPECT_EQ(shown.links, std::vector<std::string>{address});
        // Formatting may add a link but must not change what is read. Even the "<b>" in the last
        // case stays visible as text.
        EXPECT_EQ(shown.text, engine::PlainText(text).text);
    }
}

/// An old message may share a line of a battle that the server no longer has.
TEST_F(GuildChat, SharedLineOfAnUnknownBattleOnlyShowsAnAlert) {
    // Lines are counted from 0 in the message, so the 2 is shown as "Line III".
    server.With([](server::World& world) { world.AddChat(TOM, "4711,2,Tom,12", 3, 0, 0); });
    Open();
    Say("On my way");
    UntilSeen("On my way");
    driver->Tap("Line III needs you!");
    Until([this] { return driver->Sees("This battle is over."); });
    EXPECT_FALSE(driver->Sees("Panels/Battle"));
    EXPECT_TRUE(driver->Sees("Chat/Say/Text"));
}

TEST_F(GuildChat, FormerMemberKeepsTheirNameAndIsRequestedOnlyOnce) {
    constexpr std::int64_t ROOK = 1998, FERN = 1999;
    const auto move = [this](std::int64_t who, std::int64_t guild) {
        server.With([=](server::World& world) { world.Join(who, guild); });
    };
    // Nobody is told of these two, so the client learns their names when they join the guild.
    server.With([](server::World& world) {
        const auto people = R"({"pinfo": {"1998": {"name": "Rook"}, "1999": {"name": "Fern"}}})";
        world.Change(server::Json::Parse(people), [](const server::Player&) { return false; });
    });
    move(ROOK, 11);
    move(FERN, 11);
    Open();
    Say("Last");
    UntilSeen("Last");
    ReceiveMessage(ROOK, "Hello");
    ReceiveMessage(FERN, "Good evening");
    UntilSeen("Rook");
    UntilSeen("Fern");

    constexpr const char* PROFILE = "logged/player/getprofile";
    // Holding the profile shows what the client does between Rook's leaving and the response.
    server.OverrideResponse(PROFILE, {.isHeld = true});
    move(ROOK, 0);
    ReceiveAll("Where is Rook?");
    EXPECT_TRUE(driver->Sees("Rook")) << "the name stays while the profile is being requested";
    server.RespondNormally();
    Until([] { return FindPerson(ROOK).name == "Rook"; });

    server.OverrideResponse(PROFILE, {.error = "unknown player", .times = server::GameServer::ALWAYS});
    move(FERN, 0);
    ReceiveAll("Where is Fern?");
    UntilAnswered();
    // Counted after the first refusal. The two messages that follow give the client reasons to ask
    // again, which it must not do.
    const std::size_t asked = Sent(PROFILE);
    for (const char* const text : {"Fern?", "Fern!"}) ReceiveAll(text);
    UntilAnswered();
    EXPECT_EQ(Sent(PROFILE), asked);
}

TEST_F(GuildChat, HostileTextsAndNamesDoNotBreakTheLayout) {
    // One text gets 5001 lines, the other a single letter with 5000 accents above it.
    std::string lines = "Down", accents = "o";
    for (int i = 0; i < 5000; ++i) {
        lines += "\ndown";
        accents += "\xCC\x81";
    }
    Open();
    Say("Last");
    UntilSeen("Last");
    const struct {
        const char* what;
        std::string text;
        /// Empty if the test doesn't look for the text on the screen.
        std::string shown;
    } messages[] = {
        {"tags", "<b>bold</b> <link=\"file:///etc/passwd\">x</link>",
         "<b>bold</b> <link=\"file:///etc/passwd\">x</link>"},
        {"one long word", std::string(10'000, 'w'), ""},
        {"the widest letter", Repeat("\uFDFD", 400), ""},
        {"many lines", lines, ""},
        {"many accents", accents, ""},
        {"from right to left", "\xE2\x80\xAEmorf", ""},
        {"joined emoji", "👨‍👩‍👧‍👦🏳️‍🌈",
         "👨‍👩‍👧‍👦🏳️‍🌈"},
        {"control characters", "a\x01\x1B\x7F z", ""},
    };
    // Each text is used twice, first as a message and then as Tom's name. The harmless message
    // after it shows that the client has coped with it.
    for (const auto& message : messages) {
        SCOPED_TRACE(message.what);
        ReceiveMessage(TOM, message.text);
        ReceiveMessage(CHLOE, std::string("After ") + message.what);
        UntilSeen(std::string("After ") + message.what);
        driver->Wait(0.5f);
        const auto rows = driver->FindAll("Messages/Message");
        ASSERT_GE(rows.size(), 2u);
        // Even a text with thousands of lines has to end up in a row of limited height.
        for (const engine::Node* const row : rows) EXPECT_LT(row->Size().y, 1300);
        EXPECT_TRUE(message.shown.empty() || driver->Sees(message.shown));

        // Written as JSON, the name gets its quotes and escapes, so line breaks and quotes in it
        // can't break the update that it is put into.
        const std::string name = server::Json(message.text).Write();
        SimulateUpdate(R"({"guilds": {"11": {"members": {"1007": {"name": )" + name + "}}}}}");
        const auto isRenamed = [&] { return FindPerson(TOM).name == message.text; };
        Until(isRenamed);
        ReceiveMessage(TOM, "I am " + std::string(message.what));
        UntilSeen("I am " + std::string(message.what));
        driver->Wait(0.5f);
        // Unlike a message, a name must not take up more height, whatever characters it has.
        for (const engine::Node* const sender : driver->FindAll("Bubble/Sender"))
            EXPECT_LT(sender->Size().y, 45);
    }
}

TEST_F(GuildChat, TapOpensALinkOrTheMenuOfAMessage) {
    Open();
    Say("Last");
    UntilSeen("Last");
    ReceiveMessage(TOM, "https://example.org/a?b=c");
    UntilSeen("https://example.org/a?b=c");
    driver->Wait(0.5f);
    driver->Tap("https://example.org/a?b=c");
    // The test's system records addresses instead of opening them. There must be exactly one, with
    // its query complete.
    EXPECT_EQ(system->opened, std::vector<std::string>{"https://example.org/a?b=c"});

    // This message has no link, so the tap opens its menu.
    driver->Tap("Last");
    driver->Tap("Menu/Copy");
    EXPECT_EQ(driver->Get<engine::Display>().ClipboardText(), "Last");
    driver->Tap("Last");
    driver->Tap("Menu/Translate");
    UntilSeen("(translated) Last");
}

}  // namespace
}  // namespace client
