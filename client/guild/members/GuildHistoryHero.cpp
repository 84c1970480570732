/*
 * Fills one place among a guild's best players, combining the numbers from the guild's history
 * with the name and looks that `FindPerson` returns for the player's id.
 */
#include "client/guild/members/GuildHistoryHero.h"

#include "client/core/PeopleLookup.h"
#include "game/model/Guilds.h"

namespace client {

void GuildHistoryHero::Describe(engine::Descriptor<GuildHistoryHero>& d) {
    d.RequiredFields<&GuildHistoryHero::_hero, &GuildHistoryHero::_avatar, &GuildHistoryHero::_name,
                     &GuildHistoryHero::_killed, &GuildHistoryHero::_mvps, &GuildHistoryHero::_seasons>();
}

void GuildHistoryHero::Setup(const game::model::GuildHistoryTopPlayer& player) {
    const std::int64_t id = ValueOf(player.id);
    const Person person = FindPerson(id);
    _avatar->Setup(id, {.countryFlag = true});
    // Without a skin there is nothing to draw, so the figure is hidden. Otherwise a place that is
    // filled again would keep the previous player's hero.
    if (person.skin) _hero->Setup(person.skin, person.mount, id);
    _hero->Owner().SetActive(person.skin != nullptr);
    _name->SetText(person.name);
    _killed->SetText(ValueOf(player.killed));
    _mvps->SetText(ValueOf(player.mvps));
    _seasons->SetText(ValueOf(player.seasons));
}

}  // namespace client
