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

    /// The own node unless another is set.
    engine::Ref<engine::Node> _marker;
};

/// Shows where to tap, from below the element or, near the screen's lower edge, from above.
class TutorialHand final : public framework::TutorialMarker {
public:
    static void Describe(engine::Descriptor<TutorialHand>& d);

private:
    engine::Node* Rect() const override;
    void UpdatePosition() override;

    /// 1 from above.
    engine::Ref<framework::MultiSwitch> _sideSwitch;
};

}  // namespace client
