#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace game::model {
class PlayerSeasonPassData;
class StaticSeason;
}  // namespace game::model

namespace client {

/// The number of the current season; 0 until it is known.
std::int32_t CurrentSeason();
/// The name and the pictures of a season. Null for an unknown season.
std::shared_ptr<game::model::StaticSeason> FindSeason(std::int32_t number);
/// Empty for an unknown season.
std::string SeasonNameOf(std::int32_t number);

/// The player's progress in the season pass. Null or empty until it is known.
const game::model::PlayerSeasonPassData* MySeasonPass();
/// 0 until they are known.
std::int32_t MySeasonPoints();
bool HasPremiumPass();

/// Whether the player still has to open this season's player ranking for the first time. False if the ranking
/// is still as empty as at the player's first visit to the season pass.
bool HasNewPlayerRanking();

}  // namespace client
