/*
 * Fills the details of a guild from the state tree; the overloads with an id look the guild up and
 * pass on the result, which may be null.
 */
#include "client/banners/GuildLabels.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

void GuildCountryFlag::Setup(std::int64_t guildId) {
    Setup(FindGuild(guildId).get());
}

void GuildCountryFlag::Setup(const game::model::Guild* guild) {
    _image->Setup(guild ? ValueOf(guild->country).value_or("") : "");
}

void GuildPower::Setup(std::int64_t guildId) {
    Setup(FindGuild(guildId).get());
}

void GuildPower::Setup(const game::model::Guild* guild) {
    // A null guild leaves the old text in place, but the label is switched off.
    if (guild) _label->SetText(ValueOf(guild->power));
    _label->Owner().Get<engine::Label>()->SetEnabled(guild != nullptr);
}

}  // namespace client
