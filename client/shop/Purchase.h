#pragma once

#include <functional>
#include <memory>

#include "engine/core/Math.h"

namespace game {
class Offer;
class ShopProduct;
}  // namespace game

/// Buys offers for the slots and popups that show them. An alert tells the player if an offer has ended or
/// can't be bought again, or if gems are missing.
namespace client {

enum class PurchaseEnd {
    /// For this value and the next two, nothing was requested, and an alert has told the player why.
    NotActive,
    LimitReached,
    NotEnoughGems,
    /// The server hasn't confirmed the purchase.
    Failed,
    Done
};

struct PurchaseOptions {
    /// Where gems and energy that are given without a popup start to fly, in screen pixels.
    engine::Vec2 start;
    /// Called with the result, even if the purchase is refused. Not called if a purchase in the store is
    /// cancelled, fails before the server verifies it or ends while another account is playing, or if the
    /// offer or a service is missing.
    std::function<void(PurchaseEnd end)> onEnd;
    /// Called when the player closes the popup with an offer's rewards. The shop may then show the next offer
    /// of a chain.
    std::function<void()> onRewardsClosed;
    /// Whether the rewards of free offers are shown in a popup, too. If not, they must be gems, which then
    /// fly to the top bar.
    bool showsFreeRewards = false;
    /// Whether the home screen may recommend guilds after the popup with the rewards.
    bool recommendsGuild = true;
};

/// Buys an offer. Free offers are requested from the game server, all others are bought in the store.
void Buy(std::shared_ptr<const game::Offer> offer, PurchaseOptions options);
/// Buys energy for gems.
void Buy(const game::ShopProduct& product, PurchaseOptions options);

}  // namespace client
