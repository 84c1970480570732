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

/// Building blocks for the steps of the first tutorial. Players may be faster or slower than the script, so a
/// step should wait for a state that lasts, not for a moment that may already have passed.
namespace client::StepScript {

using Action = std::function<void()>;
using Step = std::shared_ptr<const framework::TutorialStep>;
using Steps = std::vector<Step>;

/// How long the hand waits on a new screen. The screen is still moving, and its buttons for final decisions
/// don't accept taps yet.
constexpr float SETTLING_SECONDS = 0.6f;

/// The fields that differ from step to step. `TutorialStep` explains them.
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
    /// If empty, the step is saved by the tutorial's own request.
    const char* saveOnEndpoint = "";
    Action onStart = {};
    Action onFinish = {};
};
Step Make(Fields fields);
/// Waits for a tap on the element with the tag. The hand points at it, and nothing else accepts taps.
Step HighlightTutorialTag(Fields fields);

/// Keeps the tutorial at the current step until the player taps the element with the step's tag, or until the
/// returned action is called. Calling that action after the step has ended does nothing.
Action Hold();
/// Wraps `action` so that it does nothing once the current step has ended.
Action InThisStep(Action action);
/// Like `Hold`, but also continues as soon as `condition` is true.
void HoldUntil(std::function<bool()> condition);

bool IsOpen(PanelType type);
/// Calls `action` at once if the panel is open. Otherwise it opens the panel first: the player may have
/// returned to the middle of the tutorial, or have tapped while another panel was loading.
void InPanel(PanelType type, Action action, std::shared_ptr<const framework::PanelConfig> config = {});

/// Darkens everything that has a cover, without blocking taps.
void CoverPanels(float alpha);
/// Blocks taps on everything that has a cover, and darkens it if `alpha` is above 0.
void CoverAll(float alpha);
void Uncover();

/// Returns a message from the guild master for the home screen, with the settings that most of them share.
HomeMessageConfig Dialogue(const char* tag);
void ShowDialogue(HomeMessageConfig config);
void RemoveDialogue();

/// Shows a message from the guild master in front of the current screen, which is darkened.
void ShowMessageInFront(TutorialGuildMasterMessageConfig config);
void HideMessageInFront();

/// Marks an item as new in the player's wardrobe.
void MarkAsNew(std::uint64_t skin);

}  // namespace client::StepScript
