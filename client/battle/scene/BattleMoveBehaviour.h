#pragma once

#include "client/core/BattleSceneEvents.h"
#include "engine/data/Event.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Listens.h"

namespace client {

/// Where camera and teams stand while the player's team holds between so many percent of the score. The last
/// one has to reach beyond 100.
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

/// Moves its node, which the camera follows, to the threshold that the score has reached.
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
    /// Whoever comes to the battle finds everybody in place.
    bool _instant = true;
};

/// Stands on the scene's camera, which goes where the map is scrolled.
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
