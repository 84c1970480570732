#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace game::model {
class PlayerSeasonPassData;
class StaticSeason;
}  // namespace game::model

namespace client {

/// The number of the season that runs; 0 while it isn't known.
std::int32_t CurrentSeason();
/// Name and pictures of a season. Null for one that isn't known.
std::shared_ptr<game::model::StaticSeason> FindSeason(std::int32_t number);
/// Empty for a season that isn't known.
std::string SeasonNameOf(std::int32_t number);

/// How far the player has come with the season pass. Null while nothing is known of it.
const game::model::PlayerSeasonPassData* MySeasonPass();
/// 0 while they aren't known.
std::int32_t MySeasonPoints();
bool HasPremiumPass();

}  // namespace client
