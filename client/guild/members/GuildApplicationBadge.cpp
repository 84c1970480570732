/*
 * Counts the guild's applications and compares them with the ids that the player has already seen.
 * `IsShown` does more than its name says: it also writes the counters, so they are brought up to
 * date whenever the badge is evaluated.
 */
#include "client/guild/members/GuildApplicationBadge.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

bool CanDecide() {
    const auto* const player = GameServices::Data(&Root::player);
    const auto* const guilds = GameServices::Data(&Root::guilds);
    return !player || player->AmIGuildMaster(guilds) || player->AmIDeputy(guilds);
}

// The list is keyed by application id, so `entry.first` is what gets compared with the seen ids.
// Without local data nothing counts as seen, and each application is new.
std::ptrdiff_t CountNew(const game::model::GuildApplicationList& list) {
    const auto* const localData = GameServices::LocalData();
    const auto seen = localData ? localData->seenGuildApplications.Get() : std::vector<std::int64_t>();
    return std::ranges::count_if(list.Value(), [&seen](const auto& entry) {
        return std::ranges::find(seen, entry.first) == seen.end();
    });
}

}  // namespace

void GuildApplicationBadge::Describe(engine::Descriptor<GuildApplicationBadge>& d) {
    d.Base<Badge>();
    d.Fields<&GuildApplicationBadge::_counter, &GuildApplicationBadge::_switchAll,
             &GuildApplicationBadge::_counterAll>();
}

bool GuildApplicationBadge::IsShown() const {
    const auto* const list = GameServices::Data(&Root::guildApplicationList);
    const std::size_t all = list ? list->Value().Count() : 0;
    // Only the unseen number depends on `CanDecide`. With five applications, three of them seen, a
    // deputy gets 2 here and an ordinary member 0, while the total is 5 for both.
    const std::ptrdiff_t unseen = list && CanDecide() ? CountNew(*list) : 0;
    if (_counter) _counter->SetText(std::to_string(unseen));
    if (_switchAll) _switchAll->SetState(all > 0);
    if (_counterAll) _counterAll->SetText(std::to_string(all));
    return unseen > 0;
}

}  // namespace client
