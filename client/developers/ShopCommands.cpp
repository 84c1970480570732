/*
 * Changes gems and energy by sending server commands that set a total, not a difference. The new
 * total is therefore worked out here from the player's current data. Without that data, the
 * callback gets false and no command is sent.
 */
#include "client/developers/ShopCommands.h"

#include "client/core/GameServices.h"
#include "framework/core/Format.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"

namespace client {

using game::model::Player;

namespace {

void SetAmount(std::string_view command, std::int64_t amount, game::ResultCallback onFinish) {
    GameServices::Gameplay()->serverActions.ExecuteServerCommand(framework::SafeFormat(command, amount),
                                                                 std::move(onFinish));
}

}  // namespace

// With 100 gems and an amount of 50, sends `.setgems 150`.
void ShopCommands::FakeBuyGems(std::int32_t amount, game::ResultCallback onFinish) {
    const Player* const player = GameServices::Data(&game::model::Root::player);
    if (!player) return onFinish(false);
    SetAmount(".setgems {0}", ValueOf(player->gems) + amount, std::move(onFinish));
}

void ShopCommands::FakeBuyEnergy(std::int32_t energyAmount, std::int32_t priceGemsCount,
                                 game::ResultCallback onFinish) {
    const Player* const player = GameServices::Data(&game::model::Root::player);
    if (!player || ValueOf(player->gems) < priceGemsCount) return onFinish(false);
    // Energy is set only after the gems command has succeeded, and `onFinish` then gets the result
    // of the energy command. It is called once on either path.
    SetAmount(".setgems {0}", ValueOf(player->gems) - priceGemsCount, [=](bool success) {
        // Read again after the first answer, because the energy may have changed since the command
        // was sent.
        const auto energy = GameServices::Data(&game::model::Root::player, &Player::energy);
        success ? SetAmount(".setenergy {0}", energy + energyAmount, onFinish) : onFinish(false);
    });
}

}  // namespace client
