/*
 * Shows the guild's battle with both sides, their scores and a timer, or a notice of peace if
 * there is none. Opening the panel, data events and the timer's callback all lead to `Refresh`,
 * which looks the battle up again and redraws everything from it. For a running battle it also
 * asks the server for the open line, and the answer can come back as another data event.
 */
#include "client/home/HomePanel.h"

#include "client/battle/line/BattlePanelConfig.h"
#include "client/battle/preview/BattlePreviewConfigs.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Root;

// Empty if the guilds, this guild or its name are missing. A later `Guilds` event fills it in.
std::string GuildName(std::int64_t id) {
    const auto* const guilds = GameServices::Data(&Root::guilds);
    const auto guild = guilds ? guilds->GetGuild(id) : nullptr;
    return guild ? ValueOf(guild->name).value_or("") : "";
}

template <class... Args>
void Say(framework::TextSetter& label, const char* text, const Args&... values) {
    label.Setup(text, "");
    label.SetText(values...);
}

}  // namespace

void HomePanel::Side::Describe(engine::Descriptor<Side>& d) {
    d.RequiredFields<&Side::banner, &Side::name, &Side::score>();
}

void HomePanel::Side::ShowGuild(std::int64_t id) const {
    banner->Setup(id);
    name->SetText(GuildName(id));
}

void HomePanel::Describe(engine::Descriptor<HomePanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&HomePanel::_hasBattle, &HomePanel::_title, &HomePanel::_note, &HomePanel::_own,
                     &HomePanel::_other, &HomePanel::_share, &HomePanel::_timer, &HomePanel::_fighters,
                     &HomePanel::_canFight>();
    d.Methods<&HomePanel::EnterBattle, &HomePanel::OpenBattle>();
}

void HomePanel::EnterBattle() {
    const GuildBattle battle = GuildBattle::Find();
    // The battle is looked up again at each press, as it may have ended since the last refresh.
    if (battle.IsOn())
        PanelsManager::Show(PanelType::Battle,
                            BattlePanelConfig{.battleId = battle.battle->id, .line = battle.line});
}

void HomePanel::OpenBattle() {
    if (const GuildBattle battle = GuildBattle::Find())
        PanelsManager::Show(PanelType::BattlePreview,
                            BattlePreviewPanelConfig{.battleId = battle.battle->id});
}

void HomePanel::OnEnable() {
    Listen(this);
    // Forgets the last request, so that the line's state is requested anew each time the panel
    // opens.
    _lastLine = {};
    Refresh();
}

void HomePanel::OnDisable() {
    StopListening(this);
}

void HomePanel::Refresh() {
    const GuildBattle battle = GuildBattle::Find();
    _hasBattle->SetState(static_cast<bool>(battle));
    _fighters->Setup(battle);
    _canFight->SetState(battle.IsOn());
    // The timer is stopped only without a battle; otherwise `ShowBattle` sets it again.
    if (battle) return ShowBattle(battle);
    _timer->StopAndHideTimer();
    Say(*_title, "T_HOME_PEACE");
}

void HomePanel::ShowBattle(const GuildBattle& battle) {
    const std::int64_t guild = GameServices::Data(&Root::player, &game::model::Player::guildId);
    const game::model::BattleActions& rules = battle.Rules();
    _own.ShowGuild(rules.GetGuild1(guild, true));
    _other.ShowGuild(rules.GetGuild2(guild, true));
    // Before the battle the timer runs to its start, during it to the end of the open line.
    std::int64_t end = rules.GetStartTimestamp();
    if (battle.IsOn()) {
        const game::model::TeamScores result = rules.GetResult(guild);
        Say(*_title, "T_HOME_LINE", battle.line + 1, rules.GetLinesCount());
        Say(*_note, "T_HOME_TOTAL", result.team1, result.team2);
        AskForLine(battle);
        ShowScores(rules.GetLineScore(guild, battle.line));
        end = rules.GetLineTimestamps(battle.line).end;
    } else {
        Say(*_title, "T_HOME_NEXT_BATTLE");
        Say(*_note, "T_HOME_BEGINS_IN");
        ShowScores({});
    }
    _timer->SetTimer(GameServices::GetCurrentTimestamp, end, framework::Bind<&HomePanel::Refresh>(this));
}

void HomePanel::AskForLine(const GuildBattle& battle) {
    const std::pair line(battle.battle->id, battle.line);
    auto* const game = GameServices::Gameplay();
    // `Refresh` runs on every data event, so without this check each one would send the same
    // request again. `_lastLine` stays unchanged while there is no `Gameplay`, which lets a later
    // refresh try again.
    if (!game || _lastLine == line) return;
    _lastLine = line;
    game->battleActions.GetLineState(battle.battle->id, battle.line);
}

void HomePanel::ShowScores(const game::model::TeamScores& scores) {
    _own.score->SetText(std::to_string(scores.team1));
    _other.score->SetText(std::to_string(scores.team2));
    const auto sum = static_cast<float>(scores.team1 + scores.team2);
    // Scores of 30 and 10 fill 0.75 of the bar. Without any points it stands at the middle, which
    // also avoids dividing by zero.
    _share->SetupValue(sum > 0 ? static_cast<float>(scores.team1) / sum : 0.5f, true);
}

}  // namespace client
