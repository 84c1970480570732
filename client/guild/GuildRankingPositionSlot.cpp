/*
 * Fills one row of the ranking from a member and a position that the caller has worked out. A null
 * member still gets a numbered row, with an empty name, level 0 and id 0 for the images.
 */
#include "client/guild/GuildRankingPositionSlot.h"

#include "client/core/GameServices.h"
#include "game/model/GuildMembers.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

std::int32_t LevelOf(const game::model::GuildMember& member) {
    // The player's own data may contain a new level before the guild's does.
    const auto* const player = GameServices::Data(&game::model::Root::player);
    // If the member is the player, take the level from the player's own data: with 31 there and 30
    // in the guild's data, the row shows 31.
    return ValueOf(player && ValueOf(player->id) == member.id ? player->level : member.level);
}

}  // namespace

void GuildRankingPositionSlot::Describe(engine::Descriptor<GuildRankingPositionSlot>& d) {
    using Slot = GuildRankingPositionSlot;
    d.RequiredFields<&Slot::_name, &Slot::_level, &Slot::_isGuildMaster, &Slot::_heroImage,
                     &Slot::_userAvatar, &Slot::_positionChangeState>();
}

void GuildRankingPositionSlot::Setup(const game::model::GuildMember* member, int position, Change change) {
    _name->SetText(position, member ? member->Name().value_or("") : "");
    _level->SetText(member ? LevelOf(*member) : 0);
    _isGuildMaster->SetState(member && ValueOf(member->guildMaster));
    _heroImage->Setup(member ? member->id : 0);
    _userAvatar->Setup(member ? member->id : 0, {});
    // Set on each call, so a reused row loses its earlier mark when it gets Change::None.
    _positionChangeState->SetState(change);
}

}  // namespace client
