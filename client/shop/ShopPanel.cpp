/*
 * Fills the sections of the shop and scrolls to the one that matters. Events only mark the panel
 * as outdated, and Update then calls Refresh, which also runs when the panel is set up. Refresh
 * fills the sections, scrolls to something new and marks everything as seen, in that order, as
 * each step needs the state left by the one before. A new offer of a chain is held back until the
 * rewards of a purchase have been claimed.
 */
#include "client/shop/ShopPanel.h"

#include <algorithm>

#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/shop/ChestKeys.h"
#include "client/shop/EnergyOfferSlot.h"
#include "client/shop/FreeGemsOffersSlot.h"
#include "client/shop/GemsOfferSlot.h"
#include "client/shop/SpecialOfferSlot.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"
#include "framework/ui/ScrollTools.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerChests.h"
#include "game/rules/PlayerOffers.h"

namespace client {
namespace {

// Three special offers still use the large layout; a fourth moves all of them to the other list.
constexpr int MOST_LARGE_OFFERS = 3;
constexpr float SCROLLING_SECONDS = 0.3f;

/// Fills a section of the shop, and hides it if it is empty.
template <class TSlot, class TItem, class... TArgs>
void Fill(framework::Slots& section, const std::vector<std::shared_ptr<TItem>>& items, TArgs... args) {
    section.RebuildSlots<TSlot>(items, [&](TSlot& slot, const auto& item) { slot.Setup(item, args...); });
    // ScrollTo ignores inactive sections, so this also prevents scrolling to an empty one.
    section.Owner().SetActive(!items.empty());
}

std::int64_t EnergyOf(const std::shared_ptr<const game::ShopProduct>& product) {
    const auto* const data = product->Data();
    // Products without data or rewards count as zero and are therefore sorted to the front.
    return data && data->rewardses ? data->rewardses->energy : 0;
}

}  // namespace

void ShopPanel::Describe(engine::Descriptor<ShopPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&ShopPanel::_scroll, &ShopPanel::_energySlots, &ShopPanel::_gems,
                     &ShopPanel::_freeGemsSlots, &ShopPanel::_gemsSlots, &ShopPanel::_specialOffers,
                     &ShopPanel::_specialOffersMoreThanThree, &ShopPanel::_featuredOffers,
                     &ShopPanel::_chests>();
}

void ShopPanel::OnEvent(const game::model::UpdateOffersEventData&) {
    auto* const game = GameServices::Gameplay();
    // If an update brings no new offer of a chain, the one already waiting is kept.
    if (const auto offer = game ? game->PlayerOffers().chainOffers.GetNew() : nullptr) _chainedOffer = offer;
    // Refreshing is left to Update, so several events in a row cause a single rebuild.
    _isOutdated = true;
}

void ShopPanel::OnEvent(const PurchaseRewardsClaimedEventData& event) {
    if (event.canShowChainedOffer) ShowChainOfferPopup();
    _isOutdated = true;
}

bool ShopPanel::CatchesPress(const engine::PointerEvent&) {
    // The state has to be read before Kill, which ends the scrolling. The result tells whether the
    // press interrupted a movement.
    const bool isOnItsWay = _scrolling.IsPlaying();
    _scrolling.Kill();
    return isOnItsWay;
}

void ShopPanel::OnSetup(const framework::PanelConfig* config, int /*tabIndex*/) {
    // Refresh comes first because it fills the sections and selects the list of special offers
    // used below. It may also request a scroll to something new, which the request below then
    // overrides.
    Refresh();
    if (framework::ConfigAs<ShopPanelScrollToSpecialsConfig>(config))
        ScrollTo(_specialOffersSlots->Owner());
    else if (framework::ConfigAs<ShopPanelScrollToFeaturedConfig>(config))
        ScrollTo(_featuredOffers->Owner());
    else if (framework::ConfigAs<ShopPanelScrollToEnergyConfig>(config))
        ScrollTo(_energySlots->Owner());
    else if (framework::ConfigAs<ShopPanelScrollToGemsConfig>(config))
        ScrollTo(*_gems);
}

void ShopPanel::Update() {
    // Otherwise the animation and the player's finger would both move the list.
    if (_scroll->IsDragged()) _scrolling.Kill();
    if (_isOutdated) Refresh();
}

void ShopPanel::Refresh() {
    _isOutdated = false;
    // A default is needed because OnSetup dereferences this even if there is no gameplay and
    // Refresh returns early.
    _specialOffersSlots = _specialOffers;
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    ShowSections(game->PlayerOffers());
    // This must run before everything is marked as seen, or nothing would be new any more. It must
    // also follow ShowSections, which decides which sections are active.
    ScrollToNew(game->PlayerOffers());
    game->PlayerOffers().MarkAsSeenAll();
    game->PlayerChests().MarkAsSeenAll();
}

void ShopPanel::ShowSections(game::PlayerOffers& offers) {
    ShowSpecialOffers(offers);
    Fill<SpecialOfferSlot>(*_featuredOffers, offers.GetFeaturedOffers(), 1);
    auto gems = offers.gemOffers.Get();
    // The cheapest gem pack comes first, and packs with equal prices keep their order.
    std::ranges::stable_sort(gems, {}, &game::Offer::Price);
    Fill<GemsOfferSlot>(*_gemsSlots, gems);
    Fill<FreeGemsOffersSlot>(*_freeGemsSlots, offers.gemOffers.GetFreeOffers());
    // Both sections must be filled before this line, as it reads the active states that Fill has
    // just set. The container is hidden only if both are empty.
    _gems->SetActive(_freeGemsSlots->Owner().IsActiveSelf() || _gemsSlots->Owner().IsActiveSelf());
    auto energy = offers.energyOffers.Get();
    std::ranges::stable_sort(energy, {}, EnergyOf);
    Fill<EnergyOfferSlot>(*_energySlots, energy);
}

void ShopPanel::ShowSpecialOffers(game::PlayerOffers& offers) {
    const auto specials = offers.GetShopSpecialOffers(false);
    const int count = static_cast<int>(specials.size());
    const bool areMany = count > MOST_LARGE_OFFERS;
    // Two offers use the large list and four the other one. With none, requests to scroll to the
    // special offers lead to the featured ones.
    _specialOffersSlots = areMany     ? _specialOffersMoreThanThree
                          : count > 0 ? _specialOffers
                                      : _featuredOffers;
    // Both lists are filled each time, one of them with nothing. This clears and hides the layout
    // that was in use before the number of offers changed.
    Fill<SpecialOfferSlot>(*_specialOffers, areMany ? decltype(specials)() : specials, count);
    Fill<SpecialOfferSlot>(*_specialOffersMoreThanThree, areMany ? specials : decltype(specials)(), 0);
}

void ShopPanel::ScrollToNew(game::PlayerOffers& offers) {
    // Not checked for null here, because Refresh has already returned if there is no gameplay. Any
    // other caller must make sure of that too.
    auto* const game = GameServices::Gameplay();
    // The order is the priority, and only the first match is used. New free gems, for example, win
    // over a new chest.
    if (offers.specialOffers.IsSomethingNew() || offers.flashOffers.IsSomethingNew() ||
        offers.chainOffers.IsSomethingNew())
        ScrollTo(_specialOffersSlots->Owner());
    else if (offers.gemOffers.IsSomethingNewInFreeOffers())
        ScrollTo(_freeGemsSlots->Owner());
    else if (game->PlayerChests().IsSomethingNew(ChestKeys()))
        ScrollTo(*_chests);
    else if (offers.gemOffers.IsSomethingNew())
        ScrollTo(*_gems);
    else if (offers.energyOffers.IsSomethingNew())
        ScrollTo(_energySlots->Owner());
}

bool ShopPanel::IsInFullView(const engine::Node& section) const {
    const engine::Node& viewport = _scroll->Viewport();
    const engine::Rect view = viewport.Rect();
    const engine::Rect bounds = section.BoundsIn(viewport);
    // In a view from -300 to 300, a section from -100 to 250 is fully visible, but one from -100
    // to 350 isn't. A section taller than the view never is, so it gets centred.
    return bounds.Min().y >= view.Min().y && bounds.Max().y <= view.Max().y;
}

void ShopPanel::ScrollTo(engine::Node& section) {
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner || !section.IsActiveSelf()) return;
    // The target is held as a reference that can be tested, as the node may be gone when this
    // runs. Whether the panel is visible is recorded now, because by then a shop that is just
    // opening may have become active.
    const auto scroll = [this, target = engine::Ref<engine::Node>(&section), isSeen = Owner().IsActive()] {
        if (!target) return;
        // An earlier animation is stopped even if no new one follows, so that it can't carry the
        // section out of view again.
        _scrolling.Kill();
        // Don't scroll if the whole section is visible: moving it to the middle would only hide other
        // sections.
        if (IsInFullView(*target)) return;
        const float end = framework::ScrollTools::GetVerticalCenter(_scroll.Get(), target.Get());
        const auto place = [this] { return _scroll->NormalizedPosition(1); };
        const auto move = [this](float position) { _scroll->SetNormalizedPosition(1, position); };
        // While the shop is still opening, the position is set at once, so the player sees it
        // already in place.
        if (!isSeen) return move(end);
        _scrolling = engine::tween::Value<float>(*_scroll, place, move, end, SCROLLING_SECONDS);
        _scrolling.SetEase(engine::Ease::InOutQuad);
    };
    // The layout needs time to place slots that were just rebuilt. Measured right away, the bounds
    // could still be the old ones.
    runner->ScheduleWithFrames(2, framework::Bind(this, scroll));
}

void ShopPanel::ShowChainOfferPopup() {
    // The offer is taken out of the member, so it is shown at most once. If it has ended by now,
    // it is dropped.
    const auto offer = std::exchange(_chainedOffer, nullptr);
    if (offer && offer->IsActive(GameServices::GetCurrentTimestamp()))
        PanelsManager::ShowWhenReady(PanelType::ChainOfferPanel,
                                     framework::MakeConfig(ChainOfferPanelConfig{offer}));
}

}  // namespace client
