/*
 * Fills the season panel's four parts from the loaded game data: next battle, ranking, chests and
 * boss event. `OnSetup` fills them all, and later events from the model refill the parts that
 * depend on the changed data. Three parts also renew themselves by time: the next battle through a
 * routine, the chests and the boss event through callbacks that their slots hand to their timers.
 * Each setup method reads the data afresh, so it can be called again at any of these moments.
 */
#include "client/season/SeasonPanel.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/season/SeasonDays.h"
#include "client/shop/FindChest.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Chests.h"
#include "game/model/Guilds.h"
#include "game/model/League.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

constexpr std::int64_t ONE_HOUR = 3600;

using Chests = std::vector<std::shared_ptr<game::model::SeasonChest>>;

// Collects the chests whose own conditions are met now and whose details, if found, accept the
// player's level. A chest without details is judged by its own conditions alone.
Chests FindOpenChests() {
    const auto* const season = GameServices::Data(&Root::season);
    if (!season || !season->chests) return {};
    const std::int32_t level = GameServices::Data(&Root::player, &game::model::Player::level);
    Chests open;
    for (const auto& [id, chest] : season->chests->Value()) {
        const auto details = FindChest(id);
        if (chest->AreMetRequirements(GameServices::GetCurrentTimestamp()) &&
            (!details || details->AreMetRequirements(level)))
            open.push_back(chest);
    }
    return open;
}

// The first match wins, so the result is the earliest battle only as long as the days, and the
// battles within a day, are listed in order of time.
game::model::LeaguePreview::Battle FindNextBattle() {
    const auto* const league = GameServices::Data(&Root::leaguePreview);
    if (!league) return nullptr;
    for (const auto day : league->GetAllDays())
        for (const auto& battle : *league->GetBattles(day))
            if (battle->IsOf(MyGuildId()) && IsAhead(*battle)) return battle;
    return nullptr;
}

}  // namespace

void SeasonPanel::Describe(engine::Descriptor<SeasonPanel>& d) {
    using Panel = SeasonPanel;
    d.Base<GamePanel>();
    // The methods use these references without null checks. The single slots inside the two lists
    // are checked in the loops instead.
    d.RequiredFields<&Panel::_nextBattle, &Panel::_hasNextBattle, &Panel::_rankingSlots,
                     &Panel::_preCreatedChestSlots, &Panel::_chestSlots, &Panel::_bossEvent,
                     &Panel::_waiting>();
    d.Methods<&Panel::RequestRefreshedData>();
}

void SeasonPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay())
        game->seasonActions.GetLeague(_waiting->Until({}, IsLeagueKnown()));
}

void SeasonPanel::OnEvent(const game::model::LeaguePreview&) {
    SetupNextBattle();
    SetupRanking();
    // Hide the sign even if this panel's own request is still pending: another screen may have requested the
    // league earlier.
    if (IsLeagueKnown()) _waiting->Hide();
}

void SeasonPanel::OnSetup(const framework::PanelConfig* /*config*/, int /*tabIndex*/) {
    SetupNextBattle();
    SetupRanking();
    SetupChests();
    SetupBossEvent();
}

void SeasonPanel::OnEnable() {
    // Listen before requesting, so that the event for the new league can't be missed.
    Listen(this);
    RequestRefreshedData();
}

void SeasonPanel::OnDisable() {
    StopListening(this);
    // Otherwise the routine would go on setting up the battle, and scheduling itself again, while
    // the panel is disabled.
    StopRoutine(_nextBattleRoutine);
}

void SeasonPanel::SetupNextBattle() {
    const auto battle = FindNextBattle();
    // A battle that was found decides the state first. "None" needs a loaded league, as missing
    // data would otherwise look like a season without battles.
    _hasNextBattle->SetState(battle            ? BattlesState::Some
                             : IsLeagueKnown() ? BattlesState::None
                                               : BattlesState::Unknown);
    // This method is called by events as well as by its own routine. Without stopping the old
    // routine, each event would start a further chain of repeated calls. Stopping it before the
    // return also ends the chain when no battle is left.
    StopRoutine(_nextBattleRoutine);
    if (!battle) return;
    _nextBattle->Setup(std::chrono::floor<std::chrono::days>(battle->GetStartDate()), battle.get(), {});
    // Check again after an hour at the latest, as daylight saving time may begin or end before midnight.
    const std::int64_t nextLook = std::min({NextMidnight(), ValueOf(battle->startTimestamp) + 1,
                                            GameServices::GetCurrentTimestamp() + ONE_HOUR});
    // The extra second is needed because `IsAhead` still holds in the second in which the battle
    // starts. If the battle is 1200 seconds away and midnight 5400, the choice is between 5400,
    // 1201 and 3600, so the next look comes after 1201 seconds.
    _nextBattleRoutine = GameServices::CallAt(nextLook, framework::Bind<&SeasonPanel::SetupNextBattle>(this));
}

void SeasonPanel::SetupRanking() {
    const std::int64_t myGuild = MyGuildId();
    const auto* const ranking = GameServices::Data(&Root::leagueRanking);
    // The division rounds down: five slots give 2, which leaves room for the guild's own row and
    // two on either side.
    const auto rows = ranking ? ranking->GetAroundGuild(myGuild, static_cast<int>(_rankingSlots.size()) / 2)
                              : game::model::LeagueRanking::List();
    auto row = rows.begin();
    for (const auto& slot : _rankingSlots) {
        // A missing slot is skipped without using up a row, so the next slot continues the ranking
        // without a gap. Rows beyond the last slot are dropped.
        if (!slot) continue;
        const bool isFilled = row != rows.end();
        if (isFilled) {
            slot->Setup(FindGuild((*row)->guildId).get(), (*row)->guildId == myGuild, row->get(), {});
            ++row;
        }
        slot->Owner().SetActive(isFilled);
    }
}

void SeasonPanel::SetupChests() {
    // The slots pass this on to their timers. When one chest ends, the whole list is built again,
    // so the chests after it move up.
    const auto setupAgain = framework::Bind<&SeasonPanel::SetupChests>(this);
    const Chests chests = FindOpenChests();
    auto chest = chests.begin();
    for (const auto& slot : _preCreatedChestSlots) {
        if (!slot) continue;
        const bool isFilled = chest != chests.end();
        // The iterator moves on only for a filled slot, and the rest of the list starts where it
        // stops: with five chests and three slots, two go to `_chestSlots`. Unfilled slots are set
        // up with null so that they let go of their former chest.
        slot->Setup(isFilled ? *chest++ : nullptr, setupAgain);
        slot->Owner().SetActive(isFilled);
    }
    _chestSlots->RebuildSlots<SeasonPanelChestSlot>(
        std::ranges::subrange(chest, chests.end()),
        [&](SeasonPanelChestSlot& slot, const Chests::value_type& further) {
            slot.Setup(further, setupAgain);
        });
}

void SeasonPanel::SetupBossEvent() {
    const auto battle = FindCurrentBossEvent();
    // Set the slot up even without a battle, as this clears the id that a click on it would use.
    _bossEvent->Setup(battle.get(), framework::Bind<&SeasonPanel::SetupBossEvent>(this));
    _bossEvent->Owner().SetActive(battle != nullptr);
}

}  // namespace client
