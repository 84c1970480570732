#include "client/chat/ChatChannel.h"
#include "client/core/PanelPicture.h"
#include "client/core/PeopleLookup.h"
#include "engine/canvas/InputField.h"
#include "game/model/Chat.h"
#include "game/model/Root.h"
#include "tests/client/SentRequests.h"
#include "tests/client/chat/ChatOnDevice.h"

namespace client {
namespace {

constexpr std::int64_t TOM = 1007;
constexpr std::int64_t CHLOE = 1005;

class GuildChat : public ChatOnDevice {
protected:
    GuildChat() { Start(); }

    void Hear(std::int64_t who, const std::string& text) {
        server.With([&](server::World& world) { world.AddChat(who, text, 0, 0, 0); });
    }
    void Chatter(int count) {
        for (int i = 1; i <= count; ++i) Hear(i % 3 ? TOM : CHLOE, "Word " + std::to_string(i));
    }
    float HeightOf(const std::string& text) { return engine::MiddleOnScreen(driver->Find(text)).y; }
};

TEST_F(GuildChat, OpensWhereThePlayerHasStoppedReading) {
    Open();
    EXPECT_TRUE(driver->Sees("Harbour is quiet. Too quiet.")) << "nothing has been read before";
    EXPECT_EQ(driver->Text("Tabs/Own/Way/Badge"), "14");
    driver->Tap("GuildChat/Back");
    Until([this] { return driver->Sees("ChatNotifier"); });
    driver->Wait(0.5f);
    EXPECT_EQ(driver->Text("ChatNotifier/Badge"), "5") << "those of the other conversations";

    Chatter(30);
    Until([this] { return driver->Text("ChatNotifier/Message/Text") == "Word 30"; });
    Open();
    EXPECT_TRUE(driver->Sees("Word 1"));
    EXPECT_TRUE(driver->Sees("New"));
    EXPECT_FALSE(driver->Sees("Word 30"));
}

TEST_F(GuildChat, NothingMovesWhileThePlayerReadsButWhoWritesSeesTheEnd) {
    Chatter(60);
    Open();
    // The server has sent the latest thirty.
    ASSERT_TRUE(driver->Sees("Word 31"));
    const float height = HeightOf("Word 32");
    Hear(CHLOE, "A late word");
    Until([] { return GameServices::Data()->chat->GetAll(0, {}).size() == 31; });
    driver->Wait(0.5f);
    EXPECT_EQ(HeightOf("Word 32"), height);

    driver->Drag("Own/View/List", {0, -400});
    Until([] { return GameServices::Data()->chat->GetAll(0, {}).size() > 31; });
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Word 32"));
    driver->Drag("Own/View/List", {0, -400});
    driver->Wait(1);
    EXPECT_TRUE(driver->Sees("Word 28")) << "older ones stand above";

    Say("Good evening");
    UntilSeen("Good evening");
    driver->Wait(1);
    EXPECT_TRUE(driver->Find<engine::InputField>("Say/Text").Text().empty());
    Hear(TOM, "There you are");
    UntilSeen("There you are");
}

TEST_F(GuildChat, AShortConversationStandsAtTheEndAndAsksForNothing) {
    Open();
    driver->Tap("First/Way");
    const std::string text(300, 'm');
    Say(text);
    UntilSeen(text);
    driver->Wait(1);
    const float height = HeightOf(text);

    std::string all;
    for (const auto& [key, entry] : GameServices::Data()->chat->Value())
        all += (all.empty() ? "\"" : ", \"") + key + R"(": {"del": 1})";
    TellGame(R"({"chat": {)" + all + "}}");
    UntilSeen("It's quiet here. Say hello!");
    Say(text);
    UntilSeen(text);
    driver->Step();
    EXPECT_NEAR(HeightOf(text), height, 1) << "the first one stands where the latest always does";
    driver->Wait(1);
    EXPECT_TRUE(SentRequests(server, "logged/guild/getchat").empty()) << "nobody has pulled";
}

TEST_F(GuildChat, TheConversationStaysWhenItsTabMoves) {
    Open();
    driver->Tap("First/Way");
    driver->Tap("Say/Text");
    driver->Type("Well fought");
    // A battle that has begun earlier takes the first place.
    const std::int64_t begun = GameServices::GetCurrentTimestamp() - 20'000;
    TellGame(R"({"battle_log": {"9500": {"typ": "guild", "guild1": 11, "guild2": 13, "linesec": 7200,
        "linescnt": 5, "livets": )" +
             std::to_string(begun) + "}}}");
    Hear(TOM, "Another one!");
    Until([this] { return driver->Sees("Second/Way/On"); });
    EXPECT_EQ(driver->Text("Second/Way/Name"), "Iron Foxes");
    driver->Tap("Say/Send");
    UntilSeen("Well fought");
    EXPECT_EQ(ChatChannel::OfGuild(13).LastRead(), 0u);
    EXPECT_EQ(SentRequests(server, "logged/guild/addchat").back().Find("guild2_id")->Write(), "12");
}

/// Such as one of last season, which the game has never heard of.
TEST_F(GuildChat, ASharedLineOfAForgottenBattleOpensNothing) {
    server.With([](server::World& world) { world.AddChat(TOM, "4711,2,Tom,12", 3, 0, 0); });
    Open();
    Say("On my way");
    UntilSeen("On my way");
    driver->Tap("Line III needs you!");
    Until([this] { return driver->Sees("This battle is over"); });
    EXPECT_FALSE(driver->Sees("Panels/Battle"));
    EXPECT_TRUE(driver->Sees("Chat/Say/Text"));
}

TEST_F(GuildChat, WhatPlayersWriteCantDoHarm) {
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
        /// Empty where it is too long to be shown.
        std::string shown;
    } messages[] = {
        {"tags", "<b>bold</b> <link=\"file:///etc/passwd\">x</link>",
         "<b>bold</b> <link=\"file:///etc/passwd\">x</link>"},
        {"one long word", std::string(10'000, 'w'), ""},
        {"many lines", lines, ""},
        {"many accents", accents, ""},
        {"from right to left", "\xE2\x80\xAEmorf", ""},
        {"joined emoji", "👨‍👩‍👧‍👦🏳️‍🌈",
         "👨‍👩‍👧‍👦🏳️‍🌈"},
        {"control characters", "a\x01\x1B\x7F z", ""},
    };
    for (const auto& message : messages) {
        SCOPED_TRACE(message.what);
        Hear(TOM, message.text);
        Hear(CHLOE, std::string("After ") + message.what);
        UntilSeen(std::string("After ") + message.what);
        driver->Wait(0.5f);
        const auto rows = driver->FindAll("Messages/Message");
        ASSERT_GE(rows.size(), 2u);
        for (const engine::Node* const row : rows) EXPECT_LT(row->Size().y, 900);
        EXPECT_TRUE(message.shown.empty() || driver->Sees(message.shown));

        const std::string name = server::Json(message.text).Write();
        TellGame(R"({"guilds": {"11": {"members": {"1007": {"name": )" + name + "}}}}}");
        const auto isRenamed = [&] { return FindPerson(TOM).name == message.text; };
        Until(isRenamed);
        Hear(TOM, "I am " + std::string(message.what));
        UntilSeen("I am " + std::string(message.what));
        driver->Wait(0.5f);
        for (const engine::Node* const sender : driver->FindAll("Bubble/Sender"))
            EXPECT_LT(sender->Size().y, 45);
    }
}

TEST_F(GuildChat, LinksLeadToTheWebAndTapsElsewhereToTheMenu) {
    Open();
    Say("Last");
    UntilSeen("Last");
    Hear(TOM, "https://example.org/a?b=c");
    UntilSeen("https://example.org/a?b=c");
    driver->Wait(0.5f);
    driver->Tap("https://example.org/a?b=c");
    EXPECT_EQ(system->opened, std::vector<std::string>{"https://example.org/a?b=c"});

    driver->Tap("Last");
    driver->Tap("Menu/Copy");
    EXPECT_EQ(driver->Get<engine::Display>().ClipboardText(), "Last");
    driver->Tap("Last");
    driver->Tap("Menu/Translate");
    UntilSeen("(translated) Last");
}

}  // namespace
}  // namespace client
