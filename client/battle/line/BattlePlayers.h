#pragma once

#include "client/battle/scene/BattleHeroFollower.h"
#include "client/battle/scene/IBattleHero.h"
#include "client/core/BattleSceneEvents.h"
#include "client/heroes/UserAvatar.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The name plate over a hero in the battle scene: who it is, and how he stands on the line.
class BattlePlayerVisualization final : public engine::Component {
public:
    using Fighter = game::model::BattleData::Fighter;

    static void Describe(engine::Descriptor<BattlePlayerVisualization>& d);

    /// Null for nobody. The place is counted from 0.
    void Setup(const Fighter* fighter, std::size_t place);
    /// To be called each frame: shows the plate once there is somebody to see.
    void Appear();
    /// Whether the hero below it is on screen.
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

    /// The figure that it follows.
    engine::Ref<BattleHero> _hero;
};

/// Name plates for the first fighters of each side and for the player, and the number of those who have none
/// to be seen.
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

    /// Takes the player out of the fighters when he has a plate of his own.
    void ShowMe();
    static void SetUp(const Plates& plates, const Fighters& fighters);
    static void Count(const Plates& plates, const Fighters& fighters, framework::TextSetter& counter);

    Plates _team1;
    Plates _team2;
    /// For the player where he isn't among the first of those who hold the line.
    engine::Ref<BattlePlayerVisualization> _myPlate;
    engine::Ref<framework::TextSetter> _addTeam1;
    engine::Ref<framework::TextSetter> _addTeam2;

    Fighters _fighters1;
    Fighters _fighters2;
};

}  // namespace client
