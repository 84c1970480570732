#pragma once

#include "client/banners/CountryFlagImage.h"
#include "client/core/Refreshed.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/core/Routine.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/BattleLog.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"

namespace client {

/// The small picture of a player that screens put beside a name, with the level, the country's flag and a
/// light for those who are online if they want them.
class UserAvatar final : public Refreshed<game::model::Guilds, game::model::PlayersInfo, game::model::Player,
                                          game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<UserAvatar>& d);

    struct Parts {
        bool level = false;
        /// Otherwise the screen says when the level changes.
        bool levelUpdates = true;
        bool countryFlag = false;
        bool online = false;

        bool operator==(const Parts&) const = default;
    };

    /// Keeps what it shows when the id is 0.
    void Setup(std::int64_t userId, const Parts& parts);
    /// Shows nobody in particular.
    void Clear();
    void UpdateLevel(std::int32_t level);
    /// Instead of the player's picture. Null changes nothing.
    void SetImage(std::shared_ptr<const engine::Sprite> sprite);
    /// Leads to the player's profile. There is none of bots.
    void ShowHero();

    void Refresh() override;

private:
    void ShowUsualPicture();
    void ShowLevel();
    void ShowCountryFlag();
    void ShowOnline();
    void UpdateOnlineMarker();

    engine::Ref<engine::Image> _avatar;
    engine::Ref<engine::Label> _level;
    engine::Ref<framework::MultiSwitch> _showLevelSwitch;
    engine::Ref<CountryFlagImage> _countryFlag;
    engine::Ref<framework::MultiSwitch> _showCountryFlagSwitch;
    engine::Ref<framework::MultiSwitch> _onlineSwitch;
    engine::Ref<framework::MultiSwitch> _showOnlineSwitch;
    /// What a tap is for, if anything.
    engine::Ref<engine::Node> _tapArea;
    bool _showHeroPreview = true;

    std::int64_t _id = 0;
    Parts _parts;
    engine::RoutineHandle _onlineRefresh;
};

}  // namespace client
