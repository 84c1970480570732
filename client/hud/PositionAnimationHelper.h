#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Moves an object from one place to another as far as an animation's clip says, which needn't know the
/// places.
class PositionAnimationHelper final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PositionAnimationHelper>& d);

    /// Both under the object's parent. The object goes to the first one.
    void Setup(engine::Vec2 startPosition, engine::Vec2 endPosition);

private:
    /// After the animations of the frame.
    void LateUpdate() override;
    void MoveTo(engine::Vec2 position);

    /// The share of the way, for clips.
    float _lerp = 0;
    engine::Ref<engine::Node> _rectTransform;
    engine::Vec2 _startPosition;
    engine::Vec2 _endPosition;
};

}  // namespace client
