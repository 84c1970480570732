#pragma once

#include "framework/ui/TutorialTag.h"

namespace client {

/// Makes an element available to this game's tutorials. While a step points at it, the element is drawn in
/// front of the tutorial's covers.
class TutorialTag final : public framework::TutorialTag {
public:
    static void Describe(engine::Descriptor<TutorialTag>& d);

    TutorialTag();

    /// The node that the hand points at: `_handRect` if it is set, otherwise the element itself.
    engine::Node& HandRect() const { return _handRect ? *_handRect : Rect(); }

    void Activate() override;

private:
    engine::Ref<engine::Node> _handRect;
};

}  // namespace client
