/*
 * Starts a timer on awakening that ends the configured number of seconds later.
 */
#include "client/gallery/GalleryCountdown.h"

#include "engine/core/Engine.h"

namespace client {

void GalleryCountdown::Describe(engine::Descriptor<GalleryCountdown>& d) {
    d.Field("timer", &GalleryCountdown::_timer).Required();
    d.Field("seconds", &GalleryCountdown::_seconds);
}

void GalleryCountdown::Awake() {
    const auto now = [&clock = GetEngine().GetClock()] {
        return static_cast<std::int64_t>(clock.RealTime());
    };
    // The end must be on the same clock that the timer reads: at 100 with 30 seconds, it is 130.
    _timer->SetTimer(now, now() + _seconds, {});
}

}  // namespace client
