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

/// Knows what every player's hero looks like and rides, and tells when that changes: `SkinChangedEventData`.
class HeroLooks final : public engine::Component,
                        public framework::ICustomService,
                        public framework::Listens<game::model::Player> {
public:
    /// The dummy that everybody trains with has a look, too.
    static constexpr std::int64_t TRAINING_DUMMY = -1;

    using Skin = std::shared_ptr<const game::model::IPlayerSkin>;
    using Mount = std::shared_ptr<const game::model::IPlayerMount>;

    static void Describe(engine::Descriptor<HeroLooks>&) {}

    /// Never null. For a player whom nobody knows yet it is a look without anything, and the profile is asked
    /// for, unless nobody needs it any more when its turn comes. Some have none even then, which ends the
    /// questions.
    Skin GetSkin(std::int64_t playerId, const std::function<bool()>& isNeeded = {});
    /// Whether `GetSkin` answers what the server has told, even if that is no look at all.
    bool IsTold(std::int64_t playerId) const;
    /// Null when the player rides nothing at that time.
    Mount GetMount(std::int64_t playerId, std::int64_t currentTimestamp);

    void OnEvent(const game::model::Player& player) override;

private:
    /// A copy, and the key that the look had then.
    struct SkinData {
        std::string key;
        Skin playerSkin;
    };

    void Awake() override;

    /// Each update tells only what is new in it.
    void OnDataUpdated();
    void LearnFrom(const game::model::BattleLog& battles);

    void AskForProfile(std::int64_t playerId, const std::function<bool()>& isNeeded);
    Mount FindMount(std::int64_t playerId);
    void StoreSkin(std::int64_t playerId, const game::model::IPlayerSkin* skin);
    void StoreMount(std::int64_t playerId, const game::model::IPlayerMount* mount);

    void OnSkinChanged(std::int64_t playerId, std::shared_ptr<game::model::PlayerSkin> skin,
                       std::shared_ptr<game::model::PlayerMount> mount);
    /// All who have one: players, guild members, profiles and fighters.
    template <class TPerson>
    void OnSkinChanged(std::int64_t playerId, const TPerson& person) {
        OnSkinChanged(playerId, person.skin, person.mount);
    }

    std::unordered_map<std::int64_t, SkinData> _skins;
    std::unordered_map<std::int64_t, Mount> _mounts;
    /// For whom the server has answered, and whether it had a profile. A new start keeps no others.
    std::unordered_map<std::int64_t, bool> _profiles;
};

}  // namespace client
