#pragma once

#include <functional>

#include "client/core/PanelType.h"

namespace client {

/// Lets the steps of tutorials wait for something. Each action runs at most once. Pending actions are dropped
/// when the tutorial stops.
///
///     tutorials->SetShouldWait(true);
///     TutorialUtils::WaitForPanelClosed(PanelType::LevelUp, [=] { tutorials->SetShouldWait(false); });
namespace TutorialUtils {

/// Run `action` the next time that a panel of this type starts to open, or starts to close. If the panel is
/// already open or closed, they still wait for the next time.
void WaitForPanelOpened(PanelType type, std::function<void()> action);
void WaitForPanelClosed(PanelType type, std::function<void()> action);

/// Runs `action` as soon as `predicate` is true. Checks this once a frame, starting with the next one.
void WaitUntil(std::function<bool()> predicate, std::function<void()> action);
/// `WaitSeconds` and `WaitFrames` ignore `action` if the wait is 0. Seconds are in game time, which stops
/// while the game is paused.
void WaitSeconds(float seconds, std::function<void()> action);
void WaitFrames(int frames, std::function<void()> action);

/// Drops all pending actions.
void ClearAll();

}  // namespace TutorialUtils
}  // namespace client
