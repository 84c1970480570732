#pragma once

#include "client/shop/AnimatedChest.h"
#include "client/shop/Chest.h"
#include "framework/assets/BundleLoader.h"
#include "game/model/Chests.h"

/// Loaders for the scene objects of chests, which the game downloads as separate files.
namespace client {

using StaticChestPtr = std::shared_ptr<const game::model::StaticChest>;

/// Loads the closed chest for the preview.
class ChestLoader final : public framework::BundleLoader<StaticChestPtr, Chest> {
public:
    static void Describe(engine::Descriptor<ChestLoader>& d) { d.Base<BundleLoader>(); }

private:
    std::uint64_t GetFileId(const StaticChestPtr& chest) const override {
        return chest ? ValueOf(chest->chestPreviewAssetId) : 0;
    }
    void SetupBundle(const StaticChestPtr& /*chest*/, Chest& /*model*/) override {}
};

/// Loads the chest with its opening animation.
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
