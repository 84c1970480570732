#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PurchaseRewardsClaimedEventData.h"
#include "engine/motion/tween/Tween.h"
#include "framework/core/Listens.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"

namespace game {
class Offer;
class PlayerOffers;
}  // namespace game

namespace client {

/// Sells offers, gems, energy and chests, in sections from top to bottom. Opens at the section that the
/// player has asked for, or otherwise at what is new.
class ShopPanel final
    : public GamePanel,
      public engine::IBeginDrag,
      public framework::Listens<game::model::UpdateOffersEventData, PurchaseRewardsClaimedEventData> {
public:
    static void Describe(engine::Descriptor<ShopPanel>& d);

    PanelType Type() const override { return PanelType::Shop; }

    void OnEvent(const game::model::UpdateOffersEventData&) override;
    void OnEvent(const PurchaseRewardsClaimedEventData& event) override;

    /// A touch stops the automatic scrolling to a section, just as it stops a list that is still rolling.
    bool CatchesPress(const engine::PointerEvent& event) override;
    bool WantsDrag(const engine::PointerEvent&) const override { return false; }
    void OnBeginDrag(engine::PointerEvent&) override {}

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }
    void Update() override;

    /// Shows all offers and scrolls to a section with something new. All offers and chests then count as
    /// seen.
    void Refresh();
    void ShowSections(game::PlayerOffers& offers);
    void ShowSpecialOffers(game::PlayerOffers& offers);
    void ScrollToNew(game::PlayerOffers& offers);
    /// Scrolls to the section as soon as the layout has placed it. If there are several calls, the last one
    /// counts. The scrolling is visible only if the shop is already open.
    void ScrollTo(engine::Node& section);
    bool IsInFullView(const engine::Node& section) const;

    void ShowChainOfferPopup();

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Tween _scrolling;
    engine::Ref<framework::Slots> _energySlots;
    /// Contains the free gems and the gem packs, so that players see both when the shop scrolls to the gems.
    engine::Ref<engine::Node> _gems;
    engine::Ref<framework::Slots> _freeGemsSlots;
    engine::Ref<framework::Slots> _gemsSlots;
    engine::Ref<framework::Slots> _specialOffers;
    engine::Ref<framework::Slots> _specialOffersMoreThanThree;
    engine::Ref<framework::Slots> _featuredOffers;
    engine::Ref<engine::Node> _chests;

    /// The list of special offers that is in use. Without special offers, the list of featured offers.
    engine::Ref<framework::Slots> _specialOffersSlots;
    /// A new offer of a chain. Shown when the player has closed the popup with a purchase's rewards.
    std::shared_ptr<const game::Offer> _chainedOffer;
    bool _isOutdated = false;
};

}  // namespace client
