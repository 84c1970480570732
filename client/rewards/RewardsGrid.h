#pragma once

#include "engine/canvas/GridGroup.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/core/Routine.h"
#include "framework/ui/Slots.h"
#include "game/model/ItemConfigs.h"

namespace client {

/// Hands out rewards one after the other, each time it appears. Few stand in the middle, many scroll.
class RewardsGrid final : public engine::Component {
public:
    static void Describe(engine::Descriptor<RewardsGrid>& d);

    void Setup(const game::model::ItemConfigs& rewards);

private:
    void OnEnable() override;

    engine::Routine HandOut();

    engine::Ref<framework::Slots> _slots;
    engine::Ref<engine::GridGroup> _grid;
    /// Is as high as the rewards need, up to a limit.
    engine::Ref<engine::LayoutElement> _view;
    float _maxHeight = 0;
};

}  // namespace client
