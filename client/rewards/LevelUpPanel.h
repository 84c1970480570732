#pragma once

#include "client/core/HomePopup.h"
#include "client/core/PanelConfigs.h"
#include "client/heroes/HeroRenderer.h"
#include "client/rewards/AmountItems.h"
#include "framework/ui/DynamicProgressBar.h"

namespace client {

/// Celebrates the player's new level and hands over what it brings. The top bar holds that back until the
/// player collects it.
class LevelUpPanel final : public HomePopup<LevelUpPanelConfig> {
public:
    static void Describe(engine::Descriptor<LevelUpPanel>& d);

    /// For all panels that present a level-up: has the top bar hold back the energy and gems of this update.
    static HeldValues WaitForUpdate(std::int32_t updateNumber);

    PanelType Type() const override { return PanelType::LevelUp; }

    /// Counts from the end of the old level into the new one.
    void Train();
    void ChangeEmotion();
    void Collect();

    void OnAndroidBackButton() override { Collect(); }

private:
    void Setup(const LevelUpPanelConfig& config) override;
    void OnDisable() override;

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

    HeldValues _held;
    /// The experience that the old level took. Later updates no longer tell it.
    std::int64_t _oldLevelXp = 0;
    float _shownXp = 0;
};

}  // namespace client
