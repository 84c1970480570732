/*
 * Turns a moment into a text such as the time passed since a last visit. `Setup` wraps a fixed
 * time in a function, so that both ways of setting a time end in `Follow` and share one `Refresh`,
 * which a routine repeats every real second.
 */
#include "client/heroes/LastOnlineTimeIndicator.h"

#include "client/core/GameServices.h"
#include "framework/core/CallAfter.h"
#include "framework/ui/TimeFormatter.h"

namespace client {

void LastOnlineTimeIndicator::Describe(engine::Descriptor<LastOnlineTimeIndicator>& d) {
    d.RequiredFields<&LastOnlineTimeIndicator::_text>();
    d.Fields<&LastOnlineTimeIndicator::_colorSwitch, &LastOnlineTimeIndicator::_timeThresholds>();
}

void LastOnlineTimeIndicator::Setup(Moment timestamp) {
    Follow([timestamp] { return timestamp; });
}

void LastOnlineTimeIndicator::Follow(std::function<Moment()> moment) {
    _moment = std::move(moment);
    Refresh();
}

void LastOnlineTimeIndicator::Refresh() {
    const Moment timestamp = _moment ? _moment() : std::nullopt;
    if (!timestamp) return _text->SetText("");
    _text->SetText(framework::TimeFormatter::TimeTillNow(*timestamp, GameServices::Localization(),
                                                         &GameServices::GetCurrentTimestamp));
    if (!_colorSwitch || _timeThresholds.empty()) return;
    const std::int64_t elapsed = GameServices::GetCurrentTimestamp() - *timestamp;
    // Finds the first threshold that isn't below the elapsed time. With thresholds 60 and 3600, 60
    // seconds give state 0, 61 give state 1 and 4000 give state 2.
    const auto threshold = std::ranges::lower_bound(_timeThresholds, elapsed);
    _colorSwitch->SetState(static_cast<int>(threshold - _timeThresholds.begin()));
}

void LastOnlineTimeIndicator::OnEnable() {
    Refreshed::OnEnable();
    StartRoutine(framework::CallAfterEach(engine::RealSeconds(1), [this] { Refresh(); }));
}

}  // namespace client
