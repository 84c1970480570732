#pragma once

#include <map>
#include <optional>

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

/// The player's values in the top bar. What an update changes shows a few frames later, unless the screen
/// that presents the reason holds it back and releases it itself: see UpdateEvents.h.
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
    void OnEvent(const GemsUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Gems); }
    void OnEvent(const ShieldsUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Shields); }
    void OnEvent(const LevelUpdateDelay& delay) override { WaitForUpdate(delay, UpdateType::Level); }

    void OnEvent(const EnergyUpdateExecute& release) override;
    void OnEvent(const XpUpdateExecute& release) override;
    void OnEvent(const GemsUpdateExecute& release) override;
    void OnEvent(const ShieldsUpdateExecute& release) override;
    void OnEvent(const LevelUpdateExecute& release) override;

private:
    struct UpdateKey {
        std::int32_t number;
        UpdateType type;

        auto operator<=>(const UpdateKey&) const = default;
    };
    /// What is known of one value in one update.
    struct Change {
        std::optional<PlayerDataDiff> diff;
        /// Until a screen releases it.
        bool isHeldBack = false;
        engine::RoutineHandle application;
    };
    /// A number that counts to its new value.
    struct Counter {
        void (PlayerStatsBehaviour::*show)(std::int64_t value);
        std::int64_t shown = -1;
        engine::RoutineHandle counting;
    };

    void Awake() override;
    void OnEnable() override { RefreshBadges(); }

    /// What the player has had all along shows at once: nothing of it is gained.
    void ShowFirst(const PlayerDataDiff& diff);
    void AddChange(const PlayerDataDiff& diff, UpdateType type);
    static engine::Routine ApplyLater(engine::Ref<PlayerStatsBehaviour> bar, PlayerDataDiff diff,
                                      UpdateType type);
    void Apply(const PlayerDataDiff& diff, UpdateType type);
    void ForgetOldChanges(std::int32_t number);
    void WaitForUpdate(const DataUpdateDelayEventData& delay, UpdateType type);
    /// The change is forgotten. Nothing when there was none, or when this part of it is 0.
    template <class T>
    std::optional<PlayerDataDiff> GetAndRemoveStatChange(const DataUpdateExecute& release, UpdateType type,
                                                         T PlayerDataDiff::*part);

    /// Answers what the value will be then: nothing known when nothing flies.
    static std::int64_t Fly(CurrencyAnimator& animator, const DataUpdateExecute& release, std::int64_t amount,
                            std::int64_t value, std::function<void(float duration)> onCollectStarted);
    /// Counts from what is shown. A count that was still going on ends there.
    void Count(Counter& counter, std::int64_t value, float duration = 1);
    /// The counter is the bar's own.
    static engine::Routine AnimateCounter(engine::Ref<PlayerStatsBehaviour> bar, Counter& counter,
                                          std::int64_t end, float duration);
    void Show(Counter& counter, std::int64_t value);
    void ShowEnergy(std::int64_t value);
    void ShowGems(std::int64_t value);
    void UpdateXp(const PlayerDataDiff& diff);
    void UpdateShields(std::int32_t count);
    void UpdateLevel(std::int32_t level);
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

    std::map<UpdateKey, Change> _changes;
    Counter _energyCounter{&PlayerStatsBehaviour::ShowEnergy};
    Counter _gemsCounter{&PlayerStatsBehaviour::ShowGems};
    // What shows, or will when a count or a flight that is under way has ended; -1 for nothing.
    std::int64_t _currentXp = -1;
    std::int64_t _currentGems = -1;
    std::int64_t _currentShields = -1;
    std::int64_t _currentLevel = -1;
    /// Also what is held back: energy grows by itself, which must not give it away.
    std::int64_t _finalEnergy = -1;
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
