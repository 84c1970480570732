#pragma once

#include <optional>
#include <span>

#include "client/battle/line/ScoringUsers.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/UserAvatar.h"
#include "client/hud/TimerWithThresholdsBehaviour.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/data/Event.h"
#include "framework/ui/ProgressBar.h"
#include "game/model/BattleActionsBase.h"
#include "game/model/BattleData.h"

namespace game::model {
class ServerTimestamp;
}

namespace client {

/// Shows one fighter of a line, or an empty place.
class BattleLineHeroSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleLineHeroSlot>& d);

    void Setup(const game::model::FighterLog* fighter, AvatarEmotion emotion);

private:
    engine::Ref<HeroAvatar> _heroAvatar;
    engine::Ref<UserAvatar> _userAvatar;
    engine::Ref<framework::MultiSwitch> _isMyUser;
};

/// Base of the lines in a battle's overview. Shows a line's scores, its fighters and how many points it is
/// worth.
class BattleLineSlotBase : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleLineSlotBase>& d);

    struct Line {
        const game::model::Battle& battle;
        std::int32_t index;
        /// Whether the player owns the line.
        bool isMine;
        /// If this guild takes part, its fighters are shown as team 1.
        std::int64_t myGuildId;
        bool isPreview = false;
    };

protected:
    void ShowLine(const Line& line);
    void UpdateResult();

    std::int64_t BattleId() const { return _battleId; }
    std::int32_t LineIndex() const { return _lineIndex; }
    std::int64_t EndTimestamp() const { return _endTimestamp; }

private:
    struct Side {
        static void Describe(engine::Descriptor<Side>& d);
        /// `helpers` is the number of fighters who don't own the line. They are only counted.
        void Setup(const game::model::BattleActionsBase::FighterList& owners, std::int32_t helpers,
                   AvatarEmotion emotion) const;

        engine::Ref<framework::TextSetter> score;
        /// How many fighters there are besides the two who are shown.
        engine::Ref<engine::Label> others;
        engine::Ref<BattleLineHeroSlot> hero1;
        engine::Ref<BattleLineHeroSlot> hero2;
    };

    void ShowPoints();
    void ShowFighters(const Line& line);

    engine::Ref<engine::Label> _lineNumber;
    /// The state is the number of points that the line is worth.
    engine::Ref<framework::MultiSwitch> _postSwitch;
    std::vector<engine::Ref<framework::TextSetter>> _linePointsReward;
    /// 1 for lines with an even index.
    engine::Ref<framework::MultiSwitch> _leftSwitch;
    Side _team1;
    Side _team2;
    engine::Ref<framework::ProgressBarBase> _scoreProgressBar;
    engine::Ref<framework::MultiSwitch> _isMyLineSwitch;
    /// 0 until the line's time is up, then 1 if team 1 has won, 2 for a draw and 3 if team 2 has won.
    engine::Ref<framework::MultiSwitch> _result;

    std::int64_t _battleId = 0;
    std::int32_t _lineIndex = 0;
    std::int64_t _endTimestamp = 0;
    std::int64_t _score1 = 0;
    std::int64_t _score2 = 0;
};

/// A line in a battle's overview, with a timer for its end. A tap opens the line.
class BattleLineSlot final : public BattleLineSlotBase,
                             public framework::Listens<game::model::ServerTimestamp> {
public:
    using Updates = std::span<const std::shared_ptr<const game::model::BattleData>>;

    static void Describe(engine::Descriptor<BattleLineSlot>& d);

    /// `updates` has the latest changes, which show who has scored.
    void Setup(const Line& line, Updates updates);

    void EnterBattle();
    void UpdateTimer();

    void OnEvent(const game::model::ServerTimestamp&) override { UpdateTimer(); }

private:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

    void ShowScorers(Updates updates);
    void HideTimerNearEnd() { _timerNearEndSwitch->SetState(1); }

    engine::Ref<TimerWithThresholdsBehaviour> _timer;
    /// 1 in the line's last seconds.
    engine::Ref<framework::MultiSwitch> _timerNearEndSwitch;
    engine::Ref<ScoringUsers> _scoringUsers;
    /// Whether the player's own line is in view. Raised once at first, and then whenever this changes.
    engine::Event<bool> _onEnteredViewport;

    bool _isPreview = false;
    std::int64_t _startTimestamp = 0;
    std::int64_t _lineDuration = 0;
    bool _isMyLine = false;
    /// Empty until `_onEnteredViewport` has been raised.
    std::optional<bool> _isInViewport;
    engine::RoutineHandle _updateCoroutine;
};

}  // namespace client
