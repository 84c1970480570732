#pragma once

#include "framework/ui/TutorialTag.h"

namespace client {

/// Makes an element available to this game's tutorials. By default, the element is drawn in front of the
/// tutorial's covers while a step points at it.
class TutorialTag final : public framework::TutorialTag {
public:
    static void Describe(engine::Descriptor<TutorialTag>& d);

    TutorialTag();

    /// The node that the hand points at: `_handRect` if it is set, otherwise `Rect()`.
    engine::Node& HandRect() const { return _handRect ? *_handRect : Rect(); }

    void Activate() override;

private:
    engine::Ref<engine::Node> _handRect;
};

}  // namespace client
