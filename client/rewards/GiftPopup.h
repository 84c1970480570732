#pragma once

#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "framework/ui/Slots.h"
#include "game/model/Gift.h"

/// What the popups have in common that hand over a gift which shows nowhere else.
namespace client {

struct GiftPopupConfig {
    std::shared_ptr<const game::model::Gift> gift;
    std::function<void()> onClose;
};

class GiftPopup : public HomePopup<GiftPopupConfig> {
public:
    static void Describe(engine::Descriptor<GiftPopup>& d);

    /// What was in it flies to its counters once the server has handed it over.
    void Claim();

    void OnAndroidBackButton() override {
        if (IsBackKeyMeant()) Claim();
    }

protected:
    void Setup(const GiftPopupConfig& config) override;

    /// Null where the popup was opened without one.
    const game::model::Gift* Gift() const { return _gift.get(); }

private:
    /// Trophies stand for themselves.
    engine::Ref<framework::Slots> _rewards;

    std::shared_ptr<const game::model::Gift> _gift;
};

/// Opens such a popup as long as there are gifts for it, the newest first.
class GiftPopupOpener : public HomePopupOpener {
public:
    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;

protected:
    GiftPopupOpener(PanelType popup, game::model::Gift::Group group) : _popup(popup), _group(group) {}

private:
    const PanelType _popup;
    const game::model::Gift::Group _group;
};

}  // namespace client
