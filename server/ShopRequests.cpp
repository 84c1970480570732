#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <array>

#include "server/Requests.h"
#include "server/SampleWorld.h"

namespace server {

namespace {

constexpr std::int64_t CHEST_KEY = 153;

const Json& Find(const Json& list, std::int64_t id, const char* what) {
    if (const Json* item = FindThing(list, id)) return *item;
    throw Refusal("This " + std::string(what) + " doesn't exist.");
}

void SendOffers(Call& call) {
    call.Add(call.player.own, {"offers", "shop_promo"});
    // The client opens a flash offer with "prm" automatically at each start. Reset the value, so that this
    // happens only once.
    const Json offers = At(call.player.own, {"offers"});
    for (const auto& [id, offer] : offers.Members())
        if (Text(At(offer, {"typ"})).starts_with("Flash"))
            MutableAt(call.player.own, {"offers", id, "prm"}) = 0;
}

/// Returns the player's offer for a product; 0 if there is none. Stores put the app's name in front of the
/// product's.
std::int64_t FindOffer(const Player& player, std::string_view product) {
    for (const auto& [id, offer] : At(player.own, {"offers"}).Members()) {
        const std::string name = Text(At(offer, {"pid"}));
        if (!name.empty() && (product == name || product.ends_with("." + name))) return Number(Json(id));
    }
    return 0;
}

void AddPending(Call& call) {
    const std::string product = call.Text("product_id");
    const std::int64_t offer = FindOffer(call.player, product);
    if (offer == 0) throw Refusal("This product doesn't exist.");
    call.world.CheckOffer(call.player, offer);
    // This replaces an earlier purchase of the same offer that the player didn't finish.
    std::erase_if(call.player.pendingPurchases,
                  [&](const Json& purchase) { return Value(purchase, "offer") == offer; });
    call.player.pendingPurchases.push_back(
        Json::Object({{"offer", offer}, {"prod_id", product}, {"sub_id", call.Number("sub_id")}}));
}

Json ReadReceipt(const std::string& text) {
    try {
        return Json::Parse(text);
    } catch (const engine::DataError&) {
        return {};
    }
}

/// Whether the store has signed this receipt.
bool IsGenuine(const Json& receipt) {
    static const std::string KEY = Text(At(SamplePart("store", 0), {"receipt_key"}));
    const std::string text = Text(At(receipt, {"orderId"})) + "\n" + Text(At(receipt, {"productId"})) + "\n" +
                             std::to_string(Value(receipt, "purchaseTime")) + "\n" +
                             Text(At(receipt, {"purchaseToken"}));
    std::array<unsigned char, EVP_MAX_MD_SIZE> signature;
    unsigned int size = 0;
    HMAC(EVP_sha256(), KEY.data(), static_cast<int>(KEY.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature.data(), &size);
    std::string expected;
    for (unsigned int i = 0; i < size; ++i) {
        expected += "0123456789abcdef"[signature[i] >> 4];
        expected += "0123456789abcdef"[signature[i] & 15];
    }
    return Text(At(receipt, {"signature"})) == expected;
}

/// Removes and returns the pending purchase of a product. If there is none, it is created from the offer,
/// even an expired one, because the player has paid.
Json TakePending(Player& player, const std::string& product) {
    const std::int64_t offer = FindOffer(player, product);
    auto& pending = player.pendingPurchases;
    const auto found = std::ranges::find_if(
        pending, [&](const Json& purchase) { return Value(purchase, "offer") == offer; });
    if (found == pending.end()) {
        const Json& data = At(player.own, {"offers", std::to_string(offer)});
        return Json::Object(
            {{"offer", offer}, {"prod_id", At(data, {"pid"})}, {"sub_id", Value(data, "sid")}});
    }
    Json purchase = std::move(*found);
    pending.erase(found);
    return purchase;
}

/// Returns the player who announced the purchase, because somebody else may be playing on the device by now.
/// If nobody has announced it, returns the caller.
Player& FindBuyer(Call& call, const std::string& product) {
    const auto hasAnnounced = [&](const Player& player) {
        const std::int64_t offer = FindOffer(player, product);
        return offer != 0 && std::ranges::any_of(player.pendingPurchases, [&](const Json& purchase) {
                   return Value(purchase, "offer") == offer;
               });
    };
    if (hasAnnounced(call.player)) return call.player;
    for (auto& [id, player] : call.world.Players())
        if (hasAnnounced(player)) return player;
    return call.player;
}

Json GivePaid(Call& call, const std::string& order, const std::string& product) {
    Player& buyer = FindBuyer(call, product);
    Json purchase = TakePending(buyer, product);
    const std::int64_t offer = Value(purchase, "offer");
    call.world.GiveOffer(buyer, offer);
    purchase.Remove("offer");
    purchase.Set("trans_id", order);
    const double price = At(buyer.own, {"offers", std::to_string(offer), "pr"}).AsFloat().value_or(0);
    purchase.Set("price", Json(price / 100).Write());
    return purchase;
}

/// Checks a receipt and delivers the goods. A client that missed the response can ask again: it gets the same
/// response, but the goods only once.
void Verify(Call& call) {
    const Json receipt = ReadReceipt(call.Text("transaction_data"));
    const std::string order = Text(At(receipt, {"orderId"}));
    const std::string product = Text(At(receipt, {"productId"}));
    auto& paid = call.world.PaidOrders();
    const bool isGood = !order.empty() && IsGenuine(receipt) &&
                        (paid.contains(order) || FindOffer(call.player, product) != 0);
    if (isGood && !paid.contains(order)) paid[order] = GivePaid(call, order, product);
    call.Add("payment_status",
             Json::Object({{"status", isGood ? "Ok" : "Error"},
                           {"confirmed_transactions", isGood ? Json::List({paid[order]}) : Json::List()},
                           {"error_transactions", isGood ? Json::List() : Json::List({order})}}));
}

void TakeFreeOffer(Call& call) {
    const std::int64_t id = call.Number("offer_id");
    const Json& price = At(call.player.own, {"offers", std::to_string(id), "pr"});
    if (price.IsNull() || Number(price) != 0) throw Refusal("This offer isn't free.");
    call.world.BuyOffer(call.player, id);
}

void BuyProduct(Call& call) {
    const std::int64_t id = call.Number("shop_id");
    const Json product = Find(At(call.world.Common(), {"static_shops"}), id, "product");
    const std::int64_t promotionEnd = Number(At(call.player.own, {"shop_promo", std::to_string(id)}));
    if (Value(product, "is_promo") == 1 && promotionEnd <= call.world.Now())
        throw Refusal("This promotion is over.");
    call.world.Spend(call.player, "gems", Value(product, "pr"));
    call.world.GiveReward(call.player, At(product, {"rewards"}));
    call.Add("shop_rewards", At(product, {"rewards"}));
}

/// Draws one reward from a chest. The rarity of items depends on the chances that the chest shows to players.
Json Draw(Call& call, const Json& chest) {
    if (auto& chosen = call.world.luck.chests; !chosen.empty()) {
        Json reward = std::move(chosen.front());
        chosen.pop_front();
        return reward;
    }
    const auto any = [&](const char* list) { return call.world.Any(At(chest, {list}).Items()); };
    switch (call.world.Random(0, 5)) {
        case 0:
            return Json::Object({{"en", any("prv_en")}});
        case 1:
            return Json::Object({{"gems", any("prv_gems")}});
        case 2:
            return Json::Object({{"xp", any("prv_xp")}});
        default:
            break;
    }
    int chance = call.world.Random(1, 100);
    std::int64_t quality = 1;
    for (const Json& share : At(chest, {"prv_qual"}).Items()) {
        chance -= static_cast<int>(share.AsFloat().value_or(0));
        if (chance <= 0) break;
        ++quality;
    }
    const Json& skins = At(call.world.Common(), {"static_skins"});
    std::vector<Json> fitting;
    for (const Json& id : At(chest, {"prv_skins"}).Items()) {
        if (Value(Find(skins, Number(id), "item"), "q") == quality) fitting.push_back(id);
    }
    if (fitting.empty())
        throw Refusal(Text(At(chest, {"name"})) + " has no items of rarity " + std::to_string(quality) + ".");
    return Json::Object({{"skin", call.world.Any(fitting)}});
}

/// Returns the rarity of the item in a reward; 0 if there is no item.
std::int64_t Quality(const Call& call, const Json& reward) {
    const std::int64_t id = Value(reward, "skin");
    return id == 0 ? 0 : Value(Find(At(call.world.Common(), {"static_skins"}), id, "item"), "q");
}

void OpenChest(Call& call) {
    const std::int64_t id = call.Number("chest_id");
    const std::int64_t times = call.Number("ntimes");
    const Json chest = Find(At(call.world.Common(), {"static_chests"}), id, "chest");
    const Json& place = Find(At(call.world.Common(), {"season", "chests"}), id, "chest");
    const std::int64_t end = Value(place, "e");
    if (times < 1 || times > 10) throw Refusal("You can open one to ten chests at a time.");
    if (call.world.Now() < Value(place, "s") || (end > 0 && call.world.Now() > end))
        throw Refusal("This chest isn't available now.");
    if (call.player.Number("lvl") < Value(chest, "lvl"))
        throw Refusal("Your level is too low for this chest.");
    const bool isForKey = call.Number("for_key") == 1;
    if (isForKey && Value(place, "op_fr") == 0) throw Refusal("Keys don't open this chest.");
    // Draw before the player pays, because this fails if the chest contains no item of a promised rarity.
    std::vector<Json> results;
    for (std::int64_t i = 0; i < times; ++i) results.push_back(Draw(call, chest));
    if (isForKey) {
        call.world.TakeSkins(call.player, CHEST_KEY, times);
    } else {
        call.world.Spend(call.player, "gems",
                         times == 10 ? Value(chest, "pr10") : times * Value(chest, "pr1"));
    }
    for (Json& reward : results) {
        if (const std::int64_t energy = call.world.GiveReward(call.player, reward); energy > 0)
            reward.Set("dupen", energy);
    }
    // The rarest item comes last.
    std::ranges::stable_sort(results, {}, [&call](const Json& reward) { return Quality(call, reward); });
    call.Add("chest_result", Json::List(std::move(results)));
}

constexpr Request REQUESTS[] = {
    {"logged/offer/getoffers", SendOffers},     {"logged/offer/addpending", AddPending},
    {"logged/offer/androidverify", Verify},     {"logged/offer/iosverify", Verify},
    {"logged/offer/freeverify", TakeFreeOffer}, {"logged/player/shopbuy", BuyProduct},
    {"logged/player/openchest", OpenChest},
};

}  // namespace

std::span<const Request> ShopRequests() {
    return REQUESTS;
}

}  // namespace server
