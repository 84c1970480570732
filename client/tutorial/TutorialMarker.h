#pragma once

#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TutorialMarker.h"

namespace client {

/// A frame around the element that a tutorial waits for.
class TutorialMarker final : public framework::TutorialMarker {
public:
    static void Describe(engine::Descriptor<TutorialMarker>& d);

private:
    void UpdatePosition() override;

    /// The node that surrounds the element. If null, this component's own node is used.
    engine::Ref<engine::Node> _marker;
};

/// A hand that shows where to tap. It points at the element from below or, near the screen's lower edge, from
/// above.
class TutorialHand final : public framework::TutorialMarker {
public:
    static void Describe(engine::Descriptor<TutorialHand>& d);

private:
    engine::Node* Rect() const override;
    void UpdatePosition() override;

    /// 1 if the hand points from above.
    engine::Ref<framework::MultiSwitch> _sideSwitch;
};

}  // namespace client
