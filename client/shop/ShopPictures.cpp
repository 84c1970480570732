/*
 * Holds a table of pictures of the shop's panels and popups, each entry naming a panel, a variant
 * and a function that brings the panel into that state. Where a picture needs special data, the
 * function feeds JSON to SimulateUpdate, usually before it shows the panel. The configs are built
 * from offers and chests looked up in the model, mostly by fixed ids, so those ids must exist in
 * the data that is loaded. ShopPictures gives the table to its callers.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/ShopPanelConfigs.h"
#include "framework/core/Format.h"
#include "game/actions/Gameplay.h"
#include "game/model/Chests.h"
#include "game/model/Root.h"
#include "game/model/Season.h"
#include "game/rules/PlayerOffers.h"

namespace client {
namespace {

using game::model::Root;

// Needs the gameplay service to exist, so call it only while a picture is being taken, not during
// start-up.
game::PlayerOffers& Offers() {
    return GameServices::Gameplay()->PlayerOffers();
}

/// As many rewards as an offer can have, and a question mark with an explanation.
constexpr const char* SIX_REWARDS = R"("hk": "T_OFFER_NIGHT_KIT_INFO", "rw": {"en": 150, "gems": 1200,
    "skin": 507, "c1": 1, "skin2": 406, "c2": 1, "skin3": 607, "c3": 1, "skin4": 153, "c4": 10})";

/// Shows the shop with more than three special offers, which then get only half the width.
void ShowManyOffers() {
    // Counted in seconds from the current time, so the offers are still running whenever the
    // picture is taken.
    constexpr std::int64_t SIX_DAYS = 6 * 86400;
    const std::int64_t end = GameServices::GetCurrentTimestamp() + SIX_DAYS;
    std::string offers;
    // Doubled braces become single ones in the formatted text, while the rewards are passed as an
    // argument and keep theirs. The comma is left out before the first offer only, and 21 alone
    // gets the six rewards.
    for (const int id : {21, 22, 23, 24})
        offers += framework::SafeFormat(
            R"({0}"{1}": {{"typ": "Flash", "pid": "flash_energy", "pr": 299, "lim": 1, "cnt": 0,
                           "i1": 95081, "i2": 95082, "as": 95085, "exp": {2}, {3}}})",
            offers.empty() ? "" : ", ", id, end,
            id == 21 ? SIX_REWARDS : R"("rw": {"en": 150, "gems": 200})");
    // The two braces at the end close `offers` and the whole object.
    SimulateUpdate(R"({"offers": {)" + offers + "}}");
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToSpecialsConfig());
}

/// Gives six rewards to the featured offer and to the chain offer.
void FillOffers(void (*then)()) {
    // SIX_REWARDS is a list of members without braces around it, so it can follow other members,
    // such as `repl` in offer 9.
    const std::string six = SIX_REWARDS;
    // `then` is passed on rather than called here, because the functions given for it look up
    // their offer at the moment they run.
    SimulateUpdate(R"({"offers": {"7": {)" + six + R"(}, "9": {"repl": 1, )" + six + "}}}", then);
}

void ShowFlashOffer(std::int32_t id) {
    PanelsManager::Show(PanelType::FlashOfferPopup, FlashOfferPopupConfig{Offers().GetOffer(id), {}});
}

void ShowChainOffer() {
    PanelsManager::Show(PanelType::ChainOfferPanel, ChainOfferPanelConfig{Offers().GetOffer(9)});
}

void ShowFeatured() {
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToFeaturedConfig());
}

// Searches the current season's chests, whereas the next two functions use the static ones. The
// result is dereferenced, so `id` must belong to the season.
void ShowChest(std::int64_t id) {
    PanelsManager::Show(
        PanelType::ChestPreviewPanel,
        ChestPreviewPanelConfig{*GameServices::Data(&Root::season)->chests->Value().Find(id)});
}

void ShowChestRewards(std::int64_t id) {
    PanelsManager::Show(PanelType::ChestRewardsPreview,
                        ChestRewardsPreviewConfig{GameServices::Data(&Root::staticChests)->GetChest(id)});
}

// `result` is a JSON array of rewards. It is sent after the panel has been requested, and an empty
// one sends nothing, so the panel is left without a result.
void OpenChest(std::int64_t id, const std::string& result) {
    PanelsManager::Show(PanelType::ChestOpeningPanel,
                        ChestOpeningPanelConfig{GameServices::Data(&Root::staticChests)->GetChest(id)});
    if (!result.empty()) SimulateUpdate(R"({"chest_result": )" + result + "}");
}

// A panel may occur several times, told apart by the second field. The lambdas capture nothing,
// which lets FillOffers take one as a plain function pointer.
constexpr PanelPicture PICTURES[] = {
    {PanelType::Shop, "", ShowFeatured},
    {PanelType::Shop, "gems", [] { PanelsManager::Show(PanelType::Shop, ShopPanelScrollToGemsConfig()); }},
    {PanelType::Shop, "energy",
     [] { PanelsManager::Show(PanelType::Shop, ShopPanelScrollToEnergyConfig()); }},
    {PanelType::ChestPreviewPanel, "", [] { ShowChest(2); }},
    {PanelType::ChestPreviewPanel, "many-keys",
     [] {
         SimulateUpdate(R"({"player_skins": {"153": {"id": 153, "c": 12}}})");
         ShowChest(1);
     }},
    {PanelType::ChestPreviewPanel, "only-gems", [] { ShowChest(3); }},
    {PanelType::ChestRewardsPreview, "", [] { ShowChestRewards(3); }},
    {PanelType::ChestOpeningPanel, "waiting", [] { OpenChest(2, ""); }, 2},
    {PanelType::ChestOpeningPanel, "one", [] { OpenChest(1, R"([{"gems": 25}])"); }, 5},
    {PanelType::ChestOpeningPanel, "ten",
     [] {
         // Ten rewards, among them skins both with and without `dupen`.
         OpenChest(3, R"([{"gems": 60}, {"en": 50}, {"xp": 2000}, {"gems": 200}, {"skin": 206, "dupen": 5},
                          {"skin": 210, "dupen": 10}, {"en": 100}, {"skin": 703}, {"skin": 607}, {"skin": 704}])");
     },
     12},
    {PanelType::ChestOpeningPanel, "legendary",
     [] { OpenChest(3, R"([{"gems": 200}, {"skin": 607}, {"skin": 608}, {"skin": 705}])"); }, 10},
    {PanelType::ChainOfferPanel, "", ShowChainOffer},
    {PanelType::FlashOfferPopup, "", [] { ShowFlashOffer(6); }},
    {PanelType::FlashOfferPopup, "kit", [] { ShowFlashOffer(7); }},
    {PanelType::EnergyBattleOffer, "",
     [] {
         PanelsManager::Show(PanelType::EnergyBattleOffer,
                             EnergyBattleOfferConfig{Offers().energyOffers.GetPromoOffer()});
     }},
    {PanelType::Shop, "gift-taken",
     [] {
         SimulateUpdate(R"({"offers": {"5": {"cnt": 1}, "21": {"cnt": 1}}})");
         ShowFeatured();
     }},
    {PanelType::Shop, "six-rewards", [] { FillOffers(ShowFeatured); }},
    {PanelType::FlashOfferPopup, "six-rewards", [] { FillOffers([] { ShowFlashOffer(7); }); }},
    {PanelType::ChainOfferPanel, "six-rewards", [] { FillOffers(ShowChainOffer); }},
    {PanelType::Shop, "many", ShowManyOffers},
};

}  // namespace

// The table has static storage, so the span stays valid as long as the program runs.
std::span<const PanelPicture> ShopPictures() {
    return PICTURES;
}

}  // namespace client
