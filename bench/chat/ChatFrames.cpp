// Measures how long the main thread works in the frames of the chat while the player scrolls, and when a new
// message arrives. The conversation has 500 messages in many languages, including long, translated and pinned
// ones. No frame may take more than 4 ms.

#include "bench/FrameTimes.h"
#include "client/core/PanelsManager.h"
#include "engine/core/Log.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Root.h"
#include "tests/client/chat/ChatOnDevice.h"

namespace client {
namespace {

using server::Json;

constexpr int MESSAGES = 500;
// Message keys count in nanoseconds, so seconds are multiplied by this. The product needs 64 bits.
constexpr std::int64_t SECOND = 1'000'000'000;

const std::string TEXTS[] = {
    "Who has energy left for the third one?",
    "Wir brauchen heute Abend alle am Hafen, sonst wird das nichts mehr mit dem dritten Außenposten!",
    "がんばりましょう！今夜は全員集合です。",
    "مرحبا بالجميع، من لديه طاقة؟",
    "ok",
    "Кто сегодня играет? Напишите в чат, пожалуйста.",
    "Merci @Wren 😄👍 https://example.org/plan?night=3",
    "Tonight we begin with the second outpost. Save your energy for the last hour, roll only when I write it "
    "here, "
    "and whoever has shields to spare stands in front. We did it last week, we'll do it again. And please, "
    "no more "
    "boats in the harbour, they are in everybody's way!",
    "오늘 밤에 만나요",
    "สวัสดีทุกคน",
};

class ChatFrames : public ChatOnDevice {
protected:
    static void ReceiveUpdate(const Json& update) {
        GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(
            {{framework::ReadTree<game::model::Root>(update.Write())}});
    }
    // Messages lie 100 seconds apart, beginning 90,000 seconds ago. Number 499 is therefore 40,100
    // seconds old, while number 1000 lies 10,000 seconds ahead and comes after everything sent
    // before it.
    static std::string Key(std::int64_t number) {
        return "_" + std::to_string((GameServices::GetCurrentTimestamp() - 90'000) * SECOND +
                                    number * 100 * SECOND);
    }
    // Every fiftieth message (49, 99, up to 499) has type 2 and is pinned for another 1000
    // seconds. As 49 % 10 is 9, these always carry the last of the ten texts.
    static Json Message(int i) {
        const bool isToAll = i % 50 == 49;
        return Json::Object({{"p", 1001 + i % 20},
                             {"msg", TEXTS[static_cast<std::size_t>(i) % std::size(TEXTS)]},
                             {"t", isToAll ? 2 : 0},
                             {"pin", isToAll ? GameServices::GetCurrentTimestamp() + 1000 : 0}});
    }
    // Repeats every 75 frames: press in frame 0, move in frames 0 to 14, let go in frame 15, then
    // leave the list alone. The first half of the 150 frames moves by 15 * 30 = 450 and the second
    // by -450, so a round doesn't add up to a drag in one direction.
    void Drag(int frame) {
        if (frame % 75 == 0) driver->Press("Own/View/List");
        if (frame % 75 == 15) driver->Release();
        if (frame % 75 < 15) driver->Move({0, frame < 75 ? 30.0f : -30.0f}, 0);
    }
};

TEST_F(ChatFrames, MeasuresScrollingAndNewMessages) {
    engine::log::SetEcho(false);
    Start();
    EnterHome();
    std::vector<Json::Member> chat, translations;
    for (int i = 0; i < MESSAGES; ++i) {
        chat.push_back({Key(i), Message(i)});
        // A quarter of the messages, 125 of 500, get the long English text as their translation.
        if (i % 4 == 2) translations.push_back({Key(i), Json::Object({{"msg", TEXTS[7]}})});
    }
    ReceiveUpdate(Json::Object({{"chat", Json::Object(std::move(chat))},
                                {"translated_chat", Json::Object(std::move(translations))}}));
    driver->Wait(1);
    Open();
    driver->Wait(2);

    ReportFrames(*driver, "scrolling", 15, 150, [this](int frame) { Drag(frame); });
    Say("To the end");
    UntilSeen("To the end");
    int number = 1000;
    ReportFrames(*driver, "a new message", 25, 40, [&](int frame) {
        // Braces evaluate from left to right, so the first round pairs Key(1000) with
        // Message(1001). Each of the 25 rounds needs a key of its own, or its message wouldn't be
        // new. None of the numbers up to 1025 yields a pinned message.
        if (frame == 0)
            ReceiveUpdate(Json::Object({{"chat", Json::Object({{Key(number), Message(++number)}})}}));
    });
}

}  // namespace
}  // namespace client
