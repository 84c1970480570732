#pragma once

#include <optional>

#include "game/localdata/LocalDataManager.h"
#include "game/model/SeasonPass.h"

namespace game {

namespace model {
class Root;
}

/// What the player can claim of the current season's pass, and when that is worth a badge.
class PlayerSeasonPass final : public framework::IEventListener<model::Player>, public framework::WeakTarget {
public:
    using Tier = std::shared_ptr<model::SeasonPassTier>;

    PlayerSeasonPass(const model::Root& data, LocalDataManager& localDataManager,
                     framework::EventsHub* eventsHub);

    /// With `includePremium` also a tier of which only the premium reward is left.
    bool CanBeClaimed(const model::SeasonPassTier* tier, bool includePremium) const;
    /// Null when there is nothing to claim.
    Tier GetFirstToClaim(bool includePremium) const;
    Tier GetLastToClaim(bool includePremium) const;
    /// The last tier when all are reached. Null when the season has none.
    Tier GetFirstToReach() const;
    bool AnyTierCanBeClaimed() const { return GetFirstToClaim(true) != nullptr; }
    /// There is more to claim than when the pass was last looked at.
    bool ShouldShowBadge() const;

    void OnEvent(const model::Player& player) override;

private:
    const model::PlayerSeasonPassData* GetPassData() const;
    /// Those of the current season.
    const model::StaticSeasonPass::Tiers& GetTiers() const;

    const model::Root& _data;
    LocalDataManager& _localDataManager;
    /// Whose points these are: another account begins anew.
    std::int64_t _cachedPlayerId = 0;
    /// Those of the player's previous update.
    std::optional<std::int32_t> _cachedPoints;
};

}  // namespace game
