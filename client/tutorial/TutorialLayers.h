#pragma once

namespace client::TutorialLayers {

/// The default sorting order of tagged elements while a tutorial points at them. Templates set the order of
/// the tutorial's other parts, between toasts (2) and important notices (9 and more).
constexpr int TAGS = 6;

}  // namespace client::TutorialLayers
