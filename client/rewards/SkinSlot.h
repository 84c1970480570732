#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/rewards/ItemBase.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Shows a skin as it looks for the gender of the player's hero. Hides itself if the skin is unknown, unless
/// it's part of an `ItemSlot`.
class SkinSlot final : public ItemBase {
public:
    static void Describe(engine::Descriptor<SkinSlot>& d);

    void Setup(const game::model::ItemConfig* item) override;
    bool IsValid(const game::model::ItemConfig* item) const override;

private:
    engine::Ref<AssetImageLoader> _icon;
    /// 1 for skins that only men wear, 2 for those that only women wear, otherwise 0.
    engine::Ref<framework::MultiSwitch> _genderSwitch;
    engine::Ref<engine::Label> _amount;
};

}  // namespace client
