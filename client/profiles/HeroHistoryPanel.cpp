#include "client/profiles/HeroHistoryPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/PeopleLookup.h"
#include "client/profiles/SeasonHistorySlot.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

void HeroHistoryPanel::Describe(engine::Descriptor<HeroHistoryPanel>& d) {
    using Panel = HeroHistoryPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_avatar, &Panel::_userName, &Panel::_guildName, &Panel::_guildBanner,
                     &Panel::_stats, &Panel::_slots, &Panel::_hasHistory>();
}

void HeroHistoryPanel::RequestRefreshedData() {
    if (auto* const game = GameServices::Gameplay()) game->playerActions.GetHeroHistory(_heroId);
}

void HeroHistoryPanel::OnEvent(const game::model::PlayersHistory& histories) {
    SetupHistory(histories.GetPlayerHistory(_heroId).get());
}

void HeroHistoryPanel::Setup(const HeroHistoryPanelConfig& config) {
    _heroId = config.heroId;
    const Person person = FindPerson(_heroId);
    _avatar->Setup(_heroId, {.level = true, .countryFlag = true});
    _guildBanner->Setup(person.guildId);
    _guildName->SetText(GuildNameOf(person.guildId));
    _userName->SetText(person.name);
    const auto* const histories = GameServices::Data(&Root::playersHistory);
    SetupHistory(histories ? histories->GetPlayerHistory(_heroId).get() : nullptr);
    RequestRefreshedData();
}

void HeroHistoryPanel::OnEnable() {
    Listen(this);
}

void HeroHistoryPanel::OnDisable() {
    StopListening(this);
}

void HeroHistoryPanel::SetupHistory(const game::model::PlayerHistory* history) {
    _stats->Setup(history);
    const auto seasons =
        history ? history->GetHistoryBySeason() : std::vector<game::model::PlayerHistory::Season>();
    const auto setup = [&seasons](SeasonHistorySlots& slot, int i) {
        slot.Setup(seasons[static_cast<std::size_t>(i)]);
    };
    _slots->RebuildSlots<SeasonHistorySlots>(static_cast<int>(seasons.size()), setup);
    _hasHistory->SetState(!seasons.empty());
}

}  // namespace client
