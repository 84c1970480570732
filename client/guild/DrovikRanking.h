#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/Refreshed.h"
#include "engine/canvas/Label.h"
#include "framework/ui/TextSetter.h"
#include "game/model/League.h"

namespace client {

/// Shows the player's guild and its place in its division, on the home screen of the game's second variant.
class DrovikRanking final : public Refreshed<game::model::LeagueRanking> {
public:
    static void Describe(engine::Descriptor<DrovikRanking>& d);

    /// Does nothing until the player's data contains a guild id.
    void Setup();

    void Refresh() override { Setup(); }

private:
    void OnEnable() override;

    void Show(std::int64_t guildId);

    engine::Ref<GuildBanner> _banner;
    engine::Ref<engine::Label> _drovikName;
    engine::Ref<framework::TextSetter> _drovikPlace;
};

}  // namespace client
