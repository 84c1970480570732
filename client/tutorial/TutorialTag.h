#pragma once

#include "framework/ui/TutorialTag.h"

namespace client {

/// Makes an element known to this game's tutorials. While a step waits for it, it lies above whatever covers
/// the screen.
class TutorialTag final : public framework::TutorialTag {
public:
    static void Describe(engine::Descriptor<TutorialTag>& d);

    TutorialTag();

    /// What the hand points at: the element itself unless it says more.
    engine::Node& HandRect() const { return _handRect ? *_handRect : Rect(); }

    void Activate() override;

private:
    engine::Ref<engine::Node> _handRect;
};

}  // namespace client
