#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/Refreshed.h"
#include "engine/data/Event.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"
#include "game/model/Season.h"

namespace client {

/// Which season it is and how long it still runs, kept current while shown. All of its parts are optional.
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
    /// For screens.
    engine::Ref<AssetImageLoader> _background;
    /// The small picture for the home screen.
    engine::Ref<AssetImageLoader> _banner;
    /// That of the player's guild; 1 on the switch when it is in one.
    engine::Ref<framework::TextSetter> _division;
    engine::Ref<framework::MultiSwitch> _hasDivision;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    /// Another season has begun while it was shown: what its screen has asked the server for is out of date.
    engine::Event<> _onNewSeason;

    std::int32_t _season = 0;
};

}  // namespace client
