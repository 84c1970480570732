#pragma once

#include "engine/canvas/GridGroup.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/core/Routine.h"
#include "framework/ui/Slots.h"
#include "game/model/ItemConfigs.h"

namespace client {

/// Shows rewards one after another, each time it's enabled. A few rewards are centred, many can be scrolled.
class RewardsGrid final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RewardsGrid>& d);

    void Setup(const game::model::ItemConfigs& rewards);

private:
    void OnEnable() override;

    engine::Routine HandOut();

    engine::Ref<framework::Slots> _slots;
    engine::Ref<engine::GridGroup> _grid;
    /// The visible part of the grid: as tall as the rewards need, up to `_maxHeight`.
    engine::Ref<engine::LayoutElement> _view;
    float _maxHeight = 0;
};

}  // namespace client
