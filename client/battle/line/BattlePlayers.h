#pragma once

#include "client/battle/scene/BattleHeroFollower.h"
#include "client/battle/scene/IBattleHero.h"
#include "client/core/BattleSceneEvents.h"
#include "client/heroes/UserAvatar.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The name plate of a hero in the battle scene, with the fighter's place and score on the line.
class BattlePlayerVisualization final : public engine::Component {
public:
    using Fighter = game::model::BattleData::Fighter;

    static void Describe(engine::Descriptor<BattlePlayerVisualization>& d);

    /// Null hides the plate. `place` is counted from 0.
    void Setup(const Fighter* fighter, std::size_t place);
    /// Shows the plate if its hero's figure has loaded, and hides it otherwise. Call this in each frame.
    void Appear();
    /// Returns whether the plate's hero is in the camera's view.
    bool IsVisible() const;

private:
    void ShowScore(const Fighter& fighter, bool isMe);

    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _score;
    engine::Ref<UserAvatar> _userAvatar;
    engine::Ref<BattleHeroFollower> _follower;
    engine::Ref<engine::Label> _place;
    engine::Ref<engine::Node> _placeSign;
    /// 1 for the player's own hero.
    engine::Ref<framework::MultiSwitch> _myHero;

    /// The hero to whom the plate belongs.
    engine::Ref<BattleHero> _hero;
};

/// Shows name plates for the first fighters of each side and usually for the player, and how many fighters
/// have no plate or are outside the camera's view.
class BattlePlayers final : public engine::Component,
                            public framework::Listens<BattleHeroesUpdatedEventData> {
public:
    static void Describe(engine::Descriptor<BattlePlayers>& d);

    void OnEvent(const BattleHeroesUpdatedEventData& heroes) override;
    void OnCameraMove(float position);

private:
    using Fighters = BattleHeroesUpdatedEventData::Team;
    using Plates = std::vector<engine::Ref<BattlePlayerVisualization>>;

    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }
    void Update() override;

    /// If the player doesn't own the line or ranks too low for a plate in `_team1`, moves the player from
    /// `_fighters1` to `_myPlate`. That plate stays hidden if the player hasn't fought on this line yet.
    void ShowMe();
    static void SetUp(const Plates& plates, const Fighters& fighters);
    static void Count(const Plates& plates, const Fighters& fighters, framework::TextSetter& counter);

    Plates _team1;
    Plates _team2;
    /// The player's plate if the player has none in `_team1`.
    engine::Ref<BattlePlayerVisualization> _myPlate;
    engine::Ref<framework::TextSetter> _addTeam1;
    engine::Ref<framework::TextSetter> _addTeam2;

    Fighters _fighters1;
    Fighters _fighters2;
};

}  // namespace client
