#pragma once

#include <optional>
#include <vector>

#include "client/core/RollResultEventData.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/tween/Sequence.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/VorlithButton.h"

namespace game::model {
class BattleMove;
}

namespace client {

/// The three dice, the button that rolls them and what the last roll brought. What changed by a roll is held
/// back until the dice have shown it.
class HomeDice final : public engine::Component, public framework::Listens<game::model::BattleMove> {
public:
    static void Describe(engine::Descriptor<HomeDice>& d);

    /// Where the next roll counts. Without a line nothing can be rolled.
    void Setup(std::int64_t battleId, std::optional<std::int32_t> line);
    void Roll();
    /// For each die that has come to rest.
    void Land();
    /// Forgets a roll whose answer won't come any more.
    void Stop();

    void OnEvent(const game::model::BattleMove& move) override;

private:
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Animators forget them while they are away.
    void ShowFaces();
    void LetFall();
    void Finish();

    void HoldBack() const;
    /// Lets what the roll brought fly from the result to the top bar, or just appear there.
    void Release(bool isSeen) const;

    void ShowState();
    void Say(const std::string& text, std::int64_t amount = 0);

    std::vector<engine::Ref<engine::Animator>> _dice;
    engine::Ref<framework::VorlithButton> _button;
    engine::Ref<framework::TextSetter> _message;
    /// By what the roll came to.
    engine::Ref<framework::MultiSwitch> _reward;

    std::int64_t _battleId = 0;
    std::optional<std::int32_t> _line;

    /// From the throw until all dice lie still and the answer has come.
    bool _isRolling = false;
    bool _isAnswered = false;
    int _inTheAir = 0;
    engine::Sequence _throws;

    /// The last one. Until there is one its dice are for show.
    RollResultEventData _result;
    bool _hasResult = false;
};

}  // namespace client
