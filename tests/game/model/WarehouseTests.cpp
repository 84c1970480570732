/*
 * Drives the data warehouse frame by frame and compares the exact order of its callbacks. Receive
 * hands over a server message, and Frame runs one tick and returns what the fixture recorded
 * meanwhile. One frame merges the updates and sends the replies, and the next one raises the
 * events. The texts include the energy at the moment of the call, which reveals whether a callback
 * ran before or after a merge.
 */
#include "framework/core/Format.h"
#include "game/model/BattleMove.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace game::model {
namespace {

using framework::IEventListener;
using framework::SafeFormat;
using Lines = framework::Lines;

// Listens to everything the warehouse reports and writes it into one list, so the order between
// different kinds of callbacks can be checked too.
class WarehouseTest : public framework::ServicesFixture,
                      public IDataUpdateListener,
                      public IEventListener<Player>,
                      public IEventListener<ReqId>,
                      public IEventListener<Error>,
                      public IEventListener<framework::Primitive<std::int32_t>>,
                      public IEventListener<GameStateEventData> {
public:
    // Must be public: the tests are derived classes, and C++ doesn't let them form a pointer to a
    // protected member through the base class name.
    void Fail() { throw std::runtime_error("bad merge"); }

protected:
    WarehouseTest() {
        // The locator has to exist before its events hub and logger are used below.
        Create();
        framework::EventsHub& hub = locator->EventsHub();
        hub.Subscribe<Player>(this);
        hub.Subscribe<ReqId>(this);
        hub.Subscribe<Error>(this);
        hub.Subscribe<framework::Primitive<std::int32_t>>(this);
        hub.Subscribe<GameStateEventData>(this);
        warehouse.emplace();
        warehouse->Initialize(this, locator->Logger(), [this](const NetworkResponseArrived& response) {
            // The call is recorded before the exception is thrown, so a failing callback still
            // appears in the list.
            calls.push_back(SafeFormat("reply {0} {1}, energy {2}", response.reqId,
                                       response.success ? "ok" : "failed", Energy()));
            if (response.reqId == badCallback) throw std::runtime_error("bad callback");
        });
    }

    /// Passes one message from the server with these updates to the warehouse.
    void Receive(std::initializer_list<std::string_view> parts) {
        // Each part becomes an update of its own within a single response.
        NetworkResponse response;
        for (const std::string_view part : parts)
            response.dataUpdates.push_back(framework::ReadTree<Root>(part));
        warehouse->OnNetworkDataReceived(std::move(response));
    }
    // Returns the calls and empties the list, so each frame is compared on its own.
    Lines Frame() {
        locator->Tick();
        return std::exchange(calls, {});
    }
    // The -1 means that there is no player node yet, unlike 0, which is what a cleared player
    // gives.
    std::int64_t Energy() const {
        const auto& player = warehouse->Data().player;
        return player ? ValueOf(player->energy) : -1;
    }

    // Runs before the update is merged, so the energy recorded here is the old one.
    void OnDataUpdate(Root& update, Root&) override {
        if (update.player) calls.push_back(SafeFormat("before, energy {0}", Energy()));
    }
    void OnEvent(const Player&) override { calls.push_back(SafeFormat("player, energy {0}", Energy())); }
    void OnEvent(const ReqId&) override { calls.emplace_back("req_id"); }
    void OnEvent(const Error& error) override { calls.push_back("error " + error.Value().value_or("")); }
    void OnEvent(const framework::Primitive<std::int32_t>& flag) override {
        calls.push_back(SafeFormat("flag {0}", flag.Value()));
    }
    void OnEvent(const GameStateEventData& state) override { calls.push_back(state.ToString()); }

    std::optional<GameDataWarehouse> warehouse;
    Lines calls;
    // No test uses -1 as a request id, so by default no callback throws.
    std::int32_t badCallback = -1;
};

TEST_F(WarehouseTest, MergesThenReportsAndRaisesEventsInTheNextFrame) {
    Receive({R"({"player": {"en": 10}, "req_id": 5})", R"({"req_id": 6, "player": {"en": 7}})"});
    Receive({R"({"req_id": 7, "error": "too poor"})", R"({"unheard of": 1})", R"({"error": "", "req_id": 0})",
             R"({"invitation_exists": 2, "application_sent": 1})"});
    // All updates are merged before the first reply, so request 5 already reports the energy 7 of
    // the second update. An update without a request id is reported with 0.
    EXPECT_EQ(Frame(),
              (Lines{"before, energy -1", "before, energy 10", "reply 5 ok, energy 7", "reply 6 ok, energy 7",
                     "reply 7 failed, energy 7", "reply 0 ok, energy 7", "reply 0 ok, energy 7"}));
    // Several updates of a node lead to one event with the final state: one for the player and one
    // for req_id, although both were sent repeatedly.
    EXPECT_EQ(Frame(),
              (Lines{"State: Critical Error: too poor", "req_id", "player, energy 7", "error ", "flag 1"}));
    TakeLines();
    EXPECT_EQ(Frame(), Lines());
    EXPECT_EQ(TakeLines(), Lines()) << "a frame without updates logs nothing";
}

TEST_F(WarehouseTest, ExceptionFailsOnlyItsOwnResponse) {
    tests::ExpectExceptions();
    // The first frame merges the player and the second raises its event, so nothing from this
    // setup is left for the comparisons below.
    Receive({R"({"player": {"en": 1}})"});
    Frame();
    Frame();
    // Throws in the middle of the merge, after the energy has changed. Request 1 therefore fails
    // although the energy is already 2.
    warehouse->Data().player->energy->afterUpdateEvent.Subscribe<&WarehouseTest::Fail>(this);
    badCallback = 2;
    // The first update fails while merging and the second in its callback. The third must still be
    // handled as usual.
    Receive({R"({"player": {"en": 2}, "req_id": 1})", R"({"req_id": 2})", R"({"req_id": 3})"});
    EXPECT_EQ(Frame(), (Lines{"before, energy 1", "reply 1 failed, energy 2", "reply 2 ok, energy 2",
                              "reply 3 ok, energy 2"}));
    // The player's merge was interrupted, so no player event follows, while the event for req_id
    // is still raised.
    EXPECT_EQ(Frame(), (Lines{"req_id"}));
}

TEST_F(WarehouseTest, ClearAllDataKeepsNodesAndDropsPendingResponses) {
    Receive({R"({"player": {"en": 3}, "login": {"id": 1, "token": "secret"}})"});
    Frame();
    EXPECT_NE(warehouse->DumpData().find("\"en\":3"), std::string::npos);
    // The dump shows the player's data but must leave out the login token.
    EXPECT_EQ(warehouse->DumpData().find("secret"), std::string::npos);

    const Player* const player = warehouse->Data().player.get();
    // No frame runs between this message and the clearing, so it is still pending and must be
    // dropped.
    Receive({R"({"player": {"en": 4}})"});
    warehouse->ClearAllData();
    Frame();
    // Clearing empties the node but keeps the object, so pointers held elsewhere stay valid. An
    // energy of 0 shows that the pending 4 wasn't merged later.
    EXPECT_EQ(warehouse->Data().player.get(), player);
    EXPECT_EQ(Energy(), 0);
    EXPECT_NO_THROW(engine::Json::Parse(warehouse->DumpData()));
}

TEST_F(WarehouseTest, RollAndLevelUpOfOneUpdateAreLinked) {
    Root& data = warehouse->Data();
    Receive({R"({"move": {}, "levelup_rewards": {}})"});
    Frame();
    // Both nodes came in the same update, so each one notes the presence of the other.
    EXPECT_TRUE(data.battleMove->wasLevelUp);
    EXPECT_TRUE(data.levelUpRewards->wasBattleMove);
    Receive({R"({"move": {}})"});
    Frame();
    // The new move arrived without a level-up and resets its own flag. The level-up wasn't part of
    // this update and keeps its old one.
    EXPECT_FALSE(data.battleMove->wasLevelUp);
    EXPECT_TRUE(data.levelUpRewards->wasBattleMove);
}

}  // namespace
}  // namespace game::model
