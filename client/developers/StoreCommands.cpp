/*
 * Registers the `store.` console commands, which start the store client, show a product and buy.
 * There are two ways to buy: `store.buy` builds an offer from the values entered, while
 * `store.buy-offer` takes one that the player has. Both end in the same call to the store client,
 * which sees only the IOffer interface.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/console/CommandTable.h"
#include "framework/core/Logger.h"
#include "framework/services/store/IStoreClient.h"
#include "game/actions/Gameplay.h"
#include "game/rules/PlayerOffers.h"

namespace client::StoreCommands {

using framework::IStoreClient;

namespace {

/// Lets `store.buy` buy any product, even without an offer from the server.
struct FakeOffer final : framework::IOffer {
    bool IsFree() const override { return isFree; }
    std::int32_t Id() const override { return id; }
    std::uint32_t SubId() const override { return subId; }
    std::string StoreProductId() const override { return storeProductId; }
    std::string Name() const override { return name; }
    std::int32_t Price() const override { return price; }
    std::optional<std::string> Type() const override { return type; }
    std::uint64_t GraphicAssetId() const override { return graphicAssetId; }

    // The values behind the getters above. Buy sets `id`, `subId` and `storeProductId`, and the
    // others keep these defaults.
    bool isFree = false;
    std::int32_t id = 0;
    std::uint32_t subId = 0;
    std::string storeProductId;
    std::string name;
    std::int32_t price = 0;
    std::optional<std::string> type;
    std::uint64_t graphicAssetId = 0;
};

void Initialize() {
    if (auto* const store = GameServices::GetService<IStoreClient>()) store->Initialize();
}

// Without a store client, nothing happens. The offer has a price of 0 but doesn't count as free,
// because `isFree` stays false.
void Buy(std::int32_t id, const std::string& productId, std::uint32_t subId) {
    auto* const store = GameServices::GetService<IStoreClient>();
    if (!store) return;
    // Shared, because the store client takes offers as shared pointers and this function gives up
    // its own on return.
    const auto offer = std::make_shared<FakeOffer>();
    offer->id = id;
    offer->subId = subId;
    offer->storeProductId = productId;
    store->Buy(offer, {});
}

// Prints `<null>` both without a store client and for a product that the client doesn't know.
std::string PrintProduct(const std::string& productId) {
    const auto* const store = GameServices::GetService<IStoreClient>();
    const auto product = store ? store->GetProduct(productId) : std::nullopt;
    return product ? product->ToString() : "<null>";
}

// Looks for the offer first, so a wrong id is logged even if there is no store client. Missing
// gameplay leads to the same message as an unknown id.
void BuyOffer(std::int32_t id) {
    const auto* const game = GameServices::Gameplay();
    const auto offer = game ? game->PlayerOffers().GetOffer(id) : nullptr;
    if (!offer)
        return framework::Services::Log()->Error(framework::SafeFormat("cannot get offer id: {0}", id));
    if (auto* const store = GameServices::GetService<IStoreClient>()) store->Buy(offer, {});
}

}  // namespace

Commands All() {
    return framework::CommandTable("store.", {{"init", Initialize},
                                              {"buy", Buy, {"id", "productId", "subId"}},
                                              {"store-product", PrintProduct, {"productId"}},
                                              {"buy-offer", BuyOffer, {"id"}}});
}

}  // namespace client::StoreCommands
