/*
 * Fills a slot with two guilds and either the start time or the score of their battle. `Setup`
 * also keeps the battle's id and whether the player's guild takes part, which `ShowBattle` needs
 * later to open the preview. The clock is read only during `Setup`, so a slot changes from time to
 * score when it's set up again after the start.
 */
#include "client/season/ScheduledBattleSlot.h"

#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelsManager.h"
#include "client/season/SeasonDays.h"
#include "game/model/Guilds.h"

namespace client {

void ScheduledBattleSlot::Describe(engine::Descriptor<ScheduledBattleSlot>& d) {
    using Slot = ScheduledBattleSlot;
    d.RequiredFields<&Slot::_guildName1, &Slot::_guildName2, &Slot::_score1, &Slot::_score2, &Slot::_time,
                     &Slot::_switch, &Slot::_myBattleSwitch, &Slot::_enterBattle, &Slot::_guildBanner1,
                     &Slot::_guildBanner2, &Slot::_flag1, &Slot::_flag2>();
    // Optional, unlike the fields above, so `ShowState` tests it before use.
    d.Fields<&Slot::_debug>();
    d.Methods<&Slot::ShowBattle>();
}

void ScheduledBattleSlot::Setup(const game::model::Guilds* guilds, const game::model::ScheduledBattle* battle,
                                std::int64_t myGuildId) {
    const std::int64_t id1 = battle ? ValueOf(battle->guildId1) : 0;
    const std::int64_t id2 = battle ? ValueOf(battle->guildId2) : 0;
    const auto guild1 = guilds ? guilds->GetGuild(id1) : nullptr;
    const auto guild2 = guilds ? guilds->GetGuild(id2) : nullptr;
    _guildName1->SetText(NameOf(guild1.get()));
    _guildName2->SetText(NameOf(guild2.get()));
    // If the guild's data is missing, the banner gets 0 rather than an id that can't be looked up
    // in `guilds`.
    _guildBanner1->Setup(guild1 ? id1 : 0);
    _guildBanner2->Setup(guild2 ? id2 : 0);
    _flag1->Setup(guild1.get());
    _flag2->Setup(guild2.get());
    _isItMyBattle = myGuildId == id1 || myGuildId == id2;
    _myBattleSwitch->SetState(_isItMyBattle);
    _battleId = battle ? ValueOf(battle->battleId) : 0;
    _enterBattle->SetState(_battleId != 0);
    ShowState(battle);
}

void ScheduledBattleSlot::ShowBattle() {
    // Id 0 marks a slot without a battle, which has nothing to open.
    if (_battleId == 0) return;
    PanelsManager::Show(
        PanelType::BattlePreview,
        BattlePreviewPanelConfig{.battleId = _battleId, .addObserver = !_isItMyBattle, .isPreview = true});
}

void ScheduledBattleSlot::ShowState(const game::model::ScheduledBattle* battle) {
    // A missing battle counts as ahead. This blanks both scores without reading them through a
    // null pointer, but the time below needs its own null check.
    const bool isAhead = !battle || IsAhead(*battle);
    _switch->SetState(!isAhead);
    _score1->SetText(isAhead ? "" : std::to_string(ValueOf(battle->score1)));
    _score2->SetText(isAhead ? "" : std::to_string(ValueOf(battle->score2)));
    _time->SetText(battle && isAhead ? FormatDate(battle->GetStartDate(), "t") : "");
    if (_debug) _debug->SetText(battle ? FormatDate(battle->GetStartDate(), "d") : "");
}

}  // namespace client
