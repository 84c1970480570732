/*
 * Registers the `social.` console commands for signing in to the platform's account and for
 * looking at the accounts linked to the player. Signing in and the user id go through the login
 * manager, while links are read from the player's data and cleared through the game's social
 * actions.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/console/CommandTable.h"
#include "framework/services/social/ISocialLoginManager.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client::SocialCommands {

using framework::ISocialLoginManager;
using framework::SafeFormat;

namespace {

void Login() {
    if (auto* const signIn = GameServices::GetService<ISocialLoginManager>()) signIn->Login([](bool) {});
}

// Returns no result without a login manager, which differs from an empty id.
framework::ICommand::Result PrintId() {
    const auto* const signIn = GameServices::GetService<ISocialLoginManager>();
    return signIn ? std::optional(signIn->AuthorizedUserId()) : std::nullopt;
}

// Overwrites both ids with the text `NULL`, not with an empty value. The Facebook fields aren't
// named here and keep their defaults.
void Clear() {
    if (auto* const game = GameServices::Gameplay())
        game->socialActions.SetPlatformId({.appleId = "NULL", .googlePlayId = "NULL"}, {}, {});
}

std::string PrintPlatforms() {
    using game::model::Player;
    const Player* const player = GameServices::Data(&game::model::Root::player);
    // Takes the getter as a pointer to a member function, so that the check for a missing player
    // is written once. Without a player the answer is nullopt and not false, which keeps "unknown"
    // apart from "not linked".
    const auto tell = [player](bool (Player::*isLinked)() const) {
        return player ? std::optional((player->*isLinked)()) : std::nullopt;
    };
    return SafeFormat("string: {0}\napple id: {1}\ngoogle play: {2}\nfacebook: {3}",
                      player ? player->PlatformString() : "", tell(&Player::IsConnectedToAppleId),
                      tell(&Player::IsConnectedToGooglePlay), tell(&Player::IsConnectedToFacebook));
}

}  // namespace

Commands All() {
    return framework::CommandTable(
        "social.", {{"login", Login}, {"id", PrintId}, {"clear", Clear}, {"platform", PrintPlatforms}});
}

}  // namespace client::SocialCommands
