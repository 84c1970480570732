#pragma once

#include "client/battle/preview/BattleChampionAndTankInfo.h"
#include "client/battle/preview/BattleLineSlot.h"
#include "client/battle/preview/BattlePreviewHeader.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GamePanel.h"
#include "client/core/ShowBottomMenuCondition.h"
#include "framework/ui/IsFullScreenCondition.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/Slots.h"

namespace game::model {
class BattleLog;
struct BattleActionEventData;
}  // namespace game::model

namespace client {

/// Shows a whole battle: the guilds and all lines, grouped by how many points they are worth. For battles of
/// the player's guild, also the best fighters.
class BattlePreviewPanel final
    : public PanelWith<BattlePreviewPanelConfig>,
      public framework::Listens<game::model::BattleLog, game::model::BattleActionEventData> {
public:
    static void Describe(engine::Descriptor<BattlePreviewPanel>& d);

    PanelType Type() const override { return PanelType::BattlePreview; }
    void Close() override;
    void RequestRefreshedData() override;
    /// True while the battle is known and hasn't ended.
    bool ShouldPlayMusic() const override;

    /// Called by the slot of the player's own line. While the slot is out of view, an arrow points to it.
    void OnMySlotEnteredViewport(bool entered);

    void OnEvent(const game::model::BattleLog&) override { Refresh(); }
    void OnEvent(const game::model::BattleActionEventData& event) override;

private:
    using Lines = std::vector<std::int32_t>;
    using Battle = std::shared_ptr<const game::model::Battle>;

    void Setup(const BattlePreviewPanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void ShowLines(const Battle& battle);
    void SetupLines(const Battle& battle, framework::Slots& slots, const Lines& lines);
    void ShowHeader(const Battle& battle) const;
    void ShowInfo(const Battle& battle) const;
    void FinishLoading(bool isScrolling);
    void OnBattle(std::int64_t battleId, bool success);

    bool HasScrolled() const;
    void ScrollToMyLine();

    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Ref<framework::Slots> _slots3Pts;
    engine::Ref<framework::Slots> _slots2Pts;
    engine::Ref<framework::Slots> _slots1Pts;
    /// 1 if not all lines in `_slots1Pts` are worth one point, as on some servers.
    engine::Ref<framework::MultiSwitch> _otherWorth;
    engine::Ref<BattlePreviewHeader> _header;
    engine::Ref<BattleChampionAndTankInfo> _info;
    engine::Ref<framework::MultiSwitch> _isPreviewSwitch;
    engine::Ref<framework::MultiSwitch> _loading;
    engine::Ref<engine::Node> _topArrow;
    engine::Ref<engine::Node> _bottomArrow;

    std::int64_t _battleId = 0;
    bool _addObserver = false;
    bool _isPreview = false;
    /// Whether a request for the battle has finished since the last `Setup`. From then on, missing lines are
    /// no longer expected.
    bool _isAnswered = false;
    /// The slot of the line that the player owns.
    engine::Ref<BattleLineSlot> _myLine;
    /// Changes since the lines were last shown.
    std::vector<std::shared_ptr<const game::model::BattleData>> _dataUpdates;
};

/// The panel is a popup if it was opened from the season's calendar, otherwise a screen.
class BattlePreviewIsFullScreenCondition final : public framework::IsFullScreenCondition {
public:
    static void Describe(engine::Descriptor<BattlePreviewIsFullScreenCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override {
        return IsOpenedToPlay<BattlePreviewPanelConfig>(config);
    }
};

class BattlePreviewShowBottomMenuCondition final : public ShowBottomMenuCondition {
public:
    static void Describe(engine::Descriptor<BattlePreviewShowBottomMenuCondition>&) {}
    bool GetCondition(const framework::PanelConfig* config) const override {
        return IsOpenedToPlay<BattlePreviewPanelConfig>(config);
    }
};

}  // namespace client
