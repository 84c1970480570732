#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "client/core/UpdateEvents.h"
#include "client/heroes/UserAvatar.h"
#include "client/hud/CurrencyAnimator.h"
#include "client/hud/PlayerDataDiff.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "framework/ui/ProgressBar.h"
#include "game/model/Events.h"

namespace game::model {
class Setup;
}

namespace client {

/// Shows the player's values in the top bar: what the player has, without changes that are still to be
/// presented. These are: all changes from the last few frames, except for spent energy; gains that a screen
/// holds back to present them itself (see `HeldValues`); and gains whose icons are still flying to the top
/// bar.
class PlayerStatsBehaviour final
    : public engine::Component,
      public framework::Listens<game::model::Player, game::model::Setup, game::model::UpdateOffersEventData,
                                EnergyUpdateDelay, XpUpdateDelay, GemsUpdateDelay, ShieldsUpdateDelay,
                                LevelUpdateDelay, EnergyUpdateExecute, XpUpdateExecute, GemsUpdateExecute,
                                ShieldsUpdateExecute, LevelUpdateExecute> {
public:
    enum class UpdateType : std::int32_t { Xp = 0, Energy = 1, Gems = 2, Shields = 3, Level = 4 };

    static void Describe(engine::Descriptor<PlayerStatsBehaviour>& d);

    void OnClickEnergy();
    void OnClickGems();

    void OnEvent(const game::model::Player& player) override;
    void OnEvent(const game::model::Setup&) override;
    void OnEvent(const game::model::UpdateOffersEventData&) override { RefreshBadges(); }

    void OnEvent(const EnergyUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Energy); }
    void OnEvent(const XpUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Xp); }
    void OnEvent(const GemsUpdateDelay& delay) override;
    void OnEvent(const ShieldsUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Shields); }
    void OnEvent(const LevelUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Level); }

    void OnEvent(const EnergyUpdateExecute& release) override {
        Release(release, UpdateType::Energy, release.animateCurrency ? _energyAnimator.Get() : nullptr);
    }
    void OnEvent(const XpUpdateExecute& release) override {
        Release(release, UpdateType::Xp, release.animateCurrency ? _xpAnimator.Get() : nullptr);
    }
    void OnEvent(const GemsUpdateExecute& release) override {
        Release(release, UpdateType::Gems, _gemsAnimator.Get());
    }
    void OnEvent(const ShieldsUpdateExecute& release) override {
        Release(release, UpdateType::Shields, _shieldsAnimator.Get());
    }
    void OnEvent(const LevelUpdateExecute& release) override { Release(release, UpdateType::Level, nullptr); }

private:
    static constexpr std::size_t TYPES = 5;

    struct UpdateKey {
        std::int32_t number;
        UpdateType type;

        auto operator<=>(const UpdateKey&) const = default;
    };
    /// How a value was changed by one update, or by several that arrived in the same frame. Covers the
    /// updates after number `after`, up to `key.number`.
    struct Change {
        enum class Stage { Waiting, Flying, Shown };

        /// The amount that is still to be shown. It includes everything that was won, even if the same update
        /// has also deducted a price.
        std::int64_t Amount() const { return won != 0 ? std::max(difference, won) : difference; }

        bool IsOf(UpdateKey update) const {
            return update.type == key.type && update.number > after && update.number <= key.number;
        }

        UpdateKey key;
        std::int32_t after;
        std::int64_t difference = 0;
        /// The gain that screens have reported; 0 if they haven't reported any.
        std::int64_t won = 0;
        Stage stage = Stage::Waiting;
        int frames = 0;
    };
    /// The animation of a displayed number from one value to the next.
    struct Count {
        std::int64_t shown = 0;
        std::int64_t start = 0;
        std::int64_t end = 0;
        float elapsed = 0;
        float duration = 0;
    };

    void Awake() override;
    void OnEnable() override { RefreshBadges(); }
    void Update() override;

    /// Shows a new player's values immediately, because none of them have just been gained.
    void ShowInitialValues();
    void WaitForUpdate(const DataUpdateDelayEventData& delay, UpdateType type);
    /// Returns the record of how the updates after number `after`, up to `key.number`, have changed the
    /// value. Creates it, or extends one that overlaps.
    Change& ChangeOf(UpdateKey key, std::int32_t after);
    /// Whether a screen is holding the change back to present it.
    bool IsHeld(const Change& change) const;
    /// Called when a screen releases a value. Shows the changes that no other screen holds back. If
    /// `animator` is null, no icons fly.
    void Release(const DataUpdateExecute& release, UpdateType type, CurrencyAnimator* animator);
    /// Called when the first icon has arrived. `duration` is the time until the last one arrives, in seconds.
    void Land(UpdateType type, float duration);
    /// Shows spent energy and all changes that have waited for a few frames, except for gains that a screen
    /// holds back.
    void EndWaiting();
    /// Changes the displayed value to what the player has, without the changes that are still to be
    /// presented. Energy and gems are counted up or down, other values change immediately.
    void Follow(UpdateType type, float duration);
    void Show(UpdateType type, std::int64_t value);
    void ShowXp(std::int64_t value);
    void ShowEnergy(std::int64_t value);
    void RefreshXpProtection(const game::model::Player& player);
    void RefreshBadges();

    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _energy;
    engine::Ref<framework::TextSetter> _xp;
    engine::Ref<framework::TextSetter> _gems;
    engine::Ref<framework::MultiSwitch> _shields;
    engine::Ref<framework::ProgressBar> _xpProgressBar;
    engine::Ref<framework::GenericTimerBehaviour> _xpSafeTimer;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::MultiSwitch> _energyBadgeSwitch;
    engine::Ref<framework::MultiSwitch> _gemsBadgeSwitch;
    engine::Ref<CurrencyAnimator> _energyAnimator;
    engine::Ref<CurrencyAnimator> _xpAnimator;
    engine::Ref<CurrencyAnimator> _gemsAnimator;
    engine::Ref<CurrencyAnimator> _shieldsAnimator;

    /// 0 until the first player data arrives.
    std::int64_t _playerId = 0;
    /// The number of the latest update when the player's first values were shown. They count as owned, not as
    /// won.
    std::int32_t _firstUpdate = 0;
    PlayerDataDiff _player;
    std::vector<Change> _changes;
    /// How many screens hold a value back.
    std::map<UpdateKey, int> _holds;
    std::array<Count, TYPES> _counts;
    /// The total XP at which the displayed level begins and ends. It may still be the previous level.
    std::int64_t _levelStart = 0;
    std::int64_t _levelEnd = 0;
};

}  // namespace client

template <>
struct engine::EnumNames<client::PlayerStatsBehaviour::UpdateType> {
    using Type = client::PlayerStatsBehaviour::UpdateType;
    static constexpr std::pair<std::string_view, Type> VALUES[] = {{"Xp", Type::Xp},
                                                                   {"Energy", Type::Energy},
                                                                   {"Gems", Type::Gems},
                                                                   {"Shields", Type::Shields},
                                                                   {"Level", Type::Level}};
};
