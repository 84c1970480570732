#pragma once

#include <functional>

#include "client/core/GameServices.h"
#include "client/rewards/SkinSlot.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// Presents a skin that the player has just received: it grows into the middle of the screen, stays a moment
/// and shrinks to where it belongs, which is the place that data gives its slot.
class ItemAnimator : public engine::Component {
public:
    static void Describe(engine::Descriptor<ItemAnimator>& d);

    /// From a point on the screen, in pixels. Takes the place of a presentation that is still going on, whose
    /// call is then not made.
    void Animate(engine::Vec2 startScreenPosition, std::uint64_t id, std::function<void()> onFinish);

private:
    engine::Ref<SkinSlot> _slot;
    engine::Sequence _sequence;
};

/// Is there for all under its own type, as long as it lives.
template <class T>
class ItemAnimatorService : public ItemAnimator, public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<T>& d) { d.template Base<ItemAnimator>(); }

private:
    void Awake() override { GameServices::AddService<T>(static_cast<T*>(this)); }
};

/// For skins that go to the player's hero.
class HeroItemAnimator final : public ItemAnimatorService<HeroItemAnimator> {};
/// For those that come from the shop.
class ShopItemAnimator final : public ItemAnimatorService<ShopItemAnimator> {};

}  // namespace client
