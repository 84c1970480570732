/*
 * Plays a presentation of three steps on a single reused slot, which is shown at the start and
 * hidden at the end. With steps of one second, `onFinish` is called after three seconds.
 */
#include "client/hud/ItemAnimator.h"

#include "engine/motion/tween/Tweens.h"
#include "engine/render/View.h"

namespace client {
namespace {

/// The duration of each step: growing, staying and shrinking.
constexpr float STEP_SECONDS = 1;
constexpr float SCALE_AT_ITS_PLACE = 0.25f;

}  // namespace

void ItemAnimator::Describe(engine::Descriptor<ItemAnimator>& d) {
    d.RequiredFields<&ItemAnimator::_slot>();
}

void ItemAnimator::Animate(engine::Vec2 startScreenPosition, std::uint64_t id,
                           std::function<void()> onFinish) {
    // Stops the earlier run first, as both would otherwise move the same node, and the old one
    // would hide it too early.
    _sequence.Kill();
    const game::model::SkinItemConfig skin(id, 1);
    _slot->Setup(&skin);
    engine::Node& node = _slot->Owner();
    node.SetActive(true);
    node.SetWorldPosition(engine::View::Main().ToScene(startScreenPosition));
    node.SetLocalScale(0);

    _sequence = engine::Sequence(*this);
    // The scene's origin is the middle of the screen.
    _sequence.Append(engine::tween::WorldPosition(node, {}, STEP_SECONDS));
    // `Join` runs the scaling alongside the movement appended just before it, so both fill the
    // same second.
    _sequence.Join(engine::tween::Scale(node, 1, STEP_SECONDS));
    _sequence.AppendInterval(STEP_SECONDS);
    _sequence.Append(engine::tween::AnchoredPosition(node, {}, STEP_SECONDS));
    _sequence.Join(engine::tween::Scale(node, SCALE_AT_ITS_PLACE, STEP_SECONDS));
    // Hides the slot before the callback, so a new presentation started there isn't hidden again.
    _sequence.AppendCall([this, onFinish = std::move(onFinish)] {
        _slot->Owner().SetActive(false);
        if (onFinish) onFinish();
    });
}

}  // namespace client
