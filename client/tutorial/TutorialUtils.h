#pragma once

#include <functional>

#include "client/core/PanelType.h"

namespace client {

/// What the steps of tutorials wait for. Each action runs at most once, and none that still waits when the
/// tutorial stops.
///
///     tutorials->SetShouldWait(true);
///     TutorialUtils::WaitForPanelClosed(PanelType::LevelUp, [=] { tutorials->SetShouldWait(false); });
namespace TutorialUtils {

/// The next time that one begins to show or to hide; whether it already does is not looked at.
void WaitForPanelOpened(PanelType type, std::function<void()> action);
void WaitForPanelClosed(PanelType type, std::function<void()> action);

/// From the next frame on, once a frame.
void WaitUntil(std::function<bool()> predicate, std::function<void()> action);
/// Game time.
void WaitSeconds(float seconds, std::function<void()> action);
void WaitFrames(int frames, std::function<void()> action);

/// Drops all that is still waited for.
void ClearAll();

}  // namespace TutorialUtils
}  // namespace client
