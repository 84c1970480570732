#include <algorithm>

#include "server/Requests.h"

namespace server {

namespace {

constexpr std::int64_t CHEST_KEY = 153;

const Json& Find(const Json& list, std::int64_t id, const char* what) {
    if (const Json* item = FindThing(list, id)) return *item;
    throw Refusal(std::string("unknown ") + what);
}

void SendOffers(Call& call) {
    call.Add(call.player.own, {"offers", "shop_promo"});
}

void AddPending(Call& call) {
    const std::string product = call.Text("product_id");
    for (const auto& [id, offer] : At(call.player.own, {"offers"}).Members()) {
        if (Text(At(offer, {"pid"})) != product) continue;
        call.player.pendingPurchases.push_back(Json::Object(
            {{"offer", Number(Json(id))}, {"prod_id", product}, {"sub_id", call.Number("sub_id")}}));
        return;
    }
    throw Refusal("unknown product");
}

/// Stores write their receipts as JSON, each with its own spelling of the transaction's id.
std::string TransactionId(const std::string& receipt) {
    Json parsed;
    try {
        parsed = Json::Parse(receipt);
    } catch (const engine::DataError&) {
        return {};
    }
    for (const char* name : {"TransactionID", "transactionId", "orderId"}) {
        if (const std::string id = Text(At(parsed, {name})); !id.empty()) return id;
    }
    return {};
}

/// A receipt counts for the purchase that was announced last, and only once.
void Verify(Call& call) {
    const std::string transaction = TransactionId(call.Text("transaction_data"));
    auto& pending = call.player.pendingPurchases;
    const bool isGood = !transaction.empty() && !pending.empty() &&
                        call.player.usedCodes.insert("receipt " + transaction).second;
    Json confirmed = Json::List();
    if (isGood) {
        Json purchase = std::move(pending.back());
        pending.pop_back();
        const std::int64_t offer = Number(At(purchase, {"offer"}));
        call.world.BuyOffer(call.player, offer);
        const double price =
            At(call.player.own, {"offers", std::to_string(offer), "pr"}).AsFloat().value_or(0);
        purchase.Remove("offer");
        purchase.Set("trans_id", transaction);
        purchase.Set("price", Json(price / 100).Write());
        confirmed.Add(std::move(purchase));
    }
    call.Add("payment_status",
             Json::Object({{"status", isGood ? "Ok" : "Error"},
                           {"confirmed_transactions", confirmed},
                           {"error_transactions", isGood ? Json::List() : Json::List({transaction})}}));
}

void TakeFreeOffer(Call& call) {
    const std::int64_t id = call.Number("offer_id");
    const Json& price = At(call.player.own, {"offers", std::to_string(id), "pr"});
    if (price.IsNull() || Number(price) != 0) throw Refusal("this offer isn't free");
    call.world.BuyOffer(call.player, id);
}

void BuyProduct(Call& call) {
    const std::int64_t id = call.Number("shop_id");
    const Json product = Find(At(call.world.Common(), {"static_shops"}), id, "product");
    const std::int64_t promotionEnd = Number(At(call.player.own, {"shop_promo", std::to_string(id)}));
    if (Number(At(product, {"is_promo"})) == 1 && promotionEnd <= call.world.Now())
        throw Refusal("this promotion is over");
    call.world.Spend(call.player, "gems", Number(At(product, {"pr"})));
    call.world.Earn(call.player, At(product, {"rewards"}));
    call.Add("shop_rewards", At(product, {"rewards"}));
}

/// One thing out of a chest, by the chances that the chest names for each quality.
Json Draw(Call& call, const Json& chest) {
    if (auto& chosen = call.world.luck.chests; !chosen.empty()) {
        Json reward = std::move(chosen.front());
        chosen.pop_front();
        return reward;
    }
    const auto any = [&](const char* list) {
        const auto& items = At(chest, {list}).Items();
        return items[static_cast<std::size_t>(call.world.Random(0, static_cast<int>(items.size()) - 1))];
    };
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
        chance -= static_cast<int>(share.AsFloat().value_or(0) * 100);
        if (chance <= 0) break;
        ++quality;
    }
    const Json& skins = At(call.world.Common(), {"static_skins"});
    std::vector<Json> fitting;
    for (const Json& id : At(chest, {"prv_skins"}).Items()) {
        if (Number(At(Find(skins, Number(id), "item"), {"q"})) == quality) fitting.push_back(id);
    }
    if (fitting.empty()) return Json::Object({{"gems", any("prv_gems")}});
    const Json id =
        fitting[static_cast<std::size_t>(call.world.Random(0, static_cast<int>(fitting.size()) - 1))];
    Json reward = Json::Object({{"skin", id}});
    const bool isOwned = Number(At(call.player.own, {"player_skins", std::to_string(Number(id)), "c"})) > 0;
    // Mounts are used up, so a second one is no duplicate.
    if (isOwned && !Find(skins, Number(id), "item").Find("dur")) reward.Set("dupen", 5 * quality);
    return reward;
}

void OpenChest(Call& call) {
    const std::int64_t id = call.Number("chest_id");
    const std::int64_t times = call.Number("ntimes");
    const Json chest = Find(At(call.world.Common(), {"static_chests"}), id, "chest");
    const Json& place = Find(At(call.world.Common(), {"season", "chests"}), id, "chest");
    const std::int64_t end = Number(At(place, {"e"}));
    if (times < 1 || times > 10) throw Refusal("one to ten chests at a time");
    if (call.world.Now() < Number(At(place, {"s"})) || (end > 0 && call.world.Now() > end))
        throw Refusal("this chest is gone");
    if (Number(At(call.player.own, {"player", "lvl"})) < Number(At(chest, {"lvl"})))
        throw Refusal("your level is too low");
    if (call.Number("for_key") == 1) {
        if (Number(At(place, {"op_fr"})) == 0) throw Refusal("no key fits this chest");
        call.world.TakeSkins(call.player, CHEST_KEY, times);
    } else {
        call.world.Spend(call.player, "gems",
                         times == 10 ? Number(At(chest, {"pr10"})) : times * Number(At(chest, {"pr1"})));
    }
    Json results = Json::List();
    for (std::int64_t i = 0; i < times; ++i) {
        const Json reward = Draw(call, chest);
        const Json* energy = reward.Find("dupen");
        call.world.Earn(call.player, energy ? Json::Object({{"en", *energy}}) : reward);
        results.Add(reward);
    }
    call.Add("chest_result", results);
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
