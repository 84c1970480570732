#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/Refreshed.h"
#include "engine/data/Event.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"
#include "game/model/Season.h"

namespace client {

/// The current season and the time left in it, updated while shown. All parts are optional.
class SeasonHeader final
    : public Refreshed<game::model::Season, game::model::StaticSeasons, game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<SeasonHeader>& d);

    void Refresh() override;

private:
    void OnEnable() override;

    void UpdateSeasonData();
    void UpdateDivision();

    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _no;
    /// The season's main picture, for the screens about the season.
    engine::Ref<AssetImageLoader> _background;
    /// The season's small picture for the home screen.
    engine::Ref<AssetImageLoader> _banner;
    /// The division of the player's guild. The switch is 1 if the guild is in a division.
    engine::Ref<framework::TextSetter> _division;
    engine::Ref<framework::MultiSwitch> _hasDivision;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    /// Raised if a new season begins while the header is shown, because the data that its screen has
    /// requested is then out of date.
    engine::Event<> _onNewSeason;

    std::int32_t _season = 0;
};

}  // namespace client
