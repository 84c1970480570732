#pragma once

#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/season/SeasonDayInfoSlot.h"
#include "framework/core/Listens.h"
#include "framework/ui/ScrolledSlots.h"

namespace client {

/// The ranking of the guild's whole division and, on the second tab, the division's battles day by day.
class SeasonBattlesPanel final : public GamePanel, public framework::Listens<game::model::LeaguePreview> {
public:
    static void Describe(engine::Descriptor<SeasonBattlesPanel>& d);

    PanelType Type() const override { return PanelType::SeasonBattles; }
    void RequestRefreshedData() override;

    void OnClickTab(int index);
    /// Requests the league and selects today in the calendar, or the first day with battles if that is still
    /// ahead.
    void StartOver();
    /// Closes the rewards of all rows, except for the row with place `slotNo`.
    void DisableRewardsTooltip(int slotNo);

    void OnEvent(const game::model::LeaguePreview&) override;

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    void Setup();
    void RefreshRanking();
    void RefreshBattles();
    void RefreshDays();

    /// Once after each `StartOver`, scrolls to the selected day as soon as the calendar is open. Waits a
    /// frame, until the layout has placed the days.
    void CenterCurrentDay();
    engine::Routine SetCurrentDay();
    void SetShowingDay(SeasonDayInfoSlot& slot, bool centerDay);

    engine::Ref<framework::ScrolledSlots> _slots;
    engine::Ref<framework::MultiSwitch> _hasBattles;
    engine::Ref<framework::ScrolledSlots> _days;
    engine::Ref<engine::ScrollRect> _daysScroll;
    engine::Ref<framework::ScrolledSlots> _ranking;
    engine::Ref<WaitingSign> _waiting;
    /// The contents and the buttons of the tabs. Each switch is on while its tab is selected.
    std::vector<engine::Ref<framework::MultiSwitch>> _tabs;
    std::vector<engine::Ref<framework::MultiSwitch>> _bottomButtons;

    int _tab = 0;
    game::model::LeaguePreview::Day _showingDay{};
    bool _firstEnter = true;
};

}  // namespace client
