#pragma once

#include <cstdint>

#include "engine/core/Node.h"
#include "engine/stage/Camera.h"
#include "framework/core/ICustomService.h"

namespace client {

class BattleHero;

/// The position of a fighter's figure, for parts of the user interface that follow it. Exists as long as the
/// scene.
class IBattleHeroPosition {
public:
    virtual ~IBattleHeroPosition() = default;

    /// 0 while the figure shows nobody.
    virtual std::int64_t FighterId() const = 0;
    virtual engine::Node* Transform() = 0;
    virtual engine::Camera* Camera() const = 0;
    /// Whether the fighter's place is in the camera's view.
    virtual bool IsVisible() const = 0;
};

/// Finds the figures of the battle on screen. Available while a battle scene is active.
class IBattleHeroesProvider : public framework::ICustomService {
public:
    /// Returns null if the fighter has no place in the scene. `isLineOwner` says whether the fighter owns the
    /// line; the current scenes ignore it.
    virtual BattleHero* GetHero(std::int64_t id, bool isLineOwner) = 0;
};

}  // namespace client
