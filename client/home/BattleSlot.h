#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/battle/preview/BattleHeroPreviews.h"
#include "client/home/OpenLine.h"

namespace client {

/// A battle in a list. If the player's guild takes part, that guild is shown first. Templates choose which
/// details are shown.
class BattleSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleSlot>& d);

    void Setup(std::shared_ptr<const game::model::Battle> battle);
    /// Shows whether the battle is coming up, running or over.
    void UpdateBattleState();
    void EnterBattle();

private:
    struct Side {
        static void Describe(engine::Descriptor<Side>& d);
        void Setup(std::int64_t guildId, std::span<const std::int64_t> heroes) const;

        engine::Ref<framework::TextSetter> name;
        engine::Ref<framework::TextSetter> score;
        engine::Ref<GuildCountryFlag> flag;
        engine::Ref<GuildBanner> banner;
        engine::Ref<BattleHeroPreviews> heroPreviews;
    };

    void ShowSides();
    void ShowTimes();

    Side _side1;
    Side _side2;
    engine::Ref<framework::TextSetter> _battleIdLabel;
    /// The day of the season on which the battle takes place.
    engine::Ref<framework::TextSetter> _skirmishNumber;
    engine::Ref<framework::TextSetter> _skirmishTime;
    /// Counts down to the battle's start, in spite of its name.
    engine::Ref<framework::GenericTimerBehaviour> _endTimer;
    engine::Ref<framework::MultiSwitch> _battleStateSwitch;
    engine::Ref<OpenLine> _openLine;

    std::shared_ptr<const game::model::Battle> _battle;
    std::int64_t _battleId = 0;
    bool _isItMyBattle = false;
};

}  // namespace client
