#pragma once

#include "client/core/FurtherLevelEventData.h"
#include "client/core/HomePopup.h"
#include "client/core/PanelConfigs.h"
#include "client/heroes/HeroRenderer.h"
#include "client/rewards/AmountItems.h"
#include "framework/core/Listens.h"
#include "framework/ui/DynamicProgressBar.h"

namespace game::model {
class LevelUpStatChange;
}

namespace client {

/// Celebrates the player's new level and hands over its rewards. The top bar doesn't show them before the
/// player collects them. Levels that the player reaches in the meantime are added to the popup.
class LevelUpPanel final : public HomePopup<LevelUpPanelConfig>,
                           public framework::Listens<FurtherLevelEventData> {
public:
    static void Describe(engine::Descriptor<LevelUpPanel>& d);

    /// Makes the top bar hold back the energy and gems of this update until the returned object releases them
    /// or is destroyed.
    static HeldValues WaitForUpdate(std::int32_t updateNumber);

    PanelType Type() const override { return PanelType::LevelUp; }

    /// Animates the XP from the end of the old level to the player's XP in the new one.
    void Train();
    void ChangeEmotion();
    void Collect();

    void OnAndroidBackButton() override { Collect(); }
    void OnEvent(const FurtherLevelEventData& event) override;

private:
    /// How much attack or crit has grown over all new levels. The levels may be added out of order: the level
    /// of a roll is only added after the dice have stopped, and later levels may be added before that.
    struct Growth {
        void Add(const game::model::LevelUpStatChange* change);

        std::int64_t before = 0;
        std::int64_t now = 0;
    };
    /// The rewards of all new levels together.
    struct Gains {
        std::int64_t energy = 0;
        std::int64_t gems = 0;
        Growth attack;
        Growth crit;
    };

    void Setup(const LevelUpPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override;

    void AddLevel(const LevelUpPanelConfig& level);

    engine::Ref<framework::DynamicProgressBar> _progressBar;
    engine::Ref<framework::TextSetter> _gold;
    engine::Ref<framework::TextSetter> _level;
    engine::Ref<framework::TextSetter> _attack;
    engine::Ref<framework::TextSetter> _attackAdd;
    engine::Ref<framework::TextSetter> _crit;
    engine::Ref<framework::TextSetter> _critAdd;
    engine::Ref<GemItem> _gemItem;
    engine::Ref<EnergyItem> _energyItem;
    engine::Ref<engine::Node> _energyAnimationStart;
    engine::Ref<engine::Node> _gemsAnimationStart;
    engine::Ref<HeroRenderer> _heroRenderer;

    Gains _gains;
    std::vector<HeldValues> _held;
    /// The XP that the old level required. Stored here because a further level replaces the player's value.
    std::int64_t _oldLevelXp = 0;
    float _shownXp = 0;
    bool _hasTrained = false;
};

}  // namespace client
