#pragma once

#include "client/core/GuildBattle.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"
#include "engine/canvas/LayoutComponent.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Shows the player's hero, and the highest-ranked fighter of the enemy guild on the line that ends next.
/// Both are as large as the height of this node allows.
class HomeFighters final : public engine::LayoutComponent {
public:
    static void Describe(engine::Descriptor<HomeFighters>& d);

    void Setup(const GuildBattle& battle);

private:
    void ApplyLayout(int axis) override;

    void ScaleHeroes();

    engine::Ref<HeroRenderer> _hero;
    engine::Ref<HeroRenderer> _rival;
    engine::Ref<DrovikanRenderer> _rivalCrew;
    engine::Ref<framework::MultiSwitch> _hasRival;

    std::int64_t _rivalId = 0;
};

}  // namespace client
