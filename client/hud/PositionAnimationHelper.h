#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Moves a node from one position to another. An animation clip controls the progress and doesn't need to
/// know the positions.
class PositionAnimationHelper final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PositionAnimationHelper>& d);

    /// Both positions are relative to the node's parent. Moves the node to `startPosition`.
    void Setup(engine::Vec2 startPosition, engine::Vec2 endPosition);

private:
    /// Runs after the animations of the frame.
    void LateUpdate() override;
    void MoveTo(engine::Vec2 position);

    /// The progress from 0 to 1, which animation clips change.
    float _lerp = 0;
    engine::Ref<engine::Node> _rectTransform;
    engine::Vec2 _startPosition;
    engine::Vec2 _endPosition;
};

}  // namespace client
