#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"

namespace game::model {
class Guilds;
class ScheduledBattle;
}  // namespace game::model

namespace client {

/// A battle of the season: its start time, or its score once it has started.
class ScheduledBattleSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScheduledBattleSlot>& d);

    /// `guilds` and `battle` may be null.
    void Setup(const game::model::Guilds* guilds, const game::model::ScheduledBattle* battle,
               std::int64_t myGuildId);
    void ShowBattle();

private:
    void ShowState(const game::model::ScheduledBattle* battle);

    engine::Ref<engine::Label> _guildName1;
    engine::Ref<engine::Label> _guildName2;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    engine::Ref<framework::TextSetter> _time;
    /// 0 before the battle starts, 1 from then on.
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::MultiSwitch> _myBattleSwitch;
    /// 1 if the slot can open the battle's preview.
    engine::Ref<framework::MultiSwitch> _enterBattle;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;
    engine::Ref<GuildCountryFlag> _flag1;
    engine::Ref<GuildCountryFlag> _flag2;
    /// The date on which the battle starts, for debugging.
    engine::Ref<engine::Label> _debug;

    std::int64_t _battleId = 0;
    bool _isItMyBattle = false;
};

}  // namespace client
