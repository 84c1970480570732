/*
 * Fills the popup and keeps player values held back while it's open. `Setup` obtains the hold,
 * `Close` releases it towards the top bar, and `OnDisable` drops whatever is left of it.
 */
#include "client/rewards/RewardsPopup.h"

#include "client/core/GameServices.h"
#include "engine/render/View.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

void RewardsPopup::Describe(engine::Descriptor<RewardsPopup>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&RewardsPopup::_rewards, &RewardsPopup::_label>();
}

void RewardsPopup::Setup(const RewardsPopupConfig& config) {
    _label->SetText(config.label);
    HomePopup::Setup(config);
    _rewards->Setup(config.rewards);
    const auto* const player = GameServices::Data(&game::model::Root::player);
    // A hold from the config takes precedence. A new one needs the player's update number, so
    // without player data `_held` stays empty.
    _held = config.held || !player ? config.held : HeldValues(player->UpdateNumber(), HeldValues::REWARDS);
}

void RewardsPopup::Close() {
    // Has to come before the base call: once `OnDisable` has run, `_held` is empty and there is
    // nothing left to release.
    _held.Release(HeldValues::REWARDS, engine::View::Main().ToScreen({}));
    HomePopup::Close();
}

void RewardsPopup::OnDisable() {
    // Show the rewards in the top bar, in case another screen has replaced the popup.
    _held = {};
}

}  // namespace client
