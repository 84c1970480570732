#pragma once

#include <optional>

#include "game/localdata/LocalDataManager.h"
#include "game/model/SeasonPass.h"

namespace game {

namespace model {
class Root;
}

/// What the player can claim from the current season's pass, and when to show a badge for it.
class PlayerSeasonPass final : public framework::IEventListener<model::Player>, public framework::WeakTarget {
public:
    using Tier = std::shared_ptr<model::SeasonPassTier>;

    PlayerSeasonPass(const model::Root& data, LocalDataManager& localDataManager,
                     framework::EventsHub* eventsHub);

    /// With `includePremium`, also returns true if only the tier's premium reward is left and the player has
    /// the premium pass.
    bool CanBeClaimed(const model::SeasonPassTier* tier, bool includePremium) const;
    /// Null if there is nothing to claim.
    Tier GetFirstToClaim(bool includePremium) const;
    Tier GetLastToClaim(bool includePremium) const;
    /// Returns the last tier if all have been reached. Null if the season has no tiers.
    Tier GetFirstToReach() const;
    bool AnyTierCanBeClaimed() const { return GetFirstToClaim(true) != nullptr; }
    /// Whether the player has reached another tier since they last opened the pass, and can claim its normal
    /// reward. Points gained while the game was closed may go unnoticed until the points change again.
    bool ShouldShowBadge() const;

    void OnEvent(const model::Player& player) override;

private:
    const model::PlayerSeasonPassData* GetPassData() const;
    /// The tiers of the current season.
    const model::StaticSeasonPass::Tiers& GetTiers() const;

    const model::Root& _data;
    LocalDataManager& _localDataManager;
    /// The player to whom `_cachedPoints` belongs. The points are forgotten when another account logs in.
    std::int64_t _cachedPlayerId = 0;
    /// The points in the player's previous update.
    std::optional<std::int32_t> _cachedPoints;
};

}  // namespace game
