#pragma once

#include <set>

#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"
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
    /// A reload may empty the gift and bring it anew.
    std::int64_t _giftId = 0;
};

/// Offers each gift of a group once during a stay at home. One that the server refuses comes back, and would
/// else keep the player in its popup for ever.
class HiddenGiftsOpener : public HomePopupOpener, public framework::Listens<game::model::GameStateEventData> {
public:
    void OnEvent(const game::model::GameStateEventData& event) override;

protected:
    using Gifts = std::vector<std::shared_ptr<const game::model::Gift>>;

    explicit HiddenGiftsOpener(game::model::Gift::Group group) : _group(group) {}

    /// Up to so many of those that are due, the newest first. They count as offered from now on.
    Gifts TakeGifts(std::size_t most = SIZE_MAX);

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    const game::model::Gift::Group _group;
    std::set<std::int64_t> _offered;
};

/// Opens a `GiftPopup` for one gift after the other.
class GiftPopupOpener : public HiddenGiftsOpener {
public:
    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;

protected:
    GiftPopupOpener(PanelType popup, game::model::Gift::Group group)
        : HiddenGiftsOpener(group), _popup(popup) {}

private:
    const PanelType _popup;
};

}  // namespace client
