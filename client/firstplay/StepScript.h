#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "client/core/PanelType.h"
#include "client/home/HomeMessageConfig.h"
#include "client/tutorial/TutorialGuildMasterMessage.h"
#include "framework/ui/PanelConfig.h"
#include "framework/ui/TutorialStep.h"

/// What the steps of the first tutorial are written with. Players are faster and slower than any script, so a
/// step waits for a state that holds, not for a moment that may have passed.
namespace client::StepScript {

using Action = std::function<void()>;
using Step = std::shared_ptr<const framework::TutorialStep>;
using Steps = std::vector<Step>;

/// A new screen still moves, and its buttons that decide for good take no tap yet. So long the hand doesn't
/// ask for one.
constexpr float SETTLING_SECONDS = 0.6f;

/// What differs from step to step; see TutorialStep.
struct Fields {
    const char* name = "";
    const char* tag = "";
    bool showMarker = false;
    bool showHand = false;
    float showMarkerDelay = 0;
    bool blockInput = false;
    bool sendToBI = false;
    std::optional<std::int32_t> restoreState = {};
    std::optional<std::int32_t> returnToStep = {};
    /// Empty for the tutorial's own request.
    const char* saveOnEndpoint = "";
    Action onStart = {};
    Action onFinish = {};
};
Step Make(Fields fields);
/// Waits for a tap on what has the tag. The hand points there, and nothing else takes taps.
Step HighlightTutorialTag(Fields fields);

/// Keeps the step that is starting until the player taps what has its tag, or until the answer is called. The
/// answer may still be called when the step is over, and then does nothing.
Action Hold();
/// The same action, but it does nothing once the step that is starting is over.
Action InThisStep(Action action);
/// Keeps the step that is starting until this is true.
void HoldUntil(std::function<bool()> condition);

bool IsOpen(PanelType type);
/// Calls at once where the panel is open. Else it opens it first: the player may have come back to the middle
/// of the script, or the tap that was to open it fell into the loading of another.
void InPanel(PanelType type, Action action, std::shared_ptr<const framework::PanelConfig> config = {});

/// Darkens the panels behind what the player is to tap.
void CoverPanels(float alpha);
/// Keeps all taps from what lies below the tutorial, and darkens it with an alpha above 0.
void CoverAll(float alpha);
void Uncover();

/// The guild master's next words on the home screen, with what most of them share.
HomeMessageConfig Dialogue(const char* tag);
void ShowDialogue(HomeMessageConfig config);
void RemoveDialogue();

/// The guild master speaks over whatever the player looks at, which gets dark.
void SayAboveAll(TutorialGuildMasterMessageConfig config);
void FallSilentAboveAll();

/// For what the player finds among the cosmetics from now on.
void MarkAsNew(std::uint64_t skin);

}  // namespace client::StepScript
