#include "framework/ui/DynamicProgressBarWithThresholds.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "framework/core/FloatExtensions.h"

namespace framework {

void DynamicProgressBarWithThresholds::Describe(engine::Descriptor<DynamicProgressBarWithThresholds>& d) {
    d.Base<DynamicProgressBar>();
    d.Fields<&DynamicProgressBarWithThresholds::_setBarToFullOnMaxValue>();
}

void DynamicProgressBarWithThresholds::Setup(std::uint16_t currentIndex, std::uint16_t maxValue,
                                             std::int64_t target, std::vector<std::uint32_t> thresholds,
                                             bool animate, std::function<void()> onUpdate) {
    if (thresholds.empty()) throw std::invalid_argument("a progress bar needs thresholds");
    _onUpdate = std::move(onUpdate);
    std::ranges::sort(thresholds);
    _maxValue = maxValue;
    const std::size_t index = std::min<std::size_t>(currentIndex + 1u, thresholds.size() - 1);
    const float share = static_cast<float>(target) / static_cast<float>(thresholds[index]);
    DynamicProgressBar::SetupValue(std::min(_maxValue, share + currentIndex), animate);
}

void DynamicProgressBarWithThresholds::SetupValue() {
    const bool isAtEnd = FloatExtensions::AlmostEquals(CurrentValue(), _maxValue, 1e-5f);
    SetValue(_setBarToFullOnMaxValue && isAtEnd ? 1 : std::fmod(CurrentValue(), 1.0f));
    if (const auto onUpdate = _onUpdate) onUpdate();
}

}  // namespace framework
