/*
 * Picks out the guilds that the server recommends, shows them in a popup and decides when that
 * popup opens by itself. `Find` filters the invitation list afresh on each call, and the panel,
 * its opener and the badge all build on its result. Showing the panel stores the recommended ids
 * in the local data and then raises an event. The badge compares those stored ids with the current
 * list.
 */
#include "client/guild/founding/GuildRecommendations.h"

#include <ranges>

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/guild/GuildSlot.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

// Filters a copy, so the model's own list stays as it is. Without a list the result is empty.
// Callers may read `invitation->guild` without a check, because entries without a guild are
// dropped here.
std::vector<std::shared_ptr<game::model::GuildInvitation>> GuildRecommendations::Find() {
    const auto* const list = GameServices::Data(&Root::guildInvitationList);
    auto found = list ? list->Value() : std::vector<std::shared_ptr<game::model::GuildInvitation>>();
    std::erase_if(found, [](const auto& invitation) { return !invitation->IsAuto() || !invitation->guild; });
    return found;
}

void GuildRecommendationPanel::Describe(engine::Descriptor<GuildRecommendationPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GuildRecommendationPanel::_slots>();
}

void GuildRecommendationPanel::Setup(const GuildRecommendationPanelConfig& config) {
    HomePopup::Setup(config);
    const auto recommended = GuildRecommendations::Find();
    constexpr int MOST = 3;
    _slots->RebuildSlots<GuildSlot>(
        recommended | std::views::take(MOST), [](GuildSlot& slot, const auto& invitation) {
            slot.Setup(FindGuild(invitation->guild->id), false,
                       GameServices::Data(&Root::setup, &game::model::Setup::guildMembersCount));
        });

    // Stores every recommended id, not just the three on display. With five recommendations,
    // storing three ids would leave two that `GuildRecommendationBadge` takes for new ones, so its
    // mark would stay.
    std::vector<std::int64_t> seen;
    for (const auto& invitation : recommended) seen.push_back(invitation->id);
    if (auto* const localData = GameServices::LocalData())
        localData->seenGuildRecommendation.Set(std::move(seen));
    // Must follow `Set`, because the badge reads the stored ids when it is evaluated again.
    game::model::RaiseEvent<game::model::GuildRecommendationSeenEventData>();
    if (auto* const game = GameServices::Gameplay())
        game->guildActions.JoinPopupStatus(config.openedAutomatically ? "auto" : "click");
}

void GuildRecommendationPanelOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                               std::function<void()> onClose) {
    auto* const localData = GameServices::LocalData();
    const bool isDue = localData && localData->showGuildRecommendationPanel &&
                       !GameServices::IsAnyTutorialActive() && !GuildRecommendations::Find().empty();
    // The flag is left alone here, so a popup held back by a tutorial or an empty list can still
    // open on a later call. Once it does open, the flag is cleared first, which limits it to one
    // showing.
    if (!isDue) return onOpen(false);
    localData->showGuildRecommendationPanel = false;
    Open(PanelType::GuildRecommendation,
         framework::MakeConfig(GuildRecommendationPanelConfig{true, std::move(onClose)}), std::move(onOpen));
}

bool GuildRecommendationBadge::IsShown() const {
    const auto* const localData = GameServices::LocalData();
    if (!localData) return false;
    const auto seen = localData->seenGuildRecommendation.Get();
    return std::ranges::any_of(GuildRecommendations::Find(), [&seen](const auto& invitation) {
        return std::ranges::find(seen, invitation->id) == seen.end();
    });
}

}  // namespace client
