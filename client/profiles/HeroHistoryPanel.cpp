/*
 * Shows a player's history from loaded data and requests a newer one. Setup draws what is already
 * there before it sends the request. The answer and the PlayersHistory events both lead back to
 * ShowHistory, which looks the history up again each time.
 */
#include "client/profiles/HeroHistoryPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/profiles/SeasonHistorySlot.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"

namespace client {

using game::model::PlayerHistory;

namespace {

std::shared_ptr<PlayerHistory> FindHistory(std::int64_t heroId) {
    const auto* const histories = GameServices::Data(&game::model::Root::playersHistory);
    return histories ? histories->GetPlayerHistory(heroId) : nullptr;
}

}  // namespace

void HeroHistoryPanel::Describe(engine::Descriptor<HeroHistoryPanel>& d) {
    using Panel = HeroHistoryPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_avatar, &Panel::_userName, &Panel::_guildName, &Panel::_guildBanner,
                     &Panel::_stats, &Panel::_slots, &Panel::_hasHistory, &Panel::_waiting>();
}

void HeroHistoryPanel::RequestRefreshedData() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto finish = [this](bool success) {
        // A later refresh that fails sets this back to false, so missing data counts as unknown
        // again.
        _hasAnswer = success;
        ShowHistory();
    };
    game->playerActions.GetHeroHistory(
        _heroId, _waiting->Until(framework::Bind(this, finish), FindHistory(_heroId) != nullptr));
}

void HeroHistoryPanel::Setup(const HeroHistoryPanelConfig& config) {
    _heroId = config.heroId;
    const Person person = FindPerson(_heroId);
    _avatar->Setup(_heroId, {.level = true, .countryFlag = true});
    _guildBanner->Setup(person.guildId);
    _guildName->SetText(GuildNameOf(person.guildId));
    _userName->SetText(person.name);
    // Must come before ShowHistory. Otherwise an answer for the previous player would make this
    // player's missing data look like an empty history.
    _hasAnswer = false;
    ShowHistory();
    RequestRefreshedData();
}

void HeroHistoryPanel::ShowHistory() {
    auto history = FindHistory(_heroId);
    // After a successful answer, no history means no successes. The empty object makes the stats
    // show zeros, where null would leave them without values.
    if (!history && _hasAnswer) history = std::make_shared<PlayerHistory>();
    _stats->Setup(history.get());
    const auto seasons = history ? history->GetHistoryBySeason() : std::vector<PlayerHistory::Season>();
    _slots->RebuildSlots<SeasonHistorySlots>(
        seasons, [](SeasonHistorySlots& slot, const auto& season) { slot.Setup(season); });
    // A history that isn't known yet gives 1 too, so that the panel doesn't claim too early that
    // there are no seasons.
    _hasHistory->SetState(!history || !seasons.empty());
}

}  // namespace client
