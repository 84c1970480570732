#pragma once

#include <cstdint>
#include <vector>

#include "framework/ui/DynamicProgressBar.h"

namespace framework {

/// A bar that shows the progress within the current level. `CurrentProgressValue` adds the completed levels
/// to it: 2.5 is halfway from level 2 to level 3.
class DynamicProgressBarWithThresholds : public DynamicProgressBar {
public:
    static void Describe(engine::Descriptor<DynamicProgressBarWithThresholds>& d);

    float CurrentProgressValue() const { return CurrentValue(); }

    /// Moves the bar to `target` points on the way from level `currentIndex` to the next, but not past level
    /// `maxValue`. `thresholds` are the points needed to reach each level, from level 0 on, in any order;
    /// there must be at least one. Levels past the end need as many as the last one.
    void Setup(std::uint16_t currentIndex, std::uint16_t maxValue, std::int64_t target,
               std::vector<std::uint32_t> thresholds, bool animate, std::function<void()> onUpdate = {});

private:
    void SetupValue() override;

    /// Whether the bar stays full at the maximum. Otherwise it ends empty, as if another level began.
    bool _setBarToFullOnMaxValue = false;
    std::function<void()> _onUpdate;
    float _maxValue = 0;
};

}  // namespace framework
