#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/season/SeasonBattlesPanel.h"
#include "framework/core/Format.h"
#include "game/model/Root.h"

namespace client {
namespace {

constexpr std::int64_t DAY = 86400;
constexpr std::int64_t SEASON = 30 * DAY;
constexpr std::int64_t UNTIL_FIRST_BATTLE = 9 * 3600;

/// Moves the season and its battles so that the season started `daysPassed` days ago. With a negative number
/// it hasn't started yet.
void SimulateSeasonDay(std::int64_t daysPassed) {
    const auto* const league = GameServices::Data(&game::model::Root::leaguePreview);
    const std::int64_t start = GameServices::GetCurrentTimestamp() - daysPassed * DAY;
    const std::int64_t shift = start + UNTIL_FIRST_BATTLE - ValueOf(league->Value().front()->startTimestamp);
    std::string battles;
    for (const auto& battle : league->Value())
        battles += framework::SafeFormat(
            R"({0}{{"b": {1}, "g1": {2}, "g2": {3}, "r1": {4}, "r2": {5}, "ts": {6}}})",
            battles.empty() ? "" : ", ", ValueOf(battle->battleId), ValueOf(battle->guildId1),
            ValueOf(battle->guildId2), ValueOf(battle->score1), ValueOf(battle->score2),
            ValueOf(battle->startTimestamp) + shift);
    SimulateUpdate(
        framework::SafeFormat(R"({{"season": {{"s_start": {0}, "s_end": {1}}}, "league_preview": [{2}]}})",
                              start, start + SEASON, battles));
}

template <PanelType TYPE, std::int64_t DAYS_PASSED>
void Show() {
    PanelsManager::Show(TYPE);
    // Wait for the server's own league, which would otherwise overwrite the simulated one.
    WhenReady(TYPE, [] {
        SimulateSeasonDay(DAYS_PASSED);
        if (TYPE == PanelType::SeasonBattles)
            WhenReady<SeasonBattlesPanel>(TYPE, [](auto& panel) { panel.OnClickTab(1); });
    });
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::SeasonPanel, "before", Show<PanelType::SeasonPanel, -3>},
    {PanelType::SeasonBattles, "before", Show<PanelType::SeasonBattles, -3>},
    {PanelType::SeasonPanel, "over", Show<PanelType::SeasonPanel, 40>},
    {PanelType::SeasonBattles, "over", Show<PanelType::SeasonBattles, 40>},
    {PanelType::SeasonBattles, "calendar", Show<PanelType::SeasonBattles, 6>},
    {PanelType::SeasonBattles},
    // Keep this picture last in the list: the season stays like this for the pictures of the next folders.
    {PanelType::SeasonPanel, "", Show<PanelType::SeasonPanel, 6>},
};

}  // namespace

std::span<const PanelPicture> SeasonPictures() {
    return PICTURES;
}

}  // namespace client
