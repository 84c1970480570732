/*
 * Moves the battle map to the place that fits the score and shifts the camera against a followed
 * node. A score event becomes a percentage, the first threshold containing it becomes the target,
 * and MoveTo jumps or glides there.
 */
#include "client/battle/scene/BattleMoveBehaviour.h"

#include "engine/core/Node.h"
#include "game/model/TeamScores.h"

namespace client {

void BattleMapThreshold::Describe(engine::Descriptor<BattleMapThreshold>& d) {
    d.RequiredFields<&BattleMapThreshold::_team1, &BattleMapThreshold::_team2>();
    d.Fields<&BattleMapThreshold::_percentMin, &BattleMapThreshold::_percentMax>();
}

void BattleMoveBehaviour::Describe(engine::Descriptor<BattleMoveBehaviour>& d) {
    d.Fields<&BattleMoveBehaviour::_objs, &BattleMoveBehaviour::_onMoveStart,
             &BattleMoveBehaviour::_onMoveEnd>();
}

void BattleMoveBehaviour::OnEvent(const ScoreUpdatedEventData& score) {
    const float percent = game::model::TeamScores{score.score1, score.score2}.OwnShare() * 100;
    const auto target = std::ranges::find_if(
        _objs, [percent](const auto& threshold) { return threshold && threshold->Contains(percent); });
    // Without a matching threshold the map stays put. Scores within the current threshold's range
    // don't restart the movement.
    if (target != _objs.end() && *target != _currentTarget) MoveTo(**target);
}

void BattleMoveBehaviour::OnEnable() {
    _currentTarget = nullptr;
    _instant = true;
    Listen(this);
}

void BattleMoveBehaviour::MoveTo(BattleMapThreshold& target) {
    _currentTarget = &target;
    _tween.Kill();
    // Reading the flag also clears it, so only the first move after OnEnable jumps. A jump raises
    // the end event without a start event.
    if (std::exchange(_instant, false)) {
        Owner().SetWorldPosition(target.Owner().WorldPosition());
        return _onMoveEnd.Raise(&target);
    }
    _onMoveStart.Raise(&target);
    _tween = engine::tween::WorldPosition(Owner(), target.Owner().WorldPosition(), 1);
    // The threshold may be gone when the tween completes, so the callback checks its own reference
    // first.
    _tween.OnComplete(this, [this, reached = engine::Ref<BattleMapThreshold>(&target)] {
        if (reached) _onMoveEnd.Raise(reached.Get());
    });
}

void BattleCamera::Describe(engine::Descriptor<BattleCamera>& d) {
    d.RequiredFields<&BattleCamera::_followTarget>();
    d.Fields<&BattleCamera::_scrollMultiplier, &BattleCamera::_onCameraMove>();
    d.Methods<&BattleCamera::OnScrollValueChanged>();
}

void BattleCamera::OnScrollValueChanged(engine::Vec2 /*value*/) {
    // With a multiplier of 0.5, a target at x = -200 puts the camera at x = 100.
    const float x = -_followTarget->LocalPosition().x * _scrollMultiplier;
    const engine::Vec3 place = Owner().LocalPosition();
    Owner().SetLocalPosition({x, place.y, place.z});
    _onCameraMove.Raise(x);
}

}  // namespace client
