#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/season/pass/SeasonPassTierPreviewSlot.h"
#include "framework/core/Listens.h"

namespace game::model {
class Player;
class Season;
class StaticSeasons;
}  // namespace game::model

namespace client {

/// The tiers of the season pass around which the player stands. For other screens: it only shows them.
class SeasonPassPreview final
    : public engine::Component,
      public framework::Listens<game::model::Player, game::model::Season, game::model::StaticSeasons> {
public:
    static void Describe(engine::Descriptor<SeasonPassPreview>& d);

    void OnEvent(const game::model::Player&) override { Setup(); }
    void OnEvent(const game::model::Season&) override;
    void OnEvent(const game::model::StaticSeasons&) override { UpdateSeasonData(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    void Setup() const;
    void UpdateSeasonData() const;

    engine::Ref<AssetImageLoader> _image;
    /// Those without a tier stay as they are.
    std::vector<engine::Ref<SeasonPassTierPreviewSlot>> _slots;
};

}  // namespace client
