#pragma once

#include <cstdint>

#include "engine/core/Node.h"
#include "engine/stage/Camera.h"
#include "framework/core/ICustomService.h"

namespace client {

class BattleHero;

/// Where a fighter's figure is, for what follows it on the screen. Lives as long as the scene.
class IBattleHeroPosition {
public:
    virtual ~IBattleHeroPosition() = default;

    /// 0 while the figure shows nobody.
    virtual std::int64_t FighterId() const = 0;
    virtual engine::Node* Transform() = 0;
    virtual engine::Camera* Camera() const = 0;
    /// Whether the camera sees it.
    virtual bool IsVisible() const = 0;
};

/// Finds the figures of the battle that shows. There is one while a battle scene is active.
class IBattleHeroesProvider : public framework::ICustomService {
public:
    /// Null when nobody shows this fighter. The player's own line is one that he holds.
    virtual BattleHero* GetHero(std::int64_t id, bool isLineOwner) = 0;
};

}  // namespace client
