/*
 * Shows the current season's number, name, pictures, end time and the division of the player's
 * guild. `Refresh` redraws all of it from the loaded game data and then compares the season with
 * the one it saw last, which `_season` keeps between calls. A difference raises `_onNewSeason`,
 * after the header itself has been redrawn.
 */
#include "client/season/SeasonHeader.h"

#include <utility>

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/core/SeasonLookup.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void SeasonHeader::Describe(engine::Descriptor<SeasonHeader>& d) {
    d.Fields<&SeasonHeader::_name, &SeasonHeader::_no, &SeasonHeader::_background, &SeasonHeader::_banner,
             &SeasonHeader::_division, &SeasonHeader::_hasDivision, &SeasonHeader::_timer,
             &SeasonHeader::_onNewSeason>();
}

void SeasonHeader::Refresh() {
    UpdateSeasonData();
    UpdateDivision();
    // A previous value of 0 means that no season was known yet, so going from 0 to 7 raises
    // nothing, while going from 7 to 8 does.
    const std::int32_t before = std::exchange(_season, CurrentSeason());
    if (before != 0 && before != _season) _onNewSeason.Raise();
}

void SeasonHeader::OnEnable() {
    // Take over the season before the base class runs. Otherwise a season that changed while the
    // header was hidden would count as one that began while it was shown.
    _season = CurrentSeason();
    Refreshed::OnEnable();
}

void SeasonHeader::UpdateSeasonData() {
    const auto* const season = GameServices::Data(&Root::season);
    // Without season data, the parts keep what they showed before.
    if (!season) return;
    const std::int32_t number = ValueOf(season->no);
    const auto known = FindSeason(number);
    const auto* const pictures = known ? known->background.get() : nullptr;
    if (_no) _no->SetText(number);
    if (_name) _name->SetText(SeasonNameOf(number));
    if (_background) _background->Setup(pictures ? pictures->mainBackground : 0);
    if (_banner) _banner->Setup(pictures ? pictures->homeBg : 0);
    if (_timer) _timer->SetTimer(GameServices::GetCurrentTimestamp, ValueOf(season->endTimestamp), {});
}

void SeasonHeader::UpdateDivision() {
    const auto guild = FindGuild(MyGuildId());
    // No guild and a guild without a division both give 0, which turns the switch off.
    const std::int32_t division = guild ? ValueOf(guild->division) : 0;
    if (_division) _division->SetText(division);
    if (_hasDivision) _hasDivision->SetState(division > 0);
}

}  // namespace client
