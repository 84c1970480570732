#pragma once

#include <functional>

#include "client/core/GameServices.h"
#include "client/rewards/SkinSlot.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// Presents an item that the player has just received in a tutorial: it grows into the middle of the screen,
/// stays a moment and shrinks towards its slot's anchor.
class ItemAnimator : public engine::Component {
public:
    static void Describe(engine::Descriptor<ItemAnimator>& d);

    /// `startScreenPosition` is in pixels, and `id` is the item's skin id. A new call replaces a presentation
    /// that is still running and drops its callback.
    void Animate(engine::Vec2 startScreenPosition, std::uint64_t id, std::function<void()> onFinish);

private:
    engine::Ref<SkinSlot> _slot;
    engine::Sequence _sequence;
};

/// Registers itself as the service of type `T` until it's destroyed.
template <class T>
class ItemAnimatorService : public ItemAnimator, public framework::ICustomService {
public:
    static void Describe(engine::Descriptor<T>& d) { d.template Base<ItemAnimator>(); }

private:
    void Awake() override { GameServices::AddService<T>(static_cast<T*>(this)); }
};

/// For items that the hero can wear. Used on the menu button that leads to the hero.
class HeroItemAnimator final : public ItemAnimatorService<HeroItemAnimator> {};
/// For items that are needed in the shop, such as chest keys. Used on the menu button that leads there.
class ShopItemAnimator final : public ItemAnimatorService<ShopItemAnimator> {};

}  // namespace client
