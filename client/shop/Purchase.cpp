/*
 * Checks and starts purchases, then reports the result and presents what was bought. Offers go to
 * the game server if they are free and to the store otherwise, while shop products are paid for
 * with gems. The checks come first and end in an alert. The answers arrive later through
 * callbacks, which therefore hold their own copies of the options and rewards.
 */
#include "client/shop/Purchase.h"

#include "client/core/HeldValues.h"
#include "client/core/Localization.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/core/PurchaseRewardsClaimedEventData.h"
#include "client/notices/ErrorNotifier.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/services/store/IStoreClient.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/EnergyOffers.h"
#include "game/rules/Offer.h"

namespace client {

using game::model::Player;
using game::model::RaiseEvent;
using game::model::Root;

namespace {

void End(const PurchaseOptions& options, PurchaseEnd end) {
    if (options.onEnd) options.onEnd(end);
}

void Refuse(const PurchaseOptions& options, PurchaseEnd end, const char* alert) {
    ErrorNotifier::ShowAlert(alert);
    End(options, end);
}

void ShowRewards(const game::model::ItemConfigs& rewards, const PurchaseOptions& options) {
    auto* const texts = GameServices::Localization();
    // The callback is copied because the popup closes after this function has returned, when the
    // options may be gone. It runs before the event that lets the shop show the next offer of a
    // chain.
    const auto onClose = [onRewardsClosed = options.onRewardsClosed] {
        if (onRewardsClosed) onRewardsClosed();
        RaiseEvent<PurchaseRewardsClaimedEventData>(true);
    };
    PanelsManager::ShowRewards(
        {.rewards = rewards, .label = texts ? texts->Translate("T_YOUR_PURCHASE") : "", .onClose = onClose});
    auto* const localData = GameServices::LocalData();
    // The flag is set as soon as the popup is requested, not when the player closes it.
    if (localData && options.recommendsGuild) localData->showGuildRecommendationPanel = true;
}

}  // namespace

void Buy(std::shared_ptr<const game::Offer> offer, PurchaseOptions options) {
    if (!offer) return;
    // Offers that the server has withdrawn aren't active, either.
    if (!offer->IsActive(GameServices::GetCurrentTimestamp()))
        return Refuse(options, PurchaseEnd::NotActive, "I_OFFER_NOT_ACTIVE");
    // This comes after the check for activity, so an offer that has ended and is also used up is
    // reported as not active.
    if (!offer->CanBeBought()) return Refuse(options, PurchaseEnd::LimitReached, "I_OFFER_LIMIT_REACHED");

    // Keep the rewards, as the server may withdraw the offer once it is sold.
    const game::model::ItemConfigs rewards = offer->GetRewards();
    if (offer->IsFree()) {
        // Only the branch with the popup leads to onRewardsClosed and the guild recommendation.
        // When gems fly in instead, neither happens.
        const auto onFinish = [options, rewards](bool isBought) {
            if (isBought && options.showsFreeRewards) ShowRewards(rewards, options);
            if (isBought && !options.showsFreeRewards) HeldValues::FlyIn({PlayerValue::Gems}, options.start);
            End(options, isBought ? PurchaseEnd::Done : PurchaseEnd::Failed);
        };
        if (auto* const game = GameServices::Gameplay())
            game->shopActions.BuyFreeOffer(offer->Id(), game->Await(onFinish));
        return;
    }
    // The account is noted when the payment starts, since the store may answer much later.
    const auto onPaymentStatus = [options, rewards, buyer = MyId()](const framework::IPaymentStatus& status) {
        // The rewards belong to the buyer. Show nothing if another account is playing by now.
        if (MyId() != buyer) return;
        const bool isBought = status.Result() == framework::PaymentTransactionResult::Ok;
        // The popup is requested before onEnd is called, so onEnd runs without waiting for the
        // player to close it.
        if (isBought) ShowRewards(rewards, options);
        End(options, isBought ? PurchaseEnd::Done : PurchaseEnd::Failed);
    };
    if (auto* const store = GameServices::GetService<framework::IStoreClient>())
        store->Buy(offer, onPaymentStatus);
}

void Buy(const game::ShopProduct& product, PurchaseOptions options) {
    const auto* const data = product.Data();
    auto* const game = GameServices::Gameplay();
    // Without gameplay the function returns silently, and onEnd isn't called.
    if (!game) return;
    // This has to precede the lines below, which read the price and the reward from the data.
    if (!data) return Refuse(options, PurchaseEnd::NotActive, "I_OFFER_NOT_ACTIVE");
    const std::int64_t price = ValueOf(data->gemsPrice);
    // A balance equal to the price is enough: 50 gems buy a product for 50. As this check precedes
    // the one for activity, a product that has ended and is too expensive is reported as lacking
    // gems.
    if (GameServices::Data(&Root::player, &Player::gems) < price)
        return Refuse(options, PurchaseEnd::NotEnoughGems, "I_NOT_ENOUGH_GEMS");
    if (!product.IsActive(GameServices::GetCurrentTimestamp()))
        return Refuse(options, PurchaseEnd::NotActive, "I_OFFER_NOT_ACTIVE");

    // Logging is optional here: if the services aren't initialised, the purchase continues without
    // it.
    if (framework::Services::Initialized())
        framework::Services::Log()->Info(framework::SafeFormat(
            "buying energy {0} for: {1}", data->rewardses ? data->rewardses->energy : 0, price));
    // No popup is shown for energy, so only the start position and onEnd matter among the options.
    const auto onFinish = [options](bool isBought) {
        if (isBought) HeldValues::FlyIn({PlayerValue::Energy}, options.start);
        End(options, isBought ? PurchaseEnd::Done : PurchaseEnd::Failed);
    };
    game->shopActions.BuyShopProduct(product.Id(), game->Await(onFinish));
}

}  // namespace client
