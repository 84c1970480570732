/*
 * Flies a number of icons from a point on the screen to this node, all timed by one shared
 * sequence. `Animate` clears the previous run, gets the number of icons from `FixAmount` and calls
 * `CreateElement` for each, which adds that icon's steps to the sequence. Only the first icon
 * carries the caller's callback, while `_onArrived` is raised for each one.
 */
#include "client/hud/CurrencyAnimator.h"

#include <algorithm>

#include "engine/motion/tween/Tweens.h"
#include "engine/render/View.h"
#include "framework/ui/ResourceManager.h"

namespace client {

using engine::Vec2;
using engine::Vec3;

void CurrencyAnimator::Describe(engine::Descriptor<CurrencyAnimator>& d) {
    d.RequiredFields<&CurrencyAnimator::_settings>();
    d.Fields<&CurrencyAnimator::_onArrived>();
}

bool CurrencyAnimator::Animate(Vec2 startScreenPosition, std::function<void(float)> onCollectStarted,
                               std::int64_t amount) {
    // The sequence's calls hold plain references to the icons, so it must stop before they are
    // destroyed.
    _sequence.Kill();
    for (const auto& icon : _allCreated)
        if (icon) engine::Destroy(*icon);
    _allCreated.clear();

    const std::int64_t count = FixAmount(amount);
    if (count <= 0) return false;
    // If the point can't be converted, the icons start at the node's own origin, which is also
    // their target.
    const Vec3 start = engine::View::Main().ToLocal(Owner(), startScreenPosition).value_or(Vec2());
    const float interval = _settings->spawnRate > 0 ? 1 / _settings->spawnRate : 0;
    // All icons take equally long, so this is also the time between the first and last arrival.
    // With 5 icons at a rate of 28 it's 4 / 28, or about 0.14 seconds.
    const float rest = interval * static_cast<float>(count - 1);
    _sequence = engine::Sequence(*this);
    CreateElement(start, 0, [rest, onArrived = std::move(onCollectStarted)] {
        if (onArrived) onArrived(rest);
    });
    for (std::int64_t i = 1; i < count; ++i) CreateElement(start, interval * static_cast<float>(i), {});
    return true;
}

std::int64_t CurrencyAnimator::FixAmount(std::int64_t amount) const {
    const auto& ranges = _settings->ranges;
    if (ranges.empty()) return 1;
    // With ranges of {5, 5}, {50, 10} and {500, 20}, an amount of 3 gives 3 icons, 40 gives 10 and
    // 9000 gives 20. Zero or less is returned as it is, which makes `Animate` return false.
    if (amount <= ranges.front().amount) return amount;
    const auto range = std::find_if(ranges.begin() + 1, ranges.end(),
                                    [amount](const auto& r) { return amount <= r.amount; });
    return range != ranges.end() ? range->spawnCount : ranges.back().spawnCount;
}

void CurrencyAnimator::CreateElement(Vec3 start, float delay, std::function<void()> onArrived) {
    engine::Node& icon = framework::ResourceManager::Instantiate(_settings->spawnTemplate->Root(), &Owner());
    _allCreated.emplace_back(&icon);
    icon.SetActive(false);
    icon.SetLocalPosition(start);

    const float reach = Random(_settings->spawnRadiusMin, _settings->spawnRadiusMax);
    const Vec3 out = start + engine::DirectionAt(Random(0, 360)) * reach;
    // With the default settings, an icon without delay departs after 0.2 seconds and arrives after
    // 0.65.
    const float departure = delay + _settings->spawnDuration + _settings->collectDelay;
    _sequence.InsertCall(delay, [&icon] { icon.SetActive(true); });
    _sequence.Insert(
        delay,
        engine::tween::LocalPosition(icon, out, _settings->spawnDuration).SetEase(_settings->spawnEasing));
    // The icon is a child of this node, so the path's end, a local position of zero, is the node
    // itself.
    _sequence.Insert(departure,
                     engine::tween::LocalPath(icon, {Bend(out), Vec3()}, _settings->collectDuration)
                         .SetEase(_settings->collectEasing));
    _sequence.InsertCall(departure + _settings->collectDuration,
                         [this, &icon, arrived = std::move(onArrived)] {
                             engine::Destroy(icon);
                             _onArrived.Raise();
                             if (arrived) arrived();
                         });
}

Vec3 CurrencyAnimator::Bend(Vec3 from) {
    const float length = from.XY().Length();
    // At the target there is no direction to turn aside from, and the division below would be by
    // zero.
    if (length == 0) return from;
    // The unit vector at a right angle to the path. From (30, 40) it's (-0.8, 0.6), so a random
    // shift of 50 moves the middle from (15, 20) to (-25, 50).
    const Vec2 aside = Vec2{-from.y, from.x} / length;
    return from * 0.5f + aside * Random(-_settings->collectDeviation, _settings->collectDeviation);
}

float CurrencyAnimator::Random(float min, float max) {
    return std::uniform_real_distribution(min, max)(_random);
}

}  // namespace client
