/*
 * Shows a fraction by moving the fill's upper anchor and clearing its offsets, so that its edges
 * lie on the anchors.
 */
#include "framework/ui/ProgressBar.h"

#include <algorithm>

#include "framework/core/FloatExtensions.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void ProgressBar::Describe(engine::Descriptor<ProgressBar>& d) {
    d.Fields<&ProgressBar::_initialValue, &ProgressBar::_foregroundTransform>();
}

void ProgressBar::SetValue(float value) {
    if (value == _value) return;
    // Stored before the fill is checked, so Value reports the new fraction even if nothing can be
    // drawn.
    _value = std::clamp(value, 0.0f, 1.0f);
    if (!_foregroundTransform) {
        if (Logger* const log = Services::Log())
            log->Warning("Cannot update progress bar value: _foregroundTransform is null", &Owner());
        return;
    }
    _foregroundTransform->SetAnchors(_foregroundTransform->AnchorMin(), {_value, 1});
    _foregroundTransform->SetSizeDelta({0, 0});
    _foregroundTransform->SetAnchoredPosition({0, 0});
}

void ProgressBar::Awake() {
    // Clamped values are never negative, so -1 means that nothing was set yet. A value set before
    // activation is kept.
    if (FloatExtensions::AlmostEquals(_value, -1, 0.001f)) SetValue(_initialValue);
}

}  // namespace framework
