#include "engine/canvas/InputField.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

constexpr std::int64_t TOM = 1007;

class GuildChat : public GameOnDevice {
protected:
    GuildChat() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void Open() {
        Start();
        EnterHome();
        GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
        driver->Tap("ChatNotifier");
        Until([this] { return driver->Sees("Chat/Say/Text"); });
        driver->Wait(0.5f);
    }
    void Say(std::int64_t who, const std::string& text, int type = 0) {
        server.With([&](server::World& world) { world.AddChat(who, text, type, 0, 0); });
    }
};

TEST_F(GuildChat, WhoeverWritesIsTakenToTheEndAndFollowsTheConversation) {
    Open();
    EXPECT_TRUE(driver->Sees("Harbour is quiet. Too quiet.")) << "nothing has been read before";
    EXPECT_FALSE(driver->Sees("Nell, roll! Every die counts."));

    driver->Tap("Say/Text");
    driver->Type("Good evening");
    driver->Tap("Say/Send");
    Until([this] { return driver->Sees("Good evening"); });
    EXPECT_TRUE(driver->Find<engine::InputField>("Say/Text").Text().empty());
    Say(TOM, "There you are");
    Until([this] { return driver->Sees("There you are"); });
}

}  // namespace
}  // namespace client
