#pragma once

#include "client/rewards/ItemBase.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Gives screens the animator that moves the item.
class ItemAnimatorExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemAnimatorExtension>& d);

    void Setup(const game::model::ItemConfig* /*item*/) override {}
    engine::Animator* Animator() const { return _animator.Get(); }
    /// Hides or shows the item. It pops up when it's shown again.
    void SetHidden(bool isHidden) const;
    /// Plays a short animation for an item that is collected in place.
    void PlayCollected() const;

private:
    engine::Ref<engine::Animator> _animator;
};

class ItemIsDuplicateExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemIsDuplicateExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _duplicateSwitch;
};

class ItemIsTakenExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemIsTakenExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _takenSwitch;
};

/// The switch's state is the quality of a skin, or 0 for other items.
class ItemQualityExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemQualityExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _qualitySwitch;
};

class ItemIsLegendaryExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemIsLegendaryExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _switch;
};

/// Shows whether the player already has the skin.
class ItemIsOwnedExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemIsOwnedExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _ownedSwitch;
};

}  // namespace client
