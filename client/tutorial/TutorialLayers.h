#pragma once

namespace client::TutorialLayers {

/// The order in which a tutorial's parts lie above the panels; templates state the others. Toasts have 2,
/// what the player must hear of has 9 and more.
constexpr int TAGS = 6;

}  // namespace client::TutorialLayers
