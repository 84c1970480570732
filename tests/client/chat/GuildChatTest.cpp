#include "engine/canvas/InputField.h"
#include "game/model/Chat.h"
#include "game/model/Root.h"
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
