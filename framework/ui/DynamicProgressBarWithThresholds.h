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

    /// Moves the bar to `target` points within level `currentIndex`, but not past level `maxValue`. After
    /// sorting, `thresholds[i + 1]` is the number of points that lead from level i to level i + 1. Levels
    /// past the end of the list need as many as its last entry. The list must not be empty.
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
