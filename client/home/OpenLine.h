#pragma once

#include "client/core/WaitingSign.h"
#include "engine/canvas/Label.h"
#include "engine/data/Descriptor.h"
#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/TeamScores.h"

namespace game::model {
class Battle;
}

namespace client {

/// Shows the scores of the line that ends next in the player's guild battle, and of the whole battle.
class OpenLine final : public engine::Component {
public:
    static void Describe(engine::Descriptor<OpenLine>& d);

    /// Shows only a title if the battle hasn't begun, as no line is open yet.
    void Setup(const game::model::Battle& battle);

private:
    void OnDisable() override;

    /// Requests the line's fighters, as the list of battles may leave them out.
    void RequestLine(const game::model::Battle& battle, std::int32_t line);
    /// Lets the next `Setup` request the line again.
    void Forget();
    void ShowScores(const game::model::TeamScores& scores) const;

    engine::Ref<framework::TextSetter> _title;
    /// The scores of the whole battle.
    engine::Ref<framework::TextSetter> _total;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    /// The player's guild's share of the line's points.
    engine::Ref<framework::DynamicProgressBar> _share;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<WaitingSign> _waiting;

    /// The id of the battle and the index of the line that were requested last.
    std::pair<std::int64_t, std::int32_t> _lastLine;
    /// The value of `Battle::activityUpdates` at the time of the request.
    std::int32_t _updatesBefore = 0;
    bool _isAnswered = false;
    /// Calls `Forget` some time after a refusal, or if the line's data is still missing after a successful
    /// request.
    engine::RoutineHandle _forgetRoutine;
};

}  // namespace client
