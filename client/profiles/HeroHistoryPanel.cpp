#include "client/profiles/HeroHistoryPanel.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/profiles/SeasonHistorySlot.h"
#include "game/actions/Gameplay.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Root.h"

namespace client {

using game::model::Guild;
using game::model::Player;
using game::model::Root;

namespace {

/// Null for everybody but the player.
const Player* FindOwnPlayer(std::int64_t id) {
    const auto* const player = GameServices::Data(&Root::player);
    return player && ValueOf(player->id) == id ? player : nullptr;
}

std::shared_ptr<game::model::PlayerInfo> FindProfile(std::int64_t id) {
    const auto* const profiles = GameServices::Data(&Root::playersInfo);
    return profiles ? profiles->GetPlayer(id) : nullptr;
}

}  // namespace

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
    const std::shared_ptr<Guild> guild = FindGuild();
    _avatar->Setup(_heroId, {.level = true, .countryFlag = true});
    _guildBanner->Setup(guild ? guild->id : 0);
    _guildName->SetText(NameOf(guild.get()));
    _userName->SetText(FindPlayerName(guild.get()));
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

std::shared_ptr<Guild> HeroHistoryPanel::FindGuild() const {
    const auto* const guilds = GameServices::Data(&Root::guilds);
    if (!guilds) return nullptr;
    const Player* const player = FindOwnPlayer(_heroId);
    const auto profile = FindProfile(_heroId);
    const std::int64_t id = player && player->guildId ? ValueOf(player->guildId)
                            : profile                 ? ValueOf(profile->guildId)
                                                      : 0;
    if (auto guild = guilds->GetGuild(id)) return guild;
    return guilds->FindGuildByGuildMember(_heroId);
}

std::string HeroHistoryPanel::FindPlayerName(const Guild* guild) const {
    if (const Player* const player = FindOwnPlayer(_heroId)) return ValueOf(player->name).value_or("");
    if (guild && guild->members)
        for (const auto& member : guild->members->GetMembers())
            if (member->id == _heroId) return member->Name().value_or("");
    const auto profile = FindProfile(_heroId);
    return profile ? profile->Name().value_or("") : "";
}

}  // namespace client
