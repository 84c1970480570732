#pragma once

#include "client/core/BattleSceneEvents.h"
#include "engine/data/Event.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Listens.h"

namespace client {

/// The positions of the map and the teams while team 1 has between `_percentMin` and `_percentMax` percent of
/// all points. The maximum is excluded, so the last threshold needs a `_percentMax` above 100.
class BattleMapThreshold final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleMapThreshold>& d);

    bool Contains(float percent) const { return _percentMin <= percent && percent < _percentMax; }
    engine::Node& Team1() const { return *_team1; }
    engine::Node& Team2() const { return *_team2; }

private:
    engine::Ref<engine::Node> _team1;
    engine::Ref<engine::Node> _team2;
    float _percentMin = 0;
    float _percentMax = 0;
};

/// Moves its node, the map, to the threshold for the current score.
class BattleMoveBehaviour final : public engine::Component, public framework::Listens<ScoreUpdatedEventData> {
public:
    static void Describe(engine::Descriptor<BattleMoveBehaviour>& d);

    void OnEvent(const ScoreUpdatedEventData& score) override;

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void MoveTo(BattleMapThreshold& target);

    std::vector<engine::Ref<BattleMapThreshold>> _objs;
    engine::Event<BattleMapThreshold*> _onMoveStart;
    engine::Event<BattleMapThreshold*> _onMoveEnd;

    engine::Ref<BattleMapThreshold> _currentTarget;
    engine::Tween _tween;
    /// Whether the next move happens at once, so that everybody is in place when the battle is opened.
    bool _instant = true;
};

/// Belongs on the scene's camera. When the map moves to the left, the camera moves to the right, and the
/// other way round.
class BattleCamera final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleCamera>& d);

    void OnScrollValueChanged(engine::Vec2 value);

private:
    engine::Ref<engine::Node> _followTarget;
    float _scrollMultiplier = 1;
    engine::Event<float> _onCameraMove;
};

}  // namespace client
