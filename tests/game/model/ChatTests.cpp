/*
 * Checks how chat messages, keyed by their time in nanoseconds, are split into channels, counted
 * as unread and cleaned up after a reconnect. The fixture holds five messages in mixed order,
 * labelled A to E by time, so a string such as "AB" shows both content and order. Further tests
 * read shared battles out of message texts and match translations to messages by time.
 */
#include "game/model/Chat.h"

#include "framework/databinding/Root.h"

namespace game::model {
namespace {

constexpr std::int64_t ME = 7;

// Joins the texts into one string, with "-" for a message without text. The entries themselves
// must not be null.
std::string Texts(const std::vector<Chat::Entry>& entries) {
    std::string texts;
    for (const auto& entry : entries) texts += ValueOf(entry->message).value_or("-");
    return texts;
}

class ChatTests : public testing::Test {
protected:
    // A nonzero "be" puts a message into the chat of that event, even if it also has "g2", as D
    // does. With "be" missing or 0, "g2" decides, so C belongs to 55.
    const std::shared_ptr<Chat> chat = framework::ReadTree<Chat>(R"({
        "_1700000003000000000":{"msg":"D","p":1,"g2":0,"be":9},
        "_1700000000999999999":{"msg":"A","p":1,"g2":0},
        "_1700000002000000000":{"msg":"C","p":1,"g2":55,"be":0},
        "_1700000001000000000":{"msg":"B","p":7,"g2":0},
        "_1700000004000000000":{"msg":"E","p":7,"be":9}})");
};

TEST_F(ChatTests, EachChatHasItsOwnMessagesInOrder) {
    const struct {
        Chat::Id guild;
        Chat::Id event;
        const char* texts;
        // The player's own messages never count as unread: B and E were sent by ME, which leaves
        // one each in "AB" and "DE".
        int unread;
    } CHANNELS[] = {{0, {}, "AB", 1}, {55, {}, "C", 1}, {{}, 9, "DE", 1}, {0, 9, "AB", 1}, {{}, {}, "", 0}};
    // If both a guild and an event are given, the guild is used. With neither, the result is empty
    // and the last message is null.
    for (const auto& c : CHANNELS) {
        const auto entries = chat->GetAll(c.guild, c.event);
        EXPECT_EQ(Texts(entries), c.texts);
        EXPECT_EQ(chat->GetLastMessage(c.guild, c.event), entries.empty() ? nullptr : entries.back());
        EXPECT_EQ(chat->GetUnreadMessagesCount(0, c.guild, c.event, ME), c.unread);
    }
    EXPECT_EQ(chat->GetAll(0, {})[0]->TimestampNano(), 1700000000999999999u);
    // The fraction .999999999 is cut off, not rounded up to the next second.
    EXPECT_EQ(chat->GetAll(0, {})[0]->TimestampSeconds(), 1700000000);
    EXPECT_EQ(Texts({chat->GetAnyLastMessage(0, 55)}), "C");
    // 56 has no messages, so the newest one of channel 0 is found instead.
    EXPECT_EQ(Texts({chat->GetAnyLastMessage({}, 56)}), "B");
}

// A missing marker leaves all messages from others unread: A, C and D make 3. Markers are compared
// to the nanosecond, so one that lies a single nanosecond before A still leaves A unread.
TEST_F(ChatTests, CountsMessagesNewerThanTheReadMarkers) {
    const auto count = [&](const Chat::ReadMarkers& guilds, Chat::Id guild, Chat::Id event) {
        return chat->GetAnyUnreadMessagesCount(guilds, {}, {}, guild, event, ME);
    };
    EXPECT_EQ(count({}, 55, 9), 3);
    EXPECT_EQ(count({}, 0, 0), 1);
    EXPECT_EQ(count({{0, 1700000000999999999}}, 55, {}), 1);
    EXPECT_EQ(count({{0, 1700000000999999998}, {55, 1700000002000000000}}, 55, {}), 1);
}

TEST_F(ChatTests, OldMessagesAreRemovedIfThereMayBeAGap) {
    const auto receive = [&](const char* messages) { chat->Update(*framework::ReadTree<Chat>(messages)); };
    // Messages received from here on are noted, and DropUnmentioned later compares them with the
    // known ones, channel by channel. Nothing is removed in between, because the update may come
    // in parts.
    chat->BeginMentions();
    receive(
        R"({"_1700000001000000000":{"msg":"B","p":7,"g2":0}, "_1700000005000000000":{"msg":"F","p":1,"g2":0},
             "_1700000006000000000":{"msg":"G","p":1,"g2":55}})");
    EXPECT_EQ(Texts(chat->GetAll(55, {})), "CG") << "the latest messages may not have arrived yet";
    // In channel 0 the known message B came again, so the history has no hole and even A, which
    // was not repeated, stays. In channel 55 only the new G came, so C is dropped.
    chat->DropUnmentioned();
    EXPECT_EQ(Texts(chat->GetAll(0, {})), "ABF") << "the known messages continue";
    EXPECT_EQ(Texts(chat->GetAll(55, {})), "G") << "there may be a gap before the new message";
    EXPECT_EQ(Texts(chat->GetAll({}, 9)), "DE") << "there are no new messages";

    // No new round of mentions was begun, so H is simply added. The pin refers to a time without a
    // message and must not create an empty one.
    receive(R"({"_1700000007000000000":{"msg":"H","p":1,"g2":55}, "_1600000000000000000":{"pin":0}})");
    EXPECT_EQ(Texts(chat->GetAll(55, {})), "GH") << "a later message is only added";
    EXPECT_EQ(Texts(chat->GetAll(0, {})), "ABF") << "the pin of an unknown message is ignored";
}

TEST_F(ChatTests, ReadsSharedBattleFromTheMessageText) {
    const struct {
        // The text is put into the JSON as it is, so it brings its own quotes, which also allows
        // null.
        const char* text;
        std::int64_t battle;
        std::int32_t line;
        std::int32_t shields;
        framework::Text name;
        std::int64_t guild;
    } CASES[] = {{R"("123,2,5,Ann,77")", 123, 2, 5, "Ann", 77},
                 {R"("123")", 123, 0, 0, std::nullopt, 0},
                 {R"("x, +1 ,5,,")", 0, 1, 5, "", 0},
                 {"null", 0, 0, 0, std::nullopt, 0}};
    for (const auto& c : CASES) {
        const auto entry = framework::ReadTree<ChatEntry>(std::string(R"({"msg":)") + c.text + "}");
        const auto info = entry->GetCritShareInfoMessage();
        EXPECT_EQ(
            std::tie(info.battleId, info.lineIndex, info.shieldsCount, info.sharedName, info.otherGuildId),
            std::tie(c.battle, c.line, c.shields, c.name, c.guild))
            << c.text;
    }
    // A shared line has no shield count, so the name is already the third field here, not the
    // fourth.
    const auto line = framework::ReadTree<ChatEntry>(R"({"msg":"5,1,Bo,9"})")->GetLineShareInfoMessage();
    EXPECT_EQ(line.sharedName, "Bo");
    EXPECT_EQ(line.otherGuildId, 9);
}

TEST_F(ChatTests, TranslationsAreFoundByTime) {
    const auto translated =
        framework::ReadTree<TranslatedChat>(R"({"_1700000002000000000":{"msg":"Hallo"}})");
    // The lookup uses the time of the original message. C was sent at the same nanosecond as the
    // translation, and B has no match.
    EXPECT_EQ(ValueOf(translated->GetTranslated(*chat->GetLastMessage(55, {}))->message), "Hallo");
    EXPECT_EQ(translated->GetTranslated(*chat->GetLastMessage(0, {})), nullptr);
}

}  // namespace
}  // namespace game::model
