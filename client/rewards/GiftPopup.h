#pragma once

#include <set>

#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"
#include "game/model/Gift.h"

/// The common parts of popups that hand over gifts which the mailbox doesn't show.
namespace client {

struct GiftPopupConfig {
    std::shared_ptr<const game::model::Gift> gift;
    std::function<void()> onClose;
};

class GiftPopup : public HomePopup<GiftPopupConfig> {
public:
    static void Describe(engine::Descriptor<GiftPopup>& d);

    /// Collects the gift and closes the popup. Energy, experience and gems fly to their counters once the
    /// server has confirmed this.
    void Claim();

    void OnAndroidBackButton() override {
        if (IsBackKeyMeant()) Claim();
    }

protected:
    void Setup(const GiftPopupConfig& config) override;

    /// Null if the popup was opened without a gift.
    const game::model::Gift* Gift() const { return _gift.get(); }

private:
    /// Not set for trophies, which are shown in another way.
    engine::Ref<framework::Slots> _rewards;

    std::shared_ptr<const game::model::Gift> _gift;
    /// Stored separately, because `_gift` is emptied when the gift is removed from the state tree.
    std::int64_t _giftId = 0;
};

/// Offers each gift of a group once while the player stays on the home screen, and again after a reload. If
/// the server refuses to hand over a gift, it remains in the list, and its popup would otherwise open again
/// and again.
class HiddenGiftsOpener : public HomePopupOpener, public framework::Listens<game::model::GameStateEventData> {
public:
    void OnEvent(const game::model::GameStateEventData& event) override;

protected:
    using Gifts = std::vector<std::shared_ptr<const game::model::Gift>>;

    explicit HiddenGiftsOpener(game::model::Gift::Group group) : _group(group) {}

    /// Returns up to `most` gifts that haven't been offered yet, the newest first. They count as offered from
    /// now on.
    Gifts TakeGifts(std::size_t most = SIZE_MAX);

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    const game::model::Gift::Group _group;
    std::set<std::int64_t> _offered;
};

/// Opens a `GiftPopup` for one gift after another.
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
