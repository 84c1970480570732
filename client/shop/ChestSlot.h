#pragma once

#include <functional>

#include "client/assets/AssetImageLoader.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class SeasonChest;
}

namespace client {

/// A chest in the shop.
class ChestSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ChestSlot>& d);

    void Setup(std::shared_ptr<const game::model::SeasonChest> chest, std::function<void()> onChestTimeEnd);
    void OnClick();

private:
    engine::Ref<AssetImageLoader> _icon;
    /// On if the player has a key for this chest.
    engine::Ref<framework::MultiSwitch> _badge;
    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::shared_ptr<const game::model::SeasonChest> _chest;
};

}  // namespace client
