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

/// All that is for sale, in sections one below the other. It opens at what is new, or at the section that the
/// player has asked for.
class ShopPanel final
    : public GamePanel,
      public engine::IBeginDrag,
      public framework::Listens<game::model::UpdateOffersEventData, PurchaseRewardsClaimedEventData> {
public:
    static void Describe(engine::Descriptor<ShopPanel>& d);

    PanelType Type() const override { return PanelType::Shop; }

    void OnEvent(const game::model::UpdateOffersEventData&) override;
    void OnEvent(const PurchaseRewardsClaimedEventData& event) override;

    /// A finger stops the way to a section, as it stops a list that rolls.
    bool CatchesPress(const engine::PointerEvent& event) override;
    bool WantsDrag(const engine::PointerEvent&) const override { return false; }
    void OnBeginDrag(engine::PointerEvent&) override {}

private:
    void OnSetup(const framework::PanelConfig* config, int tabIndex) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }
    void Update() override;

    /// The player sees what is new, which thereby isn't new any more.
    void Refresh();
    void ShowSections(game::PlayerOffers& offers);
    void ShowSpecialOffers(game::PlayerOffers& offers);
    void ScrollToNew(game::PlayerOffers& offers);
    /// Once the sections have found their places. The last one asked for counts. Who is in the shop already
    /// sees the way there.
    void ScrollTo(engine::Node& section);
    bool IsInFullView(const engine::Node& section) const;

    void ShowChainOfferPopup();

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Tween _scrolling;
    engine::Ref<framework::Slots> _energySlots;
    engine::Ref<framework::Slots> _freeGemsSlots;
    engine::Ref<framework::Slots> _gemsSlots;
    engine::Ref<framework::Slots> _specialOffers;
    engine::Ref<framework::Slots> _specialOffersMoreThanThree;
    engine::Ref<framework::Slots> _featuredOffers;
    engine::Ref<engine::Node> _chests;

    /// The one of the two lists that is in use. While neither is there, the featured offers have their place.
    engine::Ref<framework::Slots> _specialOffersSlots;
    /// What a purchase has unlocked, until its rewards are collected.
    std::shared_ptr<const game::Offer> _chainedOffer;
    bool _isOutdated = false;
};

}  // namespace client
