#pragma once

#include "client/battle/scene/BattleLocationsBase.h"
#include "client/battle/scene/BattleMoveBehaviour.h"
#include "client/battle/scene/Location.h"
#include "engine/data/Template.h"

namespace client {

/// The scene of a battle line: its battleground, on which the fighters of both teams attack when they score.
class BattleLocation final : public BattleLocationsBase {
public:
    static void Describe(engine::Descriptor<BattleLocation>& d);

    /// `lineIndex` is counted from 0.
    void Setup(std::int32_t lineIndex);

    using BattleLocationsBase::OnEvent;
    void OnEvent(const BattleHeroesEventData& heroes) override;
    BattleHero* GetHero(std::int64_t id, bool isLineOwner) override;

    /// `OnCameraMoveStart` and `OnCameraMoveEnd` make both teams run along when the score moves the camera to
    /// another part of the battleground. For the first score after the battle has opened, only
    /// `OnCameraMoveEnd` is called, which puts everything in place at once. `OnCameraMove` is called whenever
    /// the camera moves, even if the player scrolls.
    void OnCameraMoveStart(BattleMapThreshold* threshold);
    void OnCameraMoveEnd(BattleMapThreshold* threshold);
    void OnCameraMove(float x);

private:
    void OnDisable() override;

    /// Creates the battleground with this index, unless it is already there. Logs a warning and returns null
    /// if it doesn't exist.
    Location* SpawnLocation(std::int32_t index);
    void PlaceHeroes(const Location& location);

    void LayOut(const Side& side, const Fighters& fighters, bool isOwnTeam, AvatarEmotion emotion,
                bool initialSetup);
    void PerformAttacks(const Figures& attackers, const Figures& opponents, const Fighters& fighters,
                        bool initialSetup);
    /// Returns the opponent of a critical attack, otherwise one of the fighters at the first two places of
    /// `opponents`. Null if the scene has no such fighter.
    BattleHero* FindTarget(std::int64_t attackerId, const Figures& opponents);
    BattleHero* FindHero(std::int64_t id) const;
    static void Attack(BattleHero& attacker, BattleHero& target);
    void SetHeroesRunning(bool run);

    Figures _team1;
    Figures _team2;
    engine::Ref<BattleHero> _reserve1;
    engine::Ref<BattleHero> _reserve2;
    engine::Ref<engine::Node> _team1Container;
    engine::Ref<engine::Node> _team2Container;
    /// The figure for the player's hero if it has none of the team's places.
    engine::Ref<BattleHero> _myHero;
    /// The parent of the battleground. It must be as large as the teams' containers, because the battleground
    /// marks the fighters' places.
    engine::Ref<engine::Node> _locationContainer;
    std::vector<engine::TemplatePtr> _locations;

    engine::Tween _team1Tween;
    engine::Tween _team2Tween;
    engine::Ref<Location> _spawnedLocation;
    std::optional<std::int32_t> _spawnedLocationIndex;
    float _cameraX = 0;
};

}  // namespace client
