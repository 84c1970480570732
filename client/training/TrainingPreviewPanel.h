#pragma once

#include "client/battle/preview/BattleChampionAndTankInfo.h"
#include "client/battle/preview/BattlePreviewHeader.h"
#include "client/core/GamePanel.h"
#include "client/training/TrainingConfigs.h"
#include "engine/canvas/Canvas.h"
#include "engine/motion/tween/Ease.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/Slots.h"

namespace client {

/// The overview of the battle to which the third and last training belongs.
class TrainingPreviewPanel final : public PanelWith<TrainingPreviewPanelConfig> {
public:
    static void Describe(engine::Descriptor<TrainingPreviewPanel>& d);

    PanelType Type() const override { return PanelType::TrainingPreview; }

    /// Makes the header grow and shrink `times` times. It stays in front of the darkened screen until
    /// `AddCanvasToOutpost` brings a line there instead.
    void Bump(int times);
    /// Scrolls from the bottom of the list up to the lines that are worth the most, then disables scrolling.
    /// `duration` is in seconds.
    void ScrollUp(float duration);
    /// Bring the line that the player has to enter in front of the darkened screen, and put it back.
    void AddCanvasToOutpost();
    void RemoveCanvasToOutpost();

private:
    using Lines = std::vector<std::int32_t>;

    void Setup(const TrainingPreviewPanelConfig& config) override;

    void PutHeaderBack();
    void RefreshSlots(const game::model::Battle* battle);
    static void SetupLines(const game::model::Battle* battle, framework::Slots& slots, const Lines& lines);

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Ref<framework::Slots> _slots1Pts;
    /// 1 if the lines in `_slots1Pts` aren't all worth one point, as on some servers.
    engine::Ref<framework::MultiSwitch> _otherWorth;
    engine::Ref<framework::Slots> _slots2Pts;
    engine::Ref<framework::Slots> _slots3Pts;
    engine::Ref<BattlePreviewHeader> _header;
    engine::Ref<BattleChampionAndTankInfo> _info;
    engine::Ref<engine::Node> _headerRect;
    /// Null unless `Bump` has brought the header to the front.
    engine::Ref<engine::Canvas> _headerCanvas;
    /// The easing of the scrolling in `ScrollUp`.
    engine::Easing _curve;
};

}  // namespace client
