/*
 * Binds the keys of season data to the fields of the nodes and adds two rules: when a chest's
 * period covers a given time, and when an update has to drop the chests that are already stored.
 */
#include "game/model/Season.h"

namespace game::model {

void SeasonChest::Describe(framework::NodeTable& table) {
    table.Add("id", &SeasonChest::id);
    table.Add("s", &SeasonChest::startTimestamp);
    table.Add("e", &SeasonChest::endTimestamp);
    table.Add("op_fr", &SeasonChest::_openForKeys);
}

bool SeasonChest::AreMetRequirements(std::int64_t currentTimestamp) const {
    const std::int64_t start = ValueOf(startTimestamp);
    const std::int64_t end = ValueOf(endTimestamp);
    // Each bound counts only if it is positive: with start 100 and end 0, time 99 fails, while 100
    // and everything later passes.
    return (start <= 0 || currentTimestamp >= start) && (end <= 0 || currentTimestamp <= end);
}

void Season::Describe(framework::NodeTable& table) {
    table.Add("no", &Season::no);
    table.Add("s_start", &Season::startTimestamp);
    table.Add("s_end", &Season::endTimestamp);
    table.Add("chests", &Season::chests);
}

bool Season::UpdateInternal(const framework::Bridge& other, bool keepDeleted) {
    const auto* const next = As<Season>(other);
    // Must run before the base update, while `no` still holds the old number to compare with. An
    // update that carries no number doesn't clear the chests.
    if (next && next->no && next->no->Value() != ValueOf(no) && chests) chests->Clear();
    return NodeOf::UpdateInternal(other, keepDeleted);
}

void StaticSeasonBackground::Describe(framework::NodeTable& table) {
    table.Add("s", &StaticSeasonBackground::mainBackground);
    table.Add("r", &StaticSeasonBackground::previewBannerBg);
    table.Add("h", &StaticSeasonBackground::homeBg);
}

void StaticSeason::Describe(framework::NodeTable& table) {
    table.Add("n", &StaticSeason::name);
    table.Add("no", &StaticSeason::no);
    table.Add("bg", &StaticSeason::background);
    table.Add("g_tr", &StaticSeason::guildTrophyAssetId);
    table.Add("p_tr", &StaticSeason::playerTrophyAssetId);
    table.Add("c_key", &StaticSeason::chestKeyIcon);
}

}  // namespace game::model
