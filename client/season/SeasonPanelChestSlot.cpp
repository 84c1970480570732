/*
 * Shows a chest with its pictures and a timer, and opens its preview on a click. `Setup` may be
 * called repeatedly with another chest or null. The slot shares ownership of the chest, so a later
 * click can still use it after the caller's list is gone.
 */
#include "client/season/SeasonPanelChestSlot.h"

#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/FindChest.h"
#include "game/model/Chests.h"
#include "game/model/Season.h"

namespace client {

void SeasonPanelChestSlot::Describe(engine::Descriptor<SeasonPanelChestSlot>& d) {
    using Slot = SeasonPanelChestSlot;
    d.RequiredFields<&Slot::_image, &Slot::_picture, &Slot::_timer>();
    d.Methods<&Slot::OnClick>();
}

void SeasonPanelChestSlot::Setup(std::shared_ptr<const game::model::SeasonChest> chest,
                                 std::function<void()> onChestEnded) {
    _chest = std::move(chest);
    // A missing chest and one without known details both get the picture id 0.
    const auto known = _chest ? FindChest(ValueOf(_chest->id)) : nullptr;
    _image->Setup(known ? ValueOf(known->seasonChestBackground) : 0);
    _picture->Setup(known ? ValueOf(known->shopPreviewId) : 0);
    // The chest can still be opened in its last second.
    const std::int64_t end = _chest ? ValueOf(_chest->endTimestamp) : 0;
    // An end of 5000 sets the timer to 5001, but 0 stays 0, so that a missing end time doesn't
    // turn into a real one.
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end > 0 ? end + 1 : 0, std::move(onChestEnded));
}

void SeasonPanelChestSlot::OnClick() {
    if (_chest) PanelsManager::Show(PanelType::ChestPreviewPanel, ChestPreviewPanelConfig{_chest});
}

}  // namespace client
