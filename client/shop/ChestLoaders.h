#pragma once

#include "client/shop/AnimatedChest.h"
#include "client/shop/Chest.h"
#include "framework/assets/BundleLoader.h"
#include "game/model/Chests.h"

/// Both bring chests that players get as files of their own.
namespace client {

using StaticChestPtr = std::shared_ptr<const game::model::StaticChest>;

/// The chest to look at.
class ChestLoader final : public framework::BundleLoader<StaticChestPtr, Chest> {
public:
    static void Describe(engine::Descriptor<ChestLoader>& d) { d.Base<BundleLoader>(); }

private:
    std::uint64_t GetFileId(const StaticChestPtr& chest) const override {
        return chest ? ValueOf(chest->chestPreviewAssetId) : 0;
    }
    void SetupBundle(const StaticChestPtr& /*chest*/, Chest& /*model*/) override {}
};

/// The chest that opens.
class AnimatedChestLoader final : public framework::BundleLoader<StaticChestPtr, AnimatedChest> {
public:
    static void Describe(engine::Descriptor<AnimatedChestLoader>& d) { d.Base<BundleLoader>(); }

private:
    std::uint64_t GetFileId(const StaticChestPtr& chest) const override {
        return chest ? ValueOf(chest->chestAnimationId) : 0;
    }
    void SetupBundle(const StaticChestPtr& /*chest*/, AnimatedChest& /*model*/) override {}
};

}  // namespace client
