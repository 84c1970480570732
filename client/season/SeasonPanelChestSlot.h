#pragma once

#include <functional>

#include "client/assets/AssetImageLoader.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class SeasonChest;
}

namespace client {

/// A chest of the season with the time left to open it.
class SeasonPanelChestSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonPanelChestSlot>& d);

    /// `chest` may be null.
    void Setup(std::shared_ptr<const game::model::SeasonChest> chest, std::function<void()> onChestEnded);
    void OnClick();

private:
    /// The picture behind the chest.
    engine::Ref<AssetImageLoader> _image;
    engine::Ref<AssetImageLoader> _picture;
    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::shared_ptr<const game::model::SeasonChest> _chest;
};

}  // namespace client
