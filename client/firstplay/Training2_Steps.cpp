/*
 * Scripts the second training, in which the player and the guild master attack together. `Get`
 * builds the list of steps once: first the player sends a gift, then receives attack points and
 * uses them, then meets a shield and a critical attack, and finally rolls freely until the last
 * level-up. `Message` supplies the fields for most of the guild master's lines, and some helpers
 * extend them before they become a step. The guild master's attacks are played by the script
 * through the training panel, not rolled by anyone. Waits that end with an animation or a panel
 * pass on the release from `Hold`.
 */
#include "client/firstplay/Training2_Steps.h"

#include "client/battle/CritAttackPanel.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/firstplay/InitialTutorial_ServerData.h"
#include "client/tutorial/TutorialUtils.h"
#include "game/model/Events.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using namespace StepScript;
using namespace TrainingScript;
using enum AvatarEmotion;
using game::model::Root;

namespace {

/// The attack points in the guild master's gift, and the points of each `GuildMasterAttack`.
constexpr std::int64_t ATTACK_POINTS = 3360;
constexpr std::int64_t GUILD_MASTERS_ATTACK = 7900;
// The step of the fight at which free rolling ends. `WaitForLevelUpClosed` uses it both as the
// limit for the rolls and to recognize the last popup, so the two can't drift apart.
constexpr std::int32_t LAST_STEP_NO = 12;
/// How long the player can watch the guild master's last attack and its points. His next message covers them.
constexpr float LAST_ATTACK_SECONDS = 1.2f;

/// Changes the emotion of the guild master's figure in the fight. The figure beside the speech bubble is
/// hidden in this training.
void ChangeFigure(AvatarEmotion emotion) {
    if (TrainingPanel* const panel = ShownPanel()) panel->GmHero().SetupEmotion(emotion);
}

Step ChangeFigureEmotion(AvatarEmotion emotion) {
    return Make({.onStart = [emotion] { ChangeFigure(emotion); }});
}

// Returns fields instead of a finished step, so that callers can still add a name or wrap
// `onStart`, as `GiveAttackPoints` and `ShowLastMessage` do. `tag` is stored as a pointer and read
// when the step starts, so pass string literals.
Fields Message(const char* tag, AvatarEmotion figure) {
    return {.onStart =
                [tag, figure] {
                    ShowMessage(tag, Normal);
                    ChangeFigure(figure);
                },
            .onFinish = HideMessage};
}

Step ShowBattleGuildMasterMessage(const char* tag, AvatarEmotion figure) {
    return WaitForDialogueTap(Message(tag, figure));
}

// Taps are blocked at once, but the message comes a second later, so the player can look at the
// new screen without starting anything.
void GreetPartner() {
    CoverAll(0);
    TutorialUtils::WaitSeconds(1, [] { ShowMessage("TUTORIAL_6_1", Normal); });
}

// Takes the place of the usual `HideMessage` when the greeting ends, so it has to hide the message
// as well as activate the goal.
void BeginFight() {
    HideMessage();
    if (TrainingPanel* const panel = ShownPanel()) panel->ChangeGoalActive(true);
}

Step GuildMasterAttack() {
    return Make({.onStart = [] {
        const auto master = Trainings::GetGuildMaster();
        if (TrainingPanel* const panel = ShownPanel())
            panel->Attack(master ? master->id : 0, GUILD_MASTERS_ATTACK);
    }});
}

/// Waits until the player has sent the gift, to whomever they choose. The hand points at the button of the
/// chosen card.
Step SendGift() {
    // Unlike `HighlightTutorialTag`, this leaves `blockInput` off, because the player may pick
    // another card. The step ends with a tap on the tagged button or as soon as the panel is
    // closed. If the panel is already closed when the step begins, the condition holds from the
    // start and the tutorial doesn't get stuck.
    return Make({.name = "send gift",
                 .tag = "gift_send",
                 .showHand = true,
                 .showMarkerDelay = SETTLING_SECONDS,
                 .sendToBI = true,
                 .onStart = [] { HoldUntil([] { return !IsOpen(PanelType::GiftSend); }); }});
}

Step PlayGiftAnimation() {
    return WithPanel({.name = "gift animation", .blockInput = true, .sendToBI = true},
                     [](TrainingPanel& panel) { panel.PlayGiftAnimation(Hold()); });
}

// Runs as the callback of `AddAttackPointsGift`. The attack needs the training panel, but the
// event about the gifts is raised without it, too.
void UseGift() {
    if (TrainingPanel* const panel = ShownPanel()) {
        panel->Attack(MyId(), ATTACK_POINTS);
        panel->AttackPoints().UseAttackPoints();
    }
    if (const Root* const data = GameServices::Data()) game::model::RaiseEvent(data->gifts);
}

Step GiveAttackPoints() {
    Fields fields = Message("TUTORIAL_6_4", Happy);
    // Keeps the `onStart` that `Message` has made and calls it first. It is moved into the lambda
    // before the assignment replaces the field.
    fields.onStart = [showMessage = std::move(fields.onStart)] {
        showMessage();
        // The next tap has to open the list of attack points, so close it in case the player has left it
        // open.
        if (TrainingPanel* const panel = ShownPanel()) panel->AttackPoints().Setup(true, true);
        // The gift and the attack in `UseGift` take their points from the same constant, 3360, so
        // the number on the gift matches the attack that follows.
        InitialTutorial_ServerData::AddAttackPointsGift(ATTACK_POINTS, UseGift);
    };
    return WaitForDialogueTap(std::move(fields));
}

// The tutorial is held only if the critical attack's panel is there to call the release. Without
// the panel, the step doesn't wait.
Step WaitForResult() {
    return Make({.blockInput = true, .onStart = [] {
                     if (auto* const panel =
                             PanelsManager::GetShowedPanel<CritAttackPanel>(PanelType::CritAttack))
                         panel->ShowResultAction(Hold());
                 }});
}

// Without an `onFinish`, the message stays in front of the screen, and the next one replaces it.
// The last message of such a row has to pass `HideMessageInFront`.
Step ShowGuildMasterMessageInFront(const char* tag, Action onFinish = {}) {
    return WaitForDialogueTap({.tag = "tutorial_guild_master_message",
                               .onStart = [tag] { ShowMessageInFront({.tag = tag}); },
                               .onFinish = std::move(onFinish)});
}

/// Lets the player roll without further explanations, until the popup of the last roll's new level is closed.
/// Earlier rolls may bring new levels, too, but only the last one always does.
Step WaitForLevelUpClosed() {
    return Make({.onStart = [] {
        AllowRollsUntil(SECOND_TRAINING, LAST_STEP_NO);
        TutorialUtils::WaitUntil(
            [] { return Trainings::StepNo(SECOND_TRAINING) >= LAST_STEP_NO && IsOpen(PanelType::LevelUp); },
            [] { HoldUntil([] { return !IsOpen(PanelType::LevelUp); }); });
        // Holds the tutorial during the rolls, long before the popup opens. The returned release
        // isn't needed, as the `HoldUntil` above creates its own.
        Hold();
    }});
}

Step WaitForGoal() {
    return Make({.onStart = [] {
        // The release is created before `ReachGoal` starts, so the tutorial waits during the whole
        // process. The final delay doesn't depend on the data or the panel: even if both are
        // absent, the step ends after 1.2 seconds.
        ReachGoal(SECOND_TRAINING, [release = Hold()] {
            if (const Root* const data = GameServices::Data()) game::model::RaiseEvent(data->player);
            if (TrainingPanel* const panel = ShownPanel()) panel->OurHero().SetupEmotion(Happy);
            TutorialUtils::WaitSeconds(LAST_ATTACK_SECONDS, release);
        });
    }});
}

// Stores where an interrupted player continues. `Get` passes the index just behind this training,
// so the tap on the home button isn't asked for again.
Step ShowLastMessage(std::int32_t returnToStep) {
    Fields fields = Message("TUTORIAL_7_6", Happy);
    fields.name = "dialogue";
    fields.sendToBI = true;
    fields.restoreState = 8;
    fields.returnToStep = returnToStep;
    return WaitForDialogueTap(std::move(fields));
}

}  // namespace

// Later calls return the first list unchanged, whatever `stepsCount` they pass. The list has 51
// steps, with offsets 0 to 50. The greeting is at offset 1 and returns to itself with `stepsCount
// + 1`; the last message is at 49, the home button at 50, and `stepsCount + 51` is the first step
// after the list. Both offsets have to be adjusted when steps are added or removed before them.
const Steps& Training2_Steps::Get(std::int32_t stepsCount) {
    if (!_steps.empty()) return _steps;
    // Used twice: after the explanation of the gift and after the second message about the shield.
    // An `Explain` without a later `endPause` would leave the game paused.
    const auto endPause = [pause = _pause] { pause.End(); };
    _steps = {
        HighlightTrainingBattle({.name = "enter training", .tag = "training_slot_-2"}, "TUTORIAL_5_3",
                                Happy2),
        WaitForDialogueTap({.name = "dialogue",
                            .sendToBI = true,
                            .restoreState = 5,
                            .returnToStep = stepsCount + 1,
                            .onStart = [] { EnterTraining(SECOND_TRAINING, GreetPartner); },
                            .onFinish = BeginFight}),
        RollDices(0),

        _pause.Explain("wait for gift and show dialogue", "TUTORIAL_6_1_2", Normal),
        BumpDices(),
        WaitForDialogueTap({.name = "highlight dialogue button", .sendToBI = true, .onFinish = endPause}),
        WaitForOpened({.name = "wait for gifts select panel", .sendToBI = true}, PanelType::GiftSend),
        // The hand waits until the cards have appeared.
        HighlightTutorialTag(
            {.name = "select gift", .tag = "gift_select", .showMarkerDelay = 1, .sendToBI = true}),
        WaitSeconds(1),
        SendGift(),
        ShowBattleGuildMasterMessage("TUTORIAL_6_2", Happy),
        GuildMasterAttack(),

        BumpPlayButton(),
        RollDices(3),
        RollDices(6),
        RollDices(6),
        WaitForStep(SECOND_TRAINING, 5),
        ShowBattleGuildMasterMessage("TUTORIAL_6_3", Crying),
        PlayGiftAnimation(),
        WaitFrames(1),
        GiveAttackPoints(),
        HighlightTutorialTag(
            {.name = "tap attack points button", .tag = "training_attack_points_button", .sendToBI = true}),
        WaitFrames(2),
        HighlightTutorialTag({.name = "use attack points",
                              .tag = "attack_points_-1",
                              .showMarkerDelay = SETTLING_SECONDS,
                              .sendToBI = true}),
        WaitSeconds(1),
        ShowBattleGuildMasterMessage("TUTORIAL_6_5", Happy2),

        ChangeFigureEmotion(Normal),
        RollDices(3),
        RollDices(6),
        WaitForStep(SECOND_TRAINING, 7, [] { ChangeFigure(Happy2); }),
        RollDices(3),
        ChangeFigureEmotion(Normal),
        _pause.Explain("wait for shield and show dialogue", "TUTORIAL_7_1", Normal),
        BumpDices(),
        WaitForDialogueTap({.name = "highlight dialogue button", .sendToBI = true}),
        // The explanation continues while the game is still paused.
        WaitForDialogueTap({.onStart = [] { ShowMessage("TUTORIAL_7_2", Normal); }, .onFinish = endPause}),

        RollDices(3),
        WaitForOpened({}, PanelType::CritAttack),
        StrikeCritically(false),
        WaitForResult(),
        WaitFrames(1),
        ShowGuildMasterMessageInFront("TUTORIAL_7_3"),
        ShowGuildMasterMessageInFront("TUTORIAL_7_4", HideMessageInFront),
        WaitForClosed(PanelType::CritAttack),
        ShowBattleGuildMasterMessage("TUTORIAL_7_5", Happy2),
        GuildMasterAttack(),

        RollDices(3),
        WaitForLevelUpClosed(),
        WaitForGoal(),
        ShowLastMessage(stepsCount + 51),
        HighlightTutorialTag(
            {.name = "tap home button", .tag = "home_tab_button", .showMarker = true, .sendToBI = true}),
    };
    return _steps;
}

}  // namespace client
