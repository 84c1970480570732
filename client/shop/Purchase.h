#pragma once

#include <functional>
#include <memory>

#include "engine/core/Math.h"

namespace game {
class Offer;
class ShopProduct;
}  // namespace game

/// The way for all slots and popups that sell something. Alerts tell the player why it can't be bought.
namespace client {

enum class PurchaseEnd {
    /// Nothing was asked for. The alert has said why.
    NotActive,
    LimitReached,
    NotEnoughGems,
    /// The server or the store has refused.
    Failed,
    Done
};

struct PurchaseOptions {
    /// In screen pixels: from where gems and energy fly that come without a popup.
    engine::Vec2 start;
    /// Not called when the player changes their mind in the store, or something is missing.
    std::function<void(PurchaseEnd end)> onEnd;
    /// The player has closed the popup with what an offer has brought. The shop may show the next one after
    /// that.
    std::function<void()> onRewardsClosed;
    /// Whether what costs nothing comes with a popup, too. Else it is gems, which just fly.
    bool showsFreeRewards = false;
    /// Whether a guild is recommended on the home screen afterwards.
    bool recommendsGuild = true;
};

/// Free offers come from the game server, all others through the store.
void Buy(std::shared_ptr<const game::Offer> offer, PurchaseOptions options);
/// Energy for gems.
void Buy(const game::ShopProduct& product, PurchaseOptions options);

}  // namespace client
