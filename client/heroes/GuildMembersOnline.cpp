/*
 * Polls the online counter for one guild in one battle and shows it as a number plus an on/off
 * switch. Setup shows new ids at once, and a routine started on enabling repeats the same refresh
 * every second.
 */
#include "client/heroes/GuildMembersOnline.h"

#include "client/core/GameServices.h"
#include "client/heroes/OnlineMarkers.h"
#include "framework/core/CallAfter.h"

namespace client {

void GuildMembersOnline::Describe(engine::Descriptor<GuildMembersOnline>& d) {
    d.RequiredFields<&GuildMembersOnline::_label, &GuildMembersOnline::_anyOnlineSwitch>();
}

void GuildMembersOnline::Setup(std::int64_t battleId, std::int64_t guildId) {
    _battleId = battleId;
    _guildId = guildId;
    Refresh();
}

void GuildMembersOnline::OnEnable() {
    Refresh();
    StartRoutine(framework::CallAfterEach(engine::Seconds(1), [this] { Refresh(); }));
}

void GuildMembersOnline::Refresh() {
    _label->Owner().Get<engine::Label>()->SetEnabled(HasBattle());
    // Without both ids the label is hidden and the switch keeps its last state.
    if (!HasBattle()) return;
    auto* const markers = GameServices::GetService<OnlineMarkers>();
    // A missing service counts as 0, which turns the switch off.
    const int count = markers ? markers->BattleOnlineCounter(_battleId, _guildId) : 0;
    _label->SetText(count);
    _anyOnlineSwitch->SetState(count > 0);
}

}  // namespace client
