#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/Refreshed.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/Tooltip.h"
#include "game/model/ItemConfigs.h"
#include "game/model/PlayersInfo.h"

namespace game::model {
class FighterLog;
}

namespace client {

/// A player's row in the ranking of a boss event, with the rewards for the player's place.
class BossEventRankingSlot final : public Refreshed<game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<BossEventRankingSlot>& d);

    /// Closes the rewards if the row now shows another place: the list reuses its rows.
    void Setup(std::int32_t place, std::shared_ptr<const game::model::FighterLog> fighter);
    /// Counted from 1; 0 before the first `Setup`.
    std::int32_t Place() const { return _no; }
    /// 0 if there is no fighter.
    std::int64_t FighterId() const;

    /// Called again when players' profiles arrive, which may be after the ranking.
    void SetupGuildBanner();
    void ShowRewards();

private:
    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    void Refresh() override { SetupGuildBanner(); }

    void ShowFighter();
    void ShowPlace();

    SwitchRef _myHero;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<engine::Label> _name;
    engine::Ref<GuildBanner> _guildBanner;
    /// 1 to 3 for medals, 4 for further places with rewards up to `_lastRewardShownPlace`, otherwise 0.
    SwitchRef _place;
    engine::Ref<engine::Label> _placeLabel;
    engine::Ref<framework::TextSetter> _score;
    /// 1 if there are rewards for the place.
    SwitchRef _hasRewards;
    engine::Ref<framework::Tooltip> _rewardsTooltip;
    engine::Ref<framework::Slots> _rewards;
    std::int32_t _lastRewardShownPlace = 10;

    std::shared_ptr<const game::model::FighterLog> _fighter;
    std::int32_t _no = 0;
    game::model::ItemConfigs _rewardItems;
};

}  // namespace client
