/*
 * Tests the mailbox on a simulated device against a test server. The fixture signs in, opens the
 * gifts panel and waits until the gifts are listed. The tests then change the server's data or its
 * responses, tap in the panel and poll with `Until`, because answers and animations take several
 * frames. What the player sees is read from the rows, and what was really requested from the
 * server's record of requests.
 */
#include "client/core/PanelPicture.h"
#include "engine/canvas/Label.h"
#include "engine/render/View.h"
#include "game/model/Gifts.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using game::model::Root;

/// Wren's mailbox: energy from Mira, experience from Saoirse, energy and attack points from Chloé, and two
/// notices.
class MailboxTest : public GameOnDevice {
protected:
    MailboxTest() {
        Start();
        EnterHome();
        driver->Tap("Content/Gifts");
        Until([this] { return driver->Sees("Panels/Gifts") && driver->Sees("Mira"); });
        driver->Wait(0.6f);
    }

    // The rows are searched anew on each call, because collected and new gifts change both their
    // number and their order. An index without a row throws.
    engine::Node* Row(std::size_t index) { return Rows().at(index); }
    std::vector<engine::Node*> Rows() { return driver->FindAll("Gifts/List/Content/Gift"); }
    void Collect(std::size_t index) { driver->Tap(*Row(index)->Find("Ways/Collect")); }
    // Returns the ids in the order of the requests, so a gift that was requested twice appears
    // twice.
    std::vector<std::int64_t> Collected() const {
        std::vector<std::int64_t> gifts;
        for (const server::Json& request : SentRequests(server, "logged/player/collectgift"))
            gifts.push_back(server::Number(server::At(request, {"gift_id"})));
        return gifts;
    }
    static std::int64_t Energy() { return GameServices::Data(&Root::player, &game::model::Player::energy); }
};

TEST_F(MailboxTest, DoubleTapCollectsOnlyTheTappedGift) {
    ASSERT_EQ(Rows().size(), 5u);
    const std::int64_t before = Energy();
    const float first = Row(0)->WorldPosition().y;
    server.OverrideResponse("logged/player/collectgift", {.delay = std::chrono::milliseconds(150)});
    // The position is stored before the tap, because the row it belongs to is gone by the time of
    // the second tap.
    const engine::Vec2 finger =
        engine::View::Main().ToScreen(Row(0)->Find("Ways/Collect/Content")->WorldPosition());
    Collect(0);
    Until([this] { return Rows().size() == 4u; });
    // World positions grow upwards. Right after the removal the next gift is still more than 100
    // units below the first place, and 0.3 seconds later it has reached it.
    EXPECT_LT(Row(0)->WorldPosition().y, first - 100) << "the next gift moves up smoothly";
    driver->Wait(0.3f);
    EXPECT_FLOAT_EQ(Row(0)->WorldPosition().y, first);
    // The next gift is at this position now, but the player didn't want to collect it.
    driver->TapAt(finger);
    Until([&] { return Energy() >= before + 15; });
    EXPECT_EQ(Collected(), std::vector<std::int64_t>{301});
    Until([&] { return driver->Sees(std::to_string(Energy()) + "/100"); });
    EXPECT_EQ(Rows().size(), 4u);
}

TEST_F(MailboxTest, CountersIncludeLevelRewardsOnlyAfterTheyAreCollected) {
    const auto purse = [this] {
        return driver->Text("TopBar/Bar/Energy") + " " + driver->Text("TopBar/Bar/Gems");
    };
    // The next gift brings a new level.
    Happen("xp", 1700);
    Collect(1);
    Until([this] { return driver->Sees("LevelUp/Content/Collect"); });
    driver->Wait(3);
    // The level's reward is 10 energy and 5 gems, as the later values 84 and 1 285 show. While its
    // window is open, the counters must leave it out, although the gift itself is already
    // collected.
    EXPECT_EQ(purse(), "74/100 1 280");
    driver->Tap("LevelUp/Content/Collect");
    driver->Wait(3);
    EXPECT_EQ(purse(), "84/100 1 285");
}

TEST_F(MailboxTest, MailboxIsEmptyAfterTheLastGiftEvenWithoutAnUpdate) {
    // Deletes four of the five gifts, so that only 301 is left in row 0.
    SimulateUpdate(
        R"({"gifts": {"302": {"del": 1}, "303": {"del": 1}, "305": {"del": 1}, "306": {"del": 1}}})");
    Until([this] { return Rows().size() == 1u; });
    // The server keeps silent, and the test answers with a bare status once the request has
    // arrived. No update deletes the gift, so the client has to remove it on its own.
    server.OverrideResponse("logged/player/collectgift", {.isSilent = true});
    Collect(0);
    Until([this] { return Collected().size() == 1; });
    SendStatus(server, "logged/player/collectgift");
    Until([this] { return driver->Sees("Gifts/Nothing") && Rows().empty(); });
}

TEST_F(MailboxTest, MailboxIsNotCalledEmptyBeforeTheServerHasSentIt) {
    // The mailbox is in this state after a restart.
    const auto& gifts = GameServices::Data()->gifts;
    // An empty list alone doesn't mean that there are no gifts. Only the update with an empty
    // `gifts` object below tells the client so, and then the message may appear.
    gifts->Clear();
    game::model::RaiseEvent(gifts);
    Until([this] { return Rows().empty(); });
    EXPECT_FALSE(driver->Sees("Gifts/Nothing"));
    SimulateUpdate(R"({"gifts": {}})");
    Until([this] { return driver->Sees("Gifts/Nothing"); });
}

TEST_F(MailboxTest, NewGiftFillsTheGapOfACollectedOne) {
    const float second = Row(1)->WorldPosition().y;
    Collect(1);
    Until([this] { return Rows().size() == 4u; });
    Happen("gift", 1);
    Until([this] { return Rows().size() == 5u; }, 0);
    // Row 1 now holds another gift than at the start. It has to be at the old place even though
    // the list grew right after a removal.
    EXPECT_FLOAT_EQ(Row(1)->WorldPosition().y, second);
}

TEST_F(MailboxTest, GiftCanBeCollectedAgainAfterARefusal) {
    const auto age = [this] { return Row(0)->Find("Time")->GetInChildren<engine::Label>()->Text(); };
    const std::string before = age();
    // The response is held back, so the request stays pending until `RespondNormally`. The row may
    // not change in this time, and its age label is compared to detect that.
    server.OverrideResponse("logged/player/collectgift", {.isHeld = true, .error = "not now"});
    Collect(0);
    driver->Wait(1.5f);
    EXPECT_EQ(age(), before) << "the row stays the same while the request is pending";
    Until([this] { return Collected().size() == 1; });
    server.RespondNormally();
    Until([this] { return driver->Sees("Mira"); });
    driver->Wait(3);
    Collect(0);
    Until([this] { return !driver->Sees("Mira"); });
    // The first 301 is the refused request and the second one the retry.
    EXPECT_EQ(Collected(), (std::vector<std::int64_t>{301, 301}));
}

TEST_F(MailboxTest, MailboxIsEmptyAfterTheLastGiftExpires) {
    // Gift 307 expires 5 seconds from now and replaces all others. It has to be listed first, and
    // the empty message must then appear without another update.
    const std::string soon = std::to_string(GameServices::GetCurrentTimestamp() + 5);
    SimulateUpdate(R"({"gifts": {"301": {"del": 1}, "302": {"del": 1}, "303": {"del": 1}, "305": {"del": 1},
        "306": {"del": 1}, "307": {"sender": 1002, "type": 2, "cnt": 15, "layout": 1, "ts": 1, "expts": )" +
                   soon + "}}}");
    Until([this] { return Rows().size() == 1u; });
    EXPECT_FALSE(driver->Sees("Gifts/Nothing"));
    Until([this] { return driver->Sees("Gifts/Nothing"); });
}

TEST_F(MailboxTest, ProfileOfANamelessSenderIsRequestedOnce) {
    using server::Json;
    server.With([](server::World& world) {
        const Json nameless = Json::Object({{"1999", Json::Object({{"name", ""}, {"lvl", 3}})}});
        // The predicate selects no player, so the change stays on the server. The client knows
        // nothing about the sender when the gift arrives and has to ask for the profile.
        world.Change(Json::Object({{"pinfo", nameless}}), [](const server::Player&) { return false; });
        world.AddGift(WREN, Json::Object({{"sender", 1999}, {"type", 2}, {"cnt", 5}, {"layout", 1}}));
    });
    const auto requests = [this] { return Sent("logged/player/getprofile"); };
    Until([&] { return requests() > 0; });
    // Lets more than 200 polls pass after the first request, because a client that asks again for
    // an empty name would do so in this time.
    const auto isQuiet = [frames = 0]() mutable { return ++frames > 200; };
    Until(isQuiet);
    EXPECT_EQ(requests(), 1u);
}

TEST_F(MailboxTest, AttackPointsAreUsedOnlyWhenThePlayerConfirms) {
    Collect(2);
    Until([this] { return driver->Sees("UseAttackPoints/Window/Content/Use"); });
    driver->Wait(0.6f);
    EXPECT_TRUE(driver->Sees("Iron Foxes"));
    driver->Tap("UseAttackPoints/Window/Close");
    driver->Wait(0.6f);
    EXPECT_TRUE(Collected().empty());

    Collect(2);
    driver->Wait(0.6f);
    // Meanwhile another gift arrives, and all rows move.
    Happen("gift");
    // The new gift shifts the rows while the window is open. The confirmation must still send 303,
    // the gift that was tapped, and not whatever is in row 2 now.
    Until([this] { return Rows().size() == 6u; });
    driver->Tap("UseAttackPoints/Window/Content/Use");
    Until([this] { return !Collected().empty(); });
    EXPECT_EQ(Collected(), std::vector<std::int64_t>{303});
}

}  // namespace
}  // namespace client
