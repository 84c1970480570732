#include "client/season/pass/SeasonPassPreview.h"

#include "client/core/GameServices.h"
#include "client/core/SeasonLookup.h"
#include "game/model/Root.h"
#include "game/model/SeasonPass.h"

namespace client {

using Tiers = game::model::StaticSeasonPass::Tiers;

namespace {

/// Returns up to `count` tiers, the last of which is the next one to reach. If the player hasn't reached any
/// tier, it returns the first ones; if they have reached all or their points are unknown, the last ones.
std::span<const Tiers::value_type> ChooseTiers(const Tiers& tiers, std::size_t count) {
    const auto* const pass = MySeasonPass();
    const auto isAhead = [&](const auto& tier) {
        return pass && pass->points && tier->points > pass->points->Value();
    };
    const auto next = static_cast<std::size_t>(std::ranges::find_if(tiers, isAhead) - tiers.begin());
    const std::size_t end = next == 0 ? std::min(count, tiers.size()) : std::min(next + 1, tiers.size());
    const std::size_t start = end > count ? end - count : 0;
    return std::span(tiers).subspan(start, end - start);
}

}  // namespace

void SeasonPassPreview::Describe(engine::Descriptor<SeasonPassPreview>& d) {
    d.RequiredFields<&SeasonPassPreview::_image, &SeasonPassPreview::_slots>();
}

void SeasonPassPreview::Refresh() {
    UpdateSeasonData();
    Setup();
}

void SeasonPassPreview::Setup() const {
    const auto* const all = GameServices::Data(&game::model::Root::staticSeasonPass);
    if (!all) return;
    const Tiers& tiers = all->Get(CurrentSeason());
    const auto chosen = ChooseTiers(tiers, _slots.size());
    for (std::size_t i = 0; i < chosen.size(); ++i) {
        const auto previous = std::ranges::find(tiers, chosen[i]->no - 1, &game::model::SeasonPassTier::no);
        if (_slots[i]) _slots[i]->Setup(*chosen[i], previous == tiers.end() ? nullptr : previous->get());
    }
}

void SeasonPassPreview::UpdateSeasonData() const {
    if (!GameServices::Data(&game::model::Root::season)) return;
    const auto season = FindSeason(CurrentSeason());
    _image->Setup(season && season->background ? season->background->previewBannerBg : 0);
}

}  // namespace client
