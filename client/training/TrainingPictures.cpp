/*
 * Opens the training panels in the states listed in PICTURES, with simulated server updates
 * supplying guilds and battles. For the training panel, Enter adds the guilds, waits for them to
 * take effect, creates the trainings, opens the panel and then runs an optional follow-up on it.
 * ShowBattle does the same for the preview with a battle of its own, which it deletes once the
 * panel is ready.
 */
#include "client/core/GameServices.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/training/GuildMasterMessageAnimation.h"
#include "client/training/TrainingPanel.h"
#include "framework/core/Format.h"

namespace client {
namespace {

/// Adds two guilds like those in the first tutorial.
void ShowTrainingCamp() {
    // The second guild's id, -1, is the one that StartSkirmish and ShowBattle name as the enemy,
    // so they have to change together.
    SimulateUpdate(
        R"({"guilds": {
            "0": {"n": "Training camp", "banner": [1, 4, 6, 6, 1, 0], "members": {
                "1001": {"name": "Wren"},
                "-3": {"name": "Bo", "skin": [19, 277, 302, 13, 256, 155, 0]},
                "1002": {"name": "Mira", "gm": true, "skin": [19, 178, 97, 129, 256, 606, 1]},
                "-4": {"name": "Cai", "skin": [17, 121, 337, 13, 256, 155, 0]},
                "-5": {"name": "Dot", "skin": [354, 276, 328, 13, 256, 155, 1]},
                "-6": {"name": "Eli", "skin": [17, 70, 97, 13, 256, 155, 0]}}},
            "-1": {"n": "The Straw Band", "banner": [1, 2, 2, 2, 1, 2], "members": {
                "-11": {"name": "Straw man", "gm": true, "skin": [0, 43, 44, 45, 42, 46, 0]},
                "-12": {"name": "Straw man", "skin": [0, 43, 44, 45, 42, 46, 0]},
                "-13": {"name": "Straw man", "skin": [0, 43, 44, 45, 42, 46, 0]},
                "-14": {"name": "Straw man", "skin": [0, 43, 44, 45, 42, 46, 0]}}}}})");
}

/// Opens the training with this id, and then calls `next` with its panel.
template <std::int64_t ID>
void Enter(void (*next)(TrainingPanel& panel) = nullptr) {
    ShowTrainingCamp();
    // The update takes effect in the next frame.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2, [next] {
        // Creating the trainings waits along with the panel, so that both find the guilds in
        // place.
        Trainings::Create();
        PanelsManager::Show(PanelType::TrainingPanel, TrainingPanelConfig{ID});
        if (next) WhenReady<TrainingPanel>(PanelType::TrainingPanel, next);
    });
}

void Explain(TrainingPanel& panel) {
    // The panel hides its goal on opening, so this has to follow Setup.
    panel.ChangeGoalActive(true);
    panel.ChangeDarkVisible(true);
    GameServices::GetService<GuildMasterMessageAnimation>()->Show(
        {.tag = "TUTORIAL_10_HELP", .showDialogueButton = true, .guildMasterEmotion = AvatarEmotion::Happy});
}

/// Starts a skirmish that lasts `SECONDS` seconds.
template <std::int64_t SECONDS>
void StartSkirmish(TrainingPanel& panel) {
    // Has to precede the panel's StartSkirmish, which starts whatever skirmish the training holds.
    // The length is a template argument because Enter takes a plain function pointer, which can't
    // carry a captured value.
    Trainings::Find(-3)->skirmish = std::make_shared<TrainingSkirmish>(SECONDS, -1);
    panel.StartSkirmish();
}

void ShowBattle() {
    ShowTrainingCamp();
    std::string lines;
    for (int i = 0; i < 10; ++i)
        lines += framework::SafeFormat(
            R"({0}"{1}": [{{"id": 1001, "nm": "Wren", "sc": {2}, "tm": 1, "ow": 1}}, {{"id": 1002, "nm": "Mira", "sc": 300, "tm": 1, "ow": 1}},
                {{"id": -11, "nm": "Straw man", "sc": {3}, "tm": 2, "ow": 1}}, {{"id": -12, "nm": "Straw man", "sc": 400, "tm": 2, "ow": 1}}])",
            i > 0 ? ", " : "", i, i % 3 * 400 + 300, i % 2 * 700 + 200);
    SimulateUpdate(framework::SafeFormat(
        R"({{"battle_log": {{"-3": {{"typ": "battle", "guild1": 11, "guild2": -1, "linesec": 180, "linescnt": 10, "finline": 9,
            "r1": 7, "r2": 7, "sday": 25, "livets": {0}, "fighters": {{{1}}}}}}}}})",
        GameServices::GetCurrentTimestamp() - 9 * 180 - 10, lines));
    // As in Enter, the update needs time to take effect, or the preview wouldn't find the battle.
    GameServices::CoroutineRunner()->ScheduleWithFrames(2, [] {
        PanelsManager::Show(PanelType::TrainingPreview, TrainingPreviewPanelConfig{THIRD_TRAINING});
    });
    // Delete the battle again. Otherwise the home screen would request its current line from the server.
    WhenReady(PanelType::TrainingPreview, [] { SimulateUpdate(R"({"battle_log": {"-3": {"del": 1}}})"); });
}

// The lengths of the skirmishes select what can be seen: with 12 seconds, the panel's forced
// critical attack is due 2 seconds after the start, while with 60 it is still far off.
constexpr PanelPicture PICTURES[] = {
    {PanelType::TrainingPanel, "", [] { Enter<-1>(); }, 3},
    {PanelType::TrainingPanel, "explained", [] { Enter<-1>(Explain); }, 4},
    {PanelType::TrainingPanel, "together", [] { Enter<-2>(Explain); }, 4},
    {PanelType::TrainingPanel, "skirmish", [] { Enter<-3>(); }, 3},
    {PanelType::TrainingPanel, "running", [] { Enter<-3>(StartSkirmish<60>); }, 14},
    {PanelType::TrainingPanel, "ending", [] { Enter<-3>(StartSkirmish<12>); }, 9},
    {PanelType::TrainingPanel, "won", [] { Enter<-3>(StartSkirmish<3>); }, 8},
    {PanelType::TrainingPreview, "", ShowBattle, 3},
};

}  // namespace

std::span<const PanelPicture> TrainingPictures() {
    // The array has static storage, so the span stays valid for as long as the program runs.
    return PICTURES;
}

}  // namespace client
