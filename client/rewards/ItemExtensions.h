#pragma once

#include "client/rewards/ItemBase.h"
#include "engine/motion/animator/Animator.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Keeps the animator with which screens move the item.
class ItemAnimatorExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemAnimatorExtension>& d);

    void Setup(const game::model::ItemConfig* /*item*/) override {}
    engine::Animator* Animator() const { return _animator.Get(); }
    /// The item leaps out when it no longer is.
    void SetHidden(bool isHidden) const;
    /// For one that is collected where it lies.
    void Bow() const;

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

/// Its state is the quality of a skin, and 0 for everything else.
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

/// Whether the player has the skin already.
class ItemIsOwnedExtension final : public ItemExtension {
public:
    static void Describe(engine::Descriptor<ItemIsOwnedExtension>& d);
    void Setup(const game::model::ItemConfig* item) override;

private:
    engine::Ref<framework::MultiSwitch> _ownedSwitch;
};

}  // namespace client
