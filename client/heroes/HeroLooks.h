#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/data/Descriptor.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"

namespace game::model {
class BattleLog;
class IPlayerMount;
class IPlayerSkin;
class Player;
class PlayerMount;
class PlayerSkin;
}  // namespace game::model

namespace client {

/// Provides the looks and mounts of all players, and raises `SkinChangedEventData` when one of them changes.
class HeroLooks final : public engine::Component,
                        public framework::ICustomService,
                        public framework::Listens<game::model::Player> {
public:
    /// The id of a training dummy whose look is built in.
    static constexpr std::int64_t TRAINING_DUMMY = -1;

    using Skin = std::shared_ptr<const game::model::IPlayerSkin>;
    using Mount = std::shared_ptr<const game::model::IPlayerMount>;

    static void Describe(engine::Descriptor<HeroLooks>&) {}

    /// Returns the player's look, never null. If it isn't known yet, returns an empty look and requests the
    /// player's profile, unless `isNeeded` returns false when the request is about to be sent. If the
    /// server's response contains no look, the profile isn't requested again. Never requests profiles of
    /// bots.
    Skin GetSkin(std::int64_t playerId, const std::function<bool()>& isNeeded = {});
    /// Whether `GetSkin` returns the player's real look, and not just an empty one until the profile arrives.
    /// The real look may be empty, too. Call `GetSkin` first, as it may find the look.
    bool IsLookKnown(std::int64_t playerId) const;
    /// Returns null if the player isn't riding at that time.
    Mount GetMount(std::int64_t playerId, std::int64_t currentTimestamp);

    void OnEvent(const game::model::Player& player) override;

private:
    /// A copy of a player's skin, and the key it had when it was copied.
    struct SkinData {
        std::string key;
        Skin playerSkin;
    };

    void Awake() override;

    /// Called after each update of the state tree. Reads only the guilds, profiles and battles that the
    /// update contained.
    void OnDataUpdated();
    void ReadLooks(const game::model::BattleLog& battles);

    void RequestProfile(std::int64_t playerId, const std::function<bool()>& isNeeded);
    Mount FindMount(std::int64_t playerId);
    void StoreSkin(std::int64_t playerId, const game::model::IPlayerSkin* skin);
    void StoreMount(std::int64_t playerId, const game::model::IPlayerMount* mount);

    void OnSkinChanged(std::int64_t playerId, std::shared_ptr<game::model::PlayerSkin> skin,
                       std::shared_ptr<game::model::PlayerMount> mount);
    /// `TPerson` is a player, guild member, profile or fighter: all of them have a skin and a mount.
    template <class TPerson>
    void OnSkinChanged(std::int64_t playerId, const TPerson& person) {
        OnSkinChanged(playerId, person.skin, person.mount);
    }

    std::unordered_map<std::int64_t, SkinData> _skins;
    std::unordered_map<std::int64_t, Mount> _mounts;
    /// The players for whom `RequestProfile` has succeeded, and whether the server had a profile. Unlike the
    /// profiles, this is kept after a restart.
    std::unordered_map<std::int64_t, bool> _profiles;
};

}  // namespace client
