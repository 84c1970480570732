/*
 * Shows or hides a guild's figure, depending on whether the guild has a look.
 */
#include "client/banners/GuildFigure.h"

#include "game/model/Guilds.h"

namespace client {

void GuildFigure::ShowGuild(const game::model::Guild* guild) {
    const auto* const look = guild ? guild->banner.get() : nullptr;
    Owner().SetActive(look != nullptr);
    Setup(look);
}

}  // namespace client
