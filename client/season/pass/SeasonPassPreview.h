#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/Refreshed.h"
#include "client/season/pass/SeasonPassTierPreviewSlot.h"
#include "game/model/Player.h"
#include "game/model/Season.h"

namespace client {

/// The tiers of the season pass around which the player stands. For other screens: it only shows them.
class SeasonPassPreview final
    : public Refreshed<game::model::Player, game::model::Season, game::model::StaticSeasons> {
public:
    static void Describe(engine::Descriptor<SeasonPassPreview>& d);

    void Refresh() override;

private:
    void Setup() const;
    void UpdateSeasonData() const;

    engine::Ref<AssetImageLoader> _image;
    /// Those without a tier stay as they are.
    std::vector<engine::Ref<SeasonPassTierPreviewSlot>> _slots;
};

}  // namespace client
