#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class Battle;
}

namespace client {

struct EventInfoConfig {
    std::shared_ptr<const game::model::Battle> eventBattle;
    std::function<void()> onClose;
};

/// Announces a boss event, with a button that opens it.
class EventInfoPanel final : public HomePopup<EventInfoConfig> {
public:
    static void Describe(engine::Descriptor<EventInfoPanel>& d);

    PanelType Type() const override { return PanelType::EventInfo; }

    void GoToEvent();

private:
    void Setup(const EventInfoConfig& config) override;

    engine::Ref<AssetImageLoader> _background;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<framework::MultiSwitch> _eventEndedSwitch;

    std::shared_ptr<const game::model::Battle> _battle;
};

/// Opens the announcement of the current or next boss event, unless the player has already seen it.
class EventInfoOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<EventInfoOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

}  // namespace client
