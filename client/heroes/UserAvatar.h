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

/// The small picture of a player that is shown beside a name. It can also show the level, the country's flag
/// and whether the player is online.
class UserAvatar final : public Refreshed<game::model::Guilds, game::model::PlayersInfo, game::model::Player,
                                          game::model::BattleLog> {
public:
    static void Describe(engine::Descriptor<UserAvatar>& d);

    struct Parts {
        bool level = false;
        /// Whether the level follows the player's data. Otherwise only `UpdateLevel` changes it.
        bool levelUpdates = true;
        bool countryFlag = false;
        bool online = false;

        bool operator==(const Parts&) const = default;
    };

    /// Does nothing if `userId` is 0.
    void Setup(std::int64_t userId, const Parts& parts);
    /// Shows the default picture instead of a player's.
    void Clear();
    void UpdateLevel(std::int32_t level);
    /// Replaces the picture. Does nothing if `sprite` is null.
    void SetImage(std::shared_ptr<const engine::Sprite> sprite);
    /// Opens the player's profile. Does nothing for bots.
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
    /// Active only if a tap opens the player's profile.
    engine::Ref<engine::Node> _tapArea;
    bool _showHeroPreview = true;

    std::int64_t _id = 0;
    Parts _parts;
    engine::RoutineHandle _onlineRefresh;
};

}  // namespace client
