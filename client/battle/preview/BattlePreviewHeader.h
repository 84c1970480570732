#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "client/battle/preview/BattleHeroPreviews.h"
#include "client/heroes/GuildMembersOnline.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Battle.h"

namespace client {

/// Shows which guilds fight each other, their scores, and when the battle begins or ends. If the player's
/// guild takes part, it comes first.
class BattlePreviewHeader final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattlePreviewHeader>& d);

    /// `battle` may be null.
    void Setup(std::shared_ptr<const game::model::Battle> battle, std::int64_t myGuildId,
               std::string guild1Name, std::string guild2Name);

private:
    struct Side {
        static void Describe(engine::Descriptor<Side>& d);
        void Setup(std::int64_t guildId, std::int64_t battleId, std::span<const std::int64_t> heroes) const;

        engine::Ref<engine::Label> name;
        engine::Ref<engine::Label> score;
        engine::Ref<GuildBanner> banner;
        engine::Ref<GuildCountryFlag> countryFlag;
        engine::Ref<GuildPower> power;
        engine::Ref<GuildMembersOnline> online;
        engine::Ref<BattleHeroPreviews> heroPreviews;
    };

    void OnDisable() override { StopRoutine(_timeUpdateCoroutine); }

    void Refresh();
    void ShowSides() const;
    void ShowBattle();
    void ShowScores() const;
    void WaitForStart(std::int64_t start, std::int64_t end);
    void ShowNoBattle();

    Side _side1;
    Side _side2;
    /// 1 once the battle has begun.
    engine::Ref<framework::MultiSwitch> _battleState;
    /// The times at which the battle begins and ends. Shown until it has begun.
    engine::Ref<framework::TextSetter> _time;
    engine::Ref<framework::GenericTimerBehaviour> _timeToStart;
    /// Counts down to the battle's end.
    engine::Ref<framework::GenericTimerBehaviour> _skirmishEndTimer;
    /// The battle's day in the season, and the number of days.
    engine::Ref<framework::TextSetter> _battleCounter;

    std::shared_ptr<const game::model::Battle> _battle;
    std::int64_t _myGuildId = 0;
    engine::RoutineHandle _timeUpdateCoroutine;
};

}  // namespace client
