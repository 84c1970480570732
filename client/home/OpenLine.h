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

/// How the line stands that a battle's guilds fight on now.
class OpenLine final : public engine::Component {
public:
    static void Describe(engine::Descriptor<OpenLine>& d);

    /// A battle that hasn't begun has no such line, and only gets its title.
    void Setup(const game::model::Battle& battle);

private:
    void OnDisable() override;

    /// The login tells only the battle as a whole.
    void AskForLine(const game::model::Battle& battle, std::int32_t line);
    /// The next news ask for the line again.
    void Forget();
    void ShowScores(const game::model::TeamScores& scores) const;

    engine::Ref<framework::TextSetter> _title;
    /// The points of the whole battle.
    engine::Ref<framework::TextSetter> _total;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    /// The own share of the points.
    engine::Ref<framework::DynamicProgressBar> _share;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<WaitingSign> _waiting;

    /// Battle and line that the server was last asked for.
    std::pair<std::int64_t, std::int32_t> _lastLine;
    /// How much the battle's news had grown by then.
    std::int32_t _newsBefore = 0;
    bool _isAnswered = false;
    /// Runs after a refusal, and while an answer's data are missing.
    engine::RoutineHandle _untilForgotten;
};

}  // namespace client
