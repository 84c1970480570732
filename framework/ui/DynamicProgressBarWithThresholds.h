#pragma once

#include <cstdint>
#include <vector>

#include "framework/ui/DynamicProgressBar.h"

namespace framework {

/// Shows the way through the present level while its value counts the levels that are done.
class DynamicProgressBarWithThresholds : public DynamicProgressBar {
public:
    static void Describe(engine::Descriptor<DynamicProgressBarWithThresholds>& d);

    float CurrentProgressValue() const { return CurrentValue(); }

    /// Goes to `target` points on the way from level `currentIndex` to the next. Each threshold is what its
    /// level takes, in any order; past the end the last one counts.
    void Setup(std::uint16_t currentIndex, std::uint16_t maxValue, std::int64_t target,
               std::vector<std::uint32_t> thresholds, bool animate, std::function<void()> onUpdate = {});

private:
    void SetupValue() override;

    /// Else it ends empty, as the start of a level that there is not.
    bool _setBarToFullOnMaxValue = false;
    std::function<void()> _onUpdate;
    float _maxValue = 0;
};

}  // namespace framework
