/*
 * Rolls dice in the running client while the server answers late, badly or not at all, and while
 * the player leaves, returns or opens other panels. A test first sets up the response and the
 * faces, then rolls, and then waits for one of three stages: the request on the server, battleMove
 * in the game's data, or the result on the screen. The moment at which a test interferes lies
 * between two of these stages, so the order of the waits matters. Many tests end with
 * ExpectAllIsWell, whose additional roll shows that nothing has remained stuck.
 */
#include "client/battle/TrainingDicesController.h"
#include "client/core/BattlePanelConfig.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/GuildBattle.h"
#include "engine/audio/AudioEmitter.h"
#include "game/model/BattleLog.h"
#include "tests/client/battle/DiceFixture.h"

namespace client {
namespace {

using namespace std::chrono_literals;

/// Notices when the dice show a result.
struct ResultListener : framework::WeakTarget, framework::Listens<ShowRollResultEventData> {
    // Listens as long as the object lives, so create it before the roll. The flag stays set after
    // the first result; a test that rolls repeatedly has to clear it.
    ResultListener() { Listen(this); }
    ~ResultListener() { StopListening(this); }
    void OnEvent(const ShowRollResultEventData&) override { isShown = true; }
    bool isShown = false;
};

class DiceTest : public DiceFixture {
protected:
    // Needs a boss event that is running at the current time, as its id opens the panel.
    void OpenBossEvent() {
        const auto boss = GameServices::Data(&game::model::Root::battleLog)
                              ->GetCurrentBossEvent(GameServices::GetCurrentTimestamp());
        PanelsManager::Show(PanelType::BossEvent, BossEventPanelConfig{.bossEventId = boss.value()});
        Until([this] { return driver->Sees("BossEvent/Content/Standing"); });
    }
    /// Goes home as soon as the server has received the roll.
    void RollAndLeave() {
        const std::size_t rolls = Rolls();
        Roll();
        // Without this wait the player could be gone before the request is sent, and the response
        // would no longer be a late one.
        AwaitRolls(rolls + 1);
        driver->Tap("BottomMenu/Home");
        WaitFor(PanelType::Main);
    }
    /// Leaves the battle during a roll, returns and rolls again. Both results arrive later.
    void ReturnAndRollAgain(const std::array<int, 3>& first, const std::array<int, 3>& second) {
        // The delay covers both rolls and leaves time to go home and return, so the second roll
        // starts while the first is still unanswered. The method returns right after the second
        // press, and callers wait for whatever they need.
        server.OverrideResponse("logged/battle/move", {.delay = 1500ms, .times = 2});
        NextRolls({first, second});
        RollAndLeave();
        EnterBattle();
        Roll();
    }
    // Expects the gift panel to be open and returns after it has closed. A card has to be chosen
    // before the gift can be sent.
    void SendGift() {
        WaitSlowly(1);
        driver->Tap("First/Card");
        WaitSlowly(0.5f);
        driver->Tap("First/Send");
        Until([] { return !Shown(PanelType::GiftSend); });
        WaitSlowly(1);
    }
    /// Rolls for a gift while the game still waits for energy that the server has already refilled.
    void RollWithRefilledEnergy() {
        ChangePlayer(R"({"player": {"en": 0}, "shop_promo": {"4": 1}})");
        // The game must have seen the zero before the server's clock moves on. Otherwise both
        // sides would agree about the energy, and the roll would be an ordinary one.
        Until([] { return ValueOf(Player().energy) == 0; });
        WaitSlowly(1);
        // The game doesn't know about the next point of energy until the response arrives.
        server.With([](server::World& world) { world.Advance(305); });
        NextRolls({{GIFT, GIFT, GIFT}});
        Roll();
    }
};

TEST_F(DiceTest, LandOnTheServersFacesDespiteADelay) {
    for (const auto delay : {0ms, 200ms, 2000ms}) {
        SCOPED_TRACE(delay.count());
        server.OverrideResponse("logged/battle/move", {.delay = delay});
        NextRolls({{SHIELD, SHIELD, SHIELD}});
        // Taken before the roll, because it serves twice: the data must rise above it, and the top
        // bar must still show it while the dice roll.
        const std::int32_t shields = ValueOf(Player().shields);
        Roll();
        // Even a response without delay must not put the result on the screen within one frame.
        driver->Step();
        EXPECT_FALSE(ShowsResult());
        // The response may take two seconds, so wait for it and not for a fixed time.
        Until([&] { return ValueOf(Player().shields) > shields; });
        WaitSlowly(0.5f);
        // The data already has the new number here, but the bar holds the old one back until the
        // dice have landed, so that it doesn't give the result away. ExpectAllIsWell checks later
        // that the bar has caught up.
        EXPECT_EQ(driver->Text("TopBar/Bar/Shields"), std::to_string(shields))
            << "the dice are still rolling";
        Until([this] { return ShowsResult(); });
        for (const char* const die : {"First", "Second", "Third"})
            EXPECT_TRUE(Shows(die, "icons/dice_shield")) << die;
        ExpectAllIsWell("after a shield");
    }
}

TEST_F(DiceTest, StayInTheAirUntilADelayedResultArrives) {
    const std::int64_t energy = ValueOf(Player().energy);
    // A bare response confirms the roll without telling its result.
    server.OverrideResponse("logged/battle/move", {.isBare = true});
    Roll();
    AwaitRolls(1);
    WaitSlowly(3);
    EXPECT_FALSE(driver->Find("Dice/First").Find("Body/Face")->IsActive());
    // The point of energy is spent although the result is still unknown.
    EXPECT_EQ(ValueOf(Player().energy), energy - 1);
    // The result follows in a message of its own and must end the same roll.
    server.SendRaw(R"({"move": {"slots": [6, 6, 6], "type": 6, "val": 1}})");
    Until([this] { return ShowsResult(); });
    EXPECT_TRUE(Shows("First", "icons/dice_shield"));
}

TEST_F(DiceTest, ShowTheOldFacesUntilTheyAreThrown) {
    // No die keeps its face in this roll: the first, for example, goes from attack to gift. A face
    // that changes too early or not at all is therefore noticed.
    const struct {
        const char* name;
        const char* before;
        const char* after;
    } dice[] = {{"First", "icons/dice_attack", "icons/dice_gift"},
                {"Second", "icons/dice_shield", "icons/dice_energy"},
                {"Third", "icons/dice_gift", "icons/dice_attack"}};
    NextRolls({{GIFT, ENERGY, ATTACK}});
    Roll();
    // The response arrives before the dice have been thrown.
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; }, 0);
    driver->Step(2, 0);
    for (const auto& die : dice) {
        SCOPED_TRACE(die.name);
        const engine::Node& face = *driver->Find(std::string("Dice/") + die.name).Find("Body/Face");
        EXPECT_TRUE(face.IsActive());
        // A die hides its face when it is thrown, which ends the loop. Until then each frame must
        // show the old face, although the game already knows the new one.
        for (; face.IsActive(); driver->Step()) EXPECT_TRUE(Shows(die.name, die.before));
    }
    for (const auto& die : dice) {
        SCOPED_TRACE(die.name);
        // The first loop has run until the last die was thrown, so an earlier die may have its
        // face back already. In that case there is nothing to wait for.
        const engine::Node& face = *driver->Find(std::string("Dice/") + die.name).Find("Body/Face");
        while (!face.IsActive()) driver->Step();
        EXPECT_TRUE(Shows(die.name, die.after));
    }
}

TEST_F(DiceTest, MakeASoundEachTimeTheyTouchTheTray) {
    // Keeps the height and direction of the previous frame, as a touch can only be recognised by
    // comparing two frames.
    struct Die {
        const engine::Node& body;
        std::vector<engine::AudioEmitter*> sounds;
        float height = 0;
        bool isFalling = false;
        int touches = 0;
    };
    std::vector<Die> dice;
    for (const std::string name : {"First", "Second", "Third"}) {
        engine::Node& die = driver->Find("Dice/" + name);
        dice.push_back({*die.Find("Body"), die.GetAllInChildren<engine::AudioEmitter>(true)});
        // The suspense sound isn't caused by a touch. If it stayed in the list, it could be
        // playing at the right moment and hide a missing sound.
        std::erase_if(dice.back().sounds, [](const auto* sound) { return sound->EventName() == "suspense"; });
    }
    NextRolls({{SHIELD, SHIELD, SHIELD}});
    Roll();
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; }, 0);
    for (int frame = 0; frame < 240; ++frame) {
        driver->Step();
        for (Die& die : dice) {
            const float height = die.body.AnchoredPosition().y;
            // A touch is the end of a fall, either at the ground or where the die turns upwards
            // between two frames. Heights of 40, 12 and 30 count once, at 30. Heights of 40, 12, 0
            // and 15 also count once, at 0: the next frame starts from 0, which the check for a
            // positive height excludes.
            if (die.isFalling && die.height > 0 && (height <= 0 || height > die.height)) {
                ++die.touches;
                EXPECT_TRUE(std::ranges::any_of(die.sounds, &engine::AudioEmitter::IsPlaying)) << frame;
            }
            // Update the direction before the height, since it is derived from the old height.
            die.isFalling = height < die.height;
            die.height = height;
        }
    }
    // Each die lands and bounces after the throw, and again when they celebrate. The third one leaps once
    // more.
    EXPECT_EQ(dice[0].touches, 4);
    EXPECT_EQ(dice[2].touches, 5);
}

TEST_F(DiceTest, DrumRollStopsWhenThePlayerLeaves) {
    const engine::Node& die = driver->Find("Dice/Third");
    const auto& drumRoll = *die.Get<engine::AudioEmitter>();
    NextRolls({{SHIELD, SHIELD, GIFT}});
    Roll();
    // Leave only once the sound is playing, or the last check would pass without a drum roll.
    Until([&] { return drumRoll.IsPlaying(); });
    PanelsManager::Show(PanelType::Main);
    // The panel takes a while to disappear, and the sound has to be silent by the time the die is
    // inactive.
    Until([&] { return !die.IsActive(); });
    EXPECT_FALSE(drumRoll.IsPlaying());
}

TEST_F(DiceTest, ShowTheResultIfTheScreenIsReopenedDuringARoll) {
    engine::Node& table = driver->Find("Dice");
    NextRolls({{GIFT, ENERGY, ATTACK}, {SHIELD, GIFT, XP}});
    Roll();
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; }, 0);
    // Far enough into the roll to interrupt it, with the response already in the game's data.
    driver->Step(20);
    table.SetActive(false);
    driver->Step();
    table.SetActive(true);
    // A single frame has to be enough: on return the dice show their final faces and don't repeat
    // the throw.
    driver->Step();
    EXPECT_TRUE(Shows("First", "icons/dice_gift"));
    EXPECT_TRUE(Shows("Second", "icons/dice_energy"));
    EXPECT_TRUE(Shows("Third", "icons/dice_attack"));

    // The response arrives after the player has left.
    WaitSlowly(2);
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    // battleMove still holds the first roll, so a check for null would succeed at once. Only a
    // changed update number proves that the second response has arrived.
    const std::int32_t before = GameServices::Data(&game::model::Root::battleMove)->UpdateNumber();
    Roll();
    AwaitRolls(2);
    // The request has to be on the server before the table is hidden, and the response is released
    // only afterwards. The dice therefore learn the result while they are inactive.
    table.SetActive(false);
    server.RespondNormally();
    Until([before] { return GameServices::Data(&game::model::Root::battleMove)->UpdateNumber() != before; });
    table.SetActive(true);
    driver->Step();
    EXPECT_TRUE(Shows("First", "icons/dice_shield"));
    EXPECT_TRUE(Shows("Second", "icons/dice_gift"));
    EXPECT_TRUE(Shows("Third", "icons/dice_xp"));
}

TEST_F(DiceTest, NextRollCanStartBeforeThePreviousResultIsAnnounced) {
    NextRolls({{ENERGY, ENERGY, ENERGY}, {ATTACK, XP, SHIELD}, {ATTACK, XP, SHIELD}});
    // Presses the button again after each sixtieth of a second, so that a new roll starts as soon
    // as the dice allow it. Presses that come too early send nothing, which is why the loop counts
    // requests and not presses.
    while (Rolls() < 3) {
        Roll();
        WaitSlowly(1 / 60.f);
    }
    // The third roll has been sent by now, so what is visible is the result of an earlier one. It
    // must still be there after 0.1 s and be gone after 0.6 s.
    WaitSlowly(0.1f);
    EXPECT_TRUE(ShowsResult()) << "players who roll quickly want to see it, too";
    WaitSlowly(0.5f);
    EXPECT_FALSE(ShowsResult()) << "the next dice are about to land";
    ExpectAllIsWell("after quick rolls");
}

TEST_F(DiceTest, LateResultIsNotShownInAnotherFight) {
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    NextRolls({{ATTACK, XP, ATTACK}, {ATTACK, XP, SHIELD}});
    Roll();
    AwaitRolls(1);
    driver->Tap("BottomMenu/Home");
    OpenBossEvent();
    server.RespondNormally();
    // First make sure that the late response has reached the game. Only then do the two seconds
    // without a result mean anything.
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; });
    WaitSlowly(2);
    EXPECT_FALSE(ShowsResult());
    // The late roll ends with an attack, so the gift on the third die shows that it hasn't been
    // applied to this table.
    EXPECT_TRUE(Shows("Third", "icons/dice_gift")) << "the boss event's dice haven't been thrown";
    Roll();
    Until([this] { return ShowsResult(); });
}

TEST_F(DiceTest, RefusalInAnotherFightDoesNotStopTheDice) {
    // Counts only the events that report an error, since the same event type carries other actions
    // as well.
    struct Failures : framework::WeakTarget, framework::Listens<DiceRollEventData> {
        Failures() { Listen(this); }
        ~Failures() { StopListening(this); }
        void OnEvent(const DiceRollEventData& roll) override {
            if (roll.action == DiceRollEventData::ActionType::Error) ++count;
        }
        int count = 0;
    } failures;
    // The refusal concerns only the request of the battle. The boss event sends a different one,
    // which is answered normally.
    server.OverrideResponse("logged/battle/move", {.isHeld = true, .error = "not now"});
    Roll();
    AwaitRolls(1);
    driver->Tap("BottomMenu/Home");
    OpenBossEvent();
    WaitSlowly(0.5f);
    Roll();
    // The refusal has to arrive while the dice of the boss event are in the air, so it is released
    // shortly after their throw.
    WaitSlowly(0.1f);
    server.RespondNormally();
    Until([this] { return ShowsResult(); });
    EXPECT_EQ(failures.count, 0) << "the dice in the boss event have stopped";
    WaitSlowly(1);
    Roll();
    // The first request is the roll during which the refusal arrived, the second shows that the
    // button still works.
    Until([this] { return Sent("logged/bossevent/move") == 2; });
}

TEST_F(DiceTest, LateGiftIsNotShownOnAnotherLineButCanBeSent) {
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    NextRolls({{GIFT, GIFT, GIFT}});
    RollAndLeave();
    const GuildBattle fight = GuildBattle::Find();
    // Opens the neighbouring line of the same battle, so the late result belongs to the right
    // battle but to the wrong dice.
    PanelsManager::Show(PanelType::Battle,
                        BattlePanelConfig{.battleId = fight.battle->id, .line = fight.line + 1});
    WaitFor(PanelType::Battle);
    server.RespondNormally();
    Until([] { return Shown(PanelType::GiftSend); });
    EXPECT_FALSE(ShowsResult());
    // The late roll would have turned this die to a gift.
    EXPECT_TRUE(Shows("First", "icons/dice_attack")) << "these dice haven't been thrown";
    SendGift();
    EXPECT_EQ(Sent("logged/battle/sendgift"), 1u);
    ExpectAllIsWell("after a gift from another line");
}

TEST_F(DiceTest, GiftOfEitherRollIsNotLostIfThePlayerReturnsAndRollsAgain) {
    const std::array gift = {GIFT, GIFT, GIFT};
    const std::array points = {ATTACK, XP, ATTACK};
    // Tries both orders, because the gift can be in the roll that was left behind or in the one
    // that followed it.
    for (const auto& [first, second] : {std::pair(points, gift), std::pair(gift, points)}) {
        const std::size_t rolls = Rolls();
        ReturnAndRollAgain(first, second);
        // Rolls keep counting through both passes: the first waits for two requests, the second
        // for four.
        AwaitRolls(rolls + 2);
        Until([] { return Shown(PanelType::GiftSend); });
        // Gives the other roll time to show its result. The gift panel must still be open
        // afterwards, or SendGift fails.
        WaitSlowly(3);
        SendGift();
    }
}

TEST_F(DiceTest, GiftIsNotLostIfThePlayerReturnsRollsAgainAndLeaves) {
    // The gift is in the second roll, and the player leaves right after pressing the button for
    // it.
    ReturnAndRollAgain({ATTACK, XP, ATTACK}, {GIFT, GIFT, GIFT});
    driver->Tap("BottomMenu/Home");
    Until([] { return Shown(PanelType::GiftSend); });
}

TEST_F(DiceTest, RollAfterOneWithoutAResultGetsItsOwnResult) {
    // Only the first response lacks its result. The second roll must not be mistaken for the one
    // that is still waiting.
    server.OverrideResponse("logged/battle/move", {.isBare = true});
    RollAndLeave();
    EnterBattle();
    Roll();
    AwaitRolls(2);
    WaitSlowly(2);
    EXPECT_TRUE(ShowsResult());
}

TEST_F(DiceTest, RollAfterOneWithTooLittleEnergyGetsItsOwnResult) {
    ChangePlayer(R"({"player": {"en": 0}, "shop_promo": {"4": 1}})");
    Until([] { return ValueOf(Player().energy) == 0; });
    WaitSlowly(1);
    // The server accepts the first roll, but sends neither a result nor an offer.
    server.With([](server::World& world) { world.Advance(305); });
    server.OverrideResponse("logged/battle/move", {.isBare = true});
    Roll();
    // The server must receive the first roll before the energy changes, so that the game has made
    // it with a balance of zero. The ten points then arrive while that roll is still without a
    // result.
    AwaitRolls(1);
    ChangePlayer(R"({"player": {"en": 10}})");
    Until([] { return ValueOf(Player().energy) == 10; });
    Roll();
    AwaitRolls(2);
    WaitSlowly(2);
    EXPECT_TRUE(ShowsResult());
}

TEST_F(DiceTest, TapInTheFrameInWhichALateResultArrivesDoesNotInterruptTheDice) {
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    NextRolls({{ATTACK, XP, ATTACK}});
    RollAndLeave();
    EnterBattle();
    server.RespondNormally();
    // Let the response reach the game between two frames.
    std::this_thread::sleep_for(100ms);
    // The sleep lets real time pass without running a frame, so the tap and the late response meet
    // in the next one. Waiting with the driver would let the game handle the response first.
    Roll();
    Until([this] { return ShowsResult(); });
    ExpectAllIsWell("after a late result");
}

TEST_F(DiceTest, ShowTheResultIfTheServerHasRefilledTheEnergy) {
    RollWithRefilledEnergy();
    Until([] { return Shown(PanelType::GiftSend); });
}

TEST_F(DiceTest, GiftIsNotLostIfThePlayerLeavesBeforeTheGameKnowsAboutRefilledEnergy) {
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    RollWithRefilledEnergy();
    AwaitRolls(1);
    driver->Tap("BottomMenu/Home");
    WaitFor(PanelType::Main);
    // The player is already at home when the response is released, so the gift has to open from
    // there.
    server.RespondNormally();
    Until([] { return Shown(PanelType::GiftSend); });
}

TEST_F(DiceTest, GiftFromRefilledEnergyIsNotLostIfThePlayerTapsWhileTheDiceShowIt) {
    RollWithRefilledEnergy();
    // Moves the server's clock on once more, so that a shortage of energy on the server isn't what
    // prevents a second roll.
    server.With([](server::World& world) { world.Advance(305); });
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; });
    // Five taps spread over one second, while the dice are busy with the gift. None of them may
    // send a request or discard the gift, hence the single roll at the end.
    for (int taps = 0; taps < 5; ++taps) {
        Roll();
        WaitSlowly(0.2f);
    }
    Until([] { return Shown(PanelType::GiftSend); });
    EXPECT_EQ(Rolls(), 1u);
}

TEST_F(DiceTest, GiftIsNotLostIfThePlayerLeavesAfterTheServerHasRefilledTheEnergy) {
    RollWithRefilledEnergy();
    Until([] { return GameServices::Data(&game::model::Root::battleMove) != nullptr; });
    // Here the response is already in the game's data and the dice are on their way, unlike in the
    // test that leaves before the response.
    WaitSlowly(0.5f);
    driver->Tap("BottomMenu/Home");
    Until([] { return Shown(PanelType::GiftSend); });
}

TEST_F(DiceTest, WorkAgainAfterFailedRolls) {
    // Each block lets one roll fail in its own way and then checks that the next one works.
    // ExpectAllIsWell restores normal responses, so the blocks don't affect each other.
    server.OverrideResponse("logged/battle/move", {.error = "not now"});
    Roll();
    ExpectAllIsWell("refused");

    server.OverrideResponse("logged/battle/move", {.isBare = true});
    Roll();
    WaitSlowly(5);
    ExpectAllIsWell("carried out, but without a result");

    server.OverrideResponse("logged/battle/move", {.isHangingUp = true});
    Roll();
    ExpectAllIsWell("connection lost");

    server.OverrideResponse("logged/battle/move", {.isSilent = true});
    Roll();
    WaitSlowly(2);
    // This request gets no answer at all, so the game has to recover from it when it is paused and
    // resumed.
    LeaveGameBriefly();
    ExpectAllIsWell("never answered, paused and resumed");
}

TEST_F(DiceTest, LeavingDuringARollReleasesHeldValues) {
    // Leave at different moments of the roll, first before the response.
    for (const float moment : {0.1f, 0.9f, 1.25f}) {
        server.OverrideResponse("logged/battle/move", {.delay = 300ms});
        // Three energy dice change a number that the top bar holds back during the roll. If
        // leaving didn't release it, ExpectAllIsWell would find the bar and the data apart.
        NextRolls({{ENERGY, ENERGY, ENERGY}});
        Roll();
        // The response takes 0.3 s, so 0.1 s is before it, while 0.9 s and 1.25 s are after it.
        WaitSlowly(moment);
        engine::Node& table = driver->Find("Dice");
        table.SetActive(false);
        WaitSlowly(1);
        table.SetActive(true);
        ExpectAllIsWell("left after " + std::to_string(moment));
    }
}

TEST_F(DiceTest, LeavingBeforeTheResponseReleasesOtherChanges) {
    server.OverrideResponse("logged/battle/move", {.isHeld = true});
    Roll();
    AwaitRolls(1);
    ChangePlayer(R"({"player": {"gems": 777000}})");
    // The change reaches the data during the open roll. The top bar must show it once the player
    // has left, although the roll still has no response.
    Until([] { return ValueOf(Player().gems) == 777000; });
    driver->Tap("BottomMenu/Home");
    WaitFor(PanelType::Main);
    // Compares only the first digits, so the format of the rest doesn't matter.
    Until([this] { return driver->Text("TopBar/Bar/Gems").starts_with("777"); });
}

TEST_F(DiceTest, RollAutomaticallyAfterTheButtonWasHeld) {
    server.With([](server::World& world) {
        world.Change(*world.FindPlayer(WREN), server::Json::Parse(R"({"player": {"en": 90}})"));
        // Rolls 5, 10, 15 and so on show three equal dice, the others don't. Forty are more than
        // the test uses.
        for (int i = 0; i < 40; ++i)
            world.luck.dice.push_back(i % 5 == 4 ? std::array{XP, XP, XP} : std::array{ATTACK, XP, ATTACK});
    });
    Until([] { return ValueOf(Player().energy) == 90; });
    // Objects that fly over the screen are created and removed, so compare only the smallest numbers of
    // components.
    const auto fewestUntil = [this](std::size_t rolls) {
        std::size_t fewest = std::numeric_limits<std::size_t>::max();
        const auto watch = [&] {
            const auto parts = driver->Find("Panels/Battle").GetAllInChildren<engine::Component>(true);
            fewest = std::min(fewest, parts.size());
            return Rolls() >= rolls;
        };
        Until(watch);
        return fewest;
    };
    driver->Press("Dice/Roll");
    // Holding the button this long turns a roll into automatic rolling, and the button then offers
    // to stop.
    WaitSlowly(0.7f);
    driver->Release();
    EXPECT_TRUE(driver->Sees("Stop"));
    AwaitRolls(2);
    // Measures between the second and the third roll, and later between the 19th and the 20th.
    // Rolls 2 and 19 both have unequal dice, so equal minimums mean that nothing has piled up in
    // between.
    const std::size_t few = fewestUntil(3);
    AwaitRolls(19);
    EXPECT_EQ(fewestUntil(20), few);
    driver->Tap("Dice/Roll");
    WaitSlowly(3);
    const std::size_t rolls = Rolls();
    // One more roll may have started before the tap took effect.
    EXPECT_LE(rolls, 21u);
    EXPECT_TRUE(driver->Sees("Roll"));
    ExpectAllIsWell("after twenty rolls");
    // Exactly one more request, the one from ExpectAllIsWell, shows that automatic rolling has
    // really ended.
    EXPECT_EQ(Rolls(), rolls + 1);
}

TEST_F(DiceTest, RollAutomaticallyOnlyWhileVisible) {
    server.With([](server::World& world) {
        world.luck.dice.assign(60, {ATTACK, XP, ATTACK});
        world.Change(*world.FindPlayer(WREN), server::Json::Parse(R"({"player": {"en": 90}})"));
    });
    // The flag tells whether rolling goes on behind the popup.
    const std::pair<PanelType, bool> popups[] = {{PanelType::Settings, true},
                                                 {PanelType::HeroPreview, true},
                                                 {PanelType::HeroHistory, false},
                                                 {PanelType::GuildPreview, false},
                                                 {PanelType::GuildSearch, false}};
    for (const auto& [popup, goesOn] : popups) {
        SCOPED_TRACE(engine::EnumName(popup));
        driver->Press("Dice/Roll");
        WaitSlowly(0.7f);
        driver->Release();
        EXPECT_TRUE(driver->Sees("Stop"));
        PanelsManager::Show(popup);
        Until([&] { return Shown(popup); });
        // Lets a roll that had already begun send its request before the counting starts.
        WaitSlowly(1);
        const std::size_t rolls = Rolls();
        WaitSlowly(5);
        EXPECT_EQ(Rolls() > rolls, goesOn);
        GameServices::GetService<PanelsManager>()->Close(1);
        WaitSlowly(1);
        // Where rolling stopped, it must not resume after the popup has closed: the button offers
        // a new roll again.
        EXPECT_EQ(driver->Sees("Stop"), goesOn);
        // Tap only if rolling is still on. Otherwise the tap would start another roll and disturb
        // the next pass.
        if (goesOn) driver->Tap("Dice/Roll");
        WaitSlowly(3);
    }
}

TEST_F(DiceTest, AutomaticRollsWaitForPanelsAndThenContinue) {
    ApproachNextLevel();
    WaitSlowly(2);
    // The experience die in the first roll completes the level. The second roll is plain, the
    // third opens the gift panel and the fourth the critical attack, so each interruption has a
    // known number of rolls before it.
    NextRolls({{ATTACK, XP, ATTACK},
               {ATTACK, XP, ATTACK},
               {GIFT, GIFT, GIFT},
               {CRIT, CRIT, CRIT},
               {ATTACK, XP, XP}});
    driver->Press("Dice/Roll");
    WaitSlowly(0.7f);
    driver->Release();
    Until([] { return Shown(PanelType::LevelUp); });
    // Long enough for further rolls, if the panel didn't hold them back.
    WaitSlowly(5);
    EXPECT_EQ(Rolls(), 1u);
    driver->Tap("Collect");
    // The new level has changed the player's place in the guild, too.
    Until([] { return Shown(PanelType::GuildRankingPositionChangedPanel); });
    WaitSlowly(2);
    EXPECT_EQ(Rolls(), 1u);
    driver->Tap("Content/Ok");
    // Automatic rolling continues after a gift and a critical attack, once the player has closed their
    // panels.
    Until([] { return Shown(PanelType::GiftSend); });
    WaitSlowly(2);
    // Rolls 2 and 3 were made without another press, and the gift now holds back the fourth.
    EXPECT_EQ(Rolls(), 3u);
    driver->Tap("First/Card");
    WaitSlowly(0.5f);
    driver->Tap("First/Send");
    Until([] { return Shown(PanelType::CritAttack); });
    WaitSlowly(2);
    EXPECT_EQ(Rolls(), 4u);
    driver->Tap("Spots/Low");
    WaitSlowly(4);
    driver->Tap("Buttons/Collect");
    // The fifth roll proves that rolling has continued after the attack, too.
    AwaitRolls(5);
    WaitSlowly(0.5f);
    driver->Tap("Dice/Roll");
    ExpectAllIsWell("after a new level, a gift and a critical attack");
}

TEST_F(DiceTest, AutomaticRollsContinueAfterANewLevelFromThreeEqualDice) {
    ApproachNextLevel();
    WaitSlowly(2);
    NextRolls({{XP, XP, XP}});
    driver->Press("Dice/Roll");
    WaitSlowly(0.7f);
    driver->Release();
    // The popup covers the screen while the dice are still celebrating.
    Until([] { return Shown(PanelType::LevelUp); });
    WaitSlowly(4);
    EXPECT_EQ(Rolls(), 1u);
    driver->Tap("Collect");
    Until([] { return Shown(PanelType::GuildRankingPositionChangedPanel); });
    WaitSlowly(2);
    driver->Tap("Content/Ok");
    // Two rolls after the panels, not just one, show that rolling repeats by itself again.
    AwaitRolls(3);
    EXPECT_TRUE(driver->Sees("Stop"));
}

TEST_F(DiceTest, HoldingTheButtonUntilAPanelOpensStartsAutomaticRollingAfterIt) {
    // Has to listen before the roll, since the wait below ends with the event that announces the
    // shown dice.
    ResultListener result;
    NextRolls({{GIFT, GIFT, GIFT}, {ATTACK, XP, ATTACK}, {ATTACK, XP, ATTACK}});
    Roll();
    Until([&result] { return result.isShown; });
    // The panel opens before the button has been held long enough, and the dice finish in between.
    WaitSlowly(0.15f);
    driver->Press("Dice/Roll");
    Until([] { return Shown(PanelType::GiftSend); });
    WaitSlowly(1);
    driver->Release();
    // The button was held far beyond the usual time, but no roll may start behind the panel.
    EXPECT_EQ(Rolls(), 1u);
    SendGift();
    // Both further rolls come without another press: the long hold takes effect once the gift has
    // been sent.
    AwaitRolls(3);
    EXPECT_TRUE(driver->Sees("Stop"));
}

TEST_F(DiceTest, LevelUpIsShownAfterLeavingDuringARoll) {
    // Leave before and after the response.
    for (const float moment : {0.1f, 0.9f}) {
        SCOPED_TRACE(moment);
        ApproachNextLevel();
        WaitSlowly(2);
        server.OverrideResponse("logged/battle/move", {.delay = 100ms});
        NextRolls({{ATTACK, XP, ATTACK}});
        Roll();
        WaitSlowly(moment);
        engine::Node& table = driver->Find("Dice");
        // Hides only the dice and not the whole battle, so the new level has to be announced
        // without their help.
        table.SetActive(false);
        Until([] { return Shown(PanelType::LevelUp); });
        table.SetActive(true);
        WaitSlowly(4);
        driver->Tap("Collect");
        WaitSlowly(2);
        // A new level doesn't have to change the place in the guild, so this panel may be missing.
        if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
        ExpectAllIsWell("after the celebration");
    }
}

TEST_F(DiceTest, LevelUpIsShownAfterLeavingDuringACriticalAttack) {
    ApproachNextLevel();
    WaitSlowly(2);
    NextRolls({{CRIT, CRIT, CRIT}});
    Roll();
    // The attack is announced here, and again when its panel opens.
    Until([this] { return ShowsResult(); });
    // Leaves between the two announcements, when the panel of the attack hasn't opened yet.
    driver->Find("Dice").SetActive(false);
    Until([] { return Shown(PanelType::LevelUp); });
}

TEST_F(DiceTest, LeavingDuringTheCelebrationAnnouncesTheResultOnce) {
    ResultListener result;
    // Leave before and after the result is announced, which happens 0.2 s after the dice have shown it.
    for (const float moment : {0.05f, 0.25f}) {
        SCOPED_TRACE(moment);
        ApproachNextLevel();
        WaitSlowly(2);
        NextRolls({{GIFT, GIFT, GIFT}});
        // The listener outlives both passes, and a flag left over from the first would end the
        // wait of the second at once.
        result.isShown = false;
        Roll();
        Until([&result] { return result.isShown; });
        WaitSlowly(moment);
        engine::Node& table = driver->Find("Dice");
        table.SetActive(false);
        Until([] { return Shown(PanelType::GiftSend); });
        WaitSlowly(1);
        // The gift and the new level come from the same roll. The stack shows panels that are
        // covered by others as well, so a second copy can't hide behind the first.
        const auto open = GameServices::GetService<PanelsManager>()->BackStack();
        EXPECT_EQ(std::ranges::count(open, PanelType::GiftSend), 1);
        EXPECT_EQ(std::ranges::count(open, PanelType::LevelUp), 1);
        table.SetActive(true);
        // The gift lies above the new level and has to be sent before the other panel can be
        // collected.
        driver->Tap("First/Card");
        WaitSlowly(0.5f);
        driver->Tap("First/Send");
        Until([] { return !Shown(PanelType::GiftSend); });
        WaitSlowly(2);
        driver->Tap("Collect");
        WaitSlowly(2);
        if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
        WaitSlowly(1);
    }
}

TEST_F(DiceTest, ReturningAtOnceDoesNotAnnounceTheResultAgain) {
    struct Results : framework::WeakTarget, framework::Listens<RollResultEventData> {
        Results() { Listen(this); }
        ~Results() { StopListening(this); }
        void OnEvent(const RollResultEventData&) override { ++count; }
        int count = 0;
    } results;
    // Leave in the frame in which the response arrives, while the dice roll, and before and after the result
    // is announced.
    for (const float moment : {0.f, 0.5f, 2.15f, 2.35f}) {
        SCOPED_TRACE(moment);
        ApproachNextLevel();
        WaitSlowly(2);
        const std::int32_t level = ValueOf(Player().level);
        results.count = 0;
        NextRolls({{XP, XP, XP}});
        Roll();
        // The level rises in the data when the response arrives, so the moments are measured from
        // there and not from the press.
        Until([level] { return ValueOf(Player().level) > level; });
        WaitSlowly(moment);
        engine::Node& table = driver->Find("Dice");
        // Both calls happen without a frame in between. The dice have to cope with being stopped
        // and started again before anything else can run.
        table.SetActive(false);
        table.SetActive(true);
        Until([] { return Shown(PanelType::LevelUp); });
        WaitSlowly(3);
        // Zero would mean that leaving has lost the result, two that returning has announced it
        // again.
        EXPECT_EQ(results.count, 1);
        EXPECT_EQ(driver->Text("Rewards/Energy"), "10");
        driver->Tap("Content/Collect");
        WaitSlowly(2);
        if (Shown(PanelType::GuildRankingPositionChangedPanel)) driver->Tap("Content/Ok");
        ExpectAllIsWell("after the celebration");
    }
}

TEST_F(DiceTest, TrainingDicePauseUntilAllowedToContinue) {
    std::ifstream file("content/battle/table.json");
    std::string table((std::istreambuf_iterator(file)), {});
    // The 17 characters are the 15 letters of the name and its two quotes. If the name isn't in
    // the table, find returns npos and replace throws, so the test can't go on with the ordinary
    // dice.
    table.replace(table.find("\"DicesController\""), 17, "\"TrainingDicesController\"");
    Write("battle/table.json", table);
    // Leave and enter again after writing the table, because the fixture has already opened the
    // battle with the old one.
    GoHome();
    EnterBattle();
    int landings = 0;
    bool mayGoOn = false;
    // Both functions refer to local variables: one counts the landings, the other keeps the dice
    // waiting while it returns false.
    driver->Find<TrainingDicesController>("Dice").SetupPauseAction([&] { ++landings; },
                                                                   [&] { return mayGoOn; });
    NextRolls({{SHIELD, SHIELD, SHIELD}, {ATTACK, XP, ATTACK}});
    Roll();
    Until([&] { return landings > 0; });
    // Without the pause the result would have appeared by now.
    WaitSlowly(3);
    EXPECT_FALSE(ShowsResult());
    mayGoOn = true;
    ExpectAllIsWell("after a pause");
    // ExpectAllIsWell has rolled once more in the meantime, so the dice pause only for the first
    // of the two rolls.
    EXPECT_EQ(landings, 1);
}

}  // namespace
}  // namespace client
