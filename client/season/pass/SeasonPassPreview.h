#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/Refreshed.h"
#include "client/season/pass/SeasonPassTierPreviewSlot.h"
#include "game/model/Player.h"
#include "game/model/Season.h"

namespace client {

/// Shows the tiers of the season pass around the player's points, in the popup that sells the premium pass.
/// Rewards can't be claimed here.
class SeasonPassPreview final
    : public Refreshed<game::model::Player, game::model::Season, game::model::StaticSeasons> {
public:
    static void Describe(engine::Descriptor<SeasonPassPreview>& d);

    void Refresh() override;

private:
    void Setup() const;
    void UpdateSeasonData() const;

    engine::Ref<AssetImageLoader> _image;
    /// Slots for which there is no tier stay as they are.
    std::vector<engine::Ref<SeasonPassTierPreviewSlot>> _slots;
};

}  // namespace client
