#include "client/gallery/GalleryCountdown.h"

#include <cstdio>

#include "engine/core/Engine.h"

namespace client {

void GalleryCountdown::Describe(engine::Descriptor<GalleryCountdown>& d) {
    d.Field("label", &GalleryCountdown::_label).Required();
    d.Field("seconds", &GalleryCountdown::_seconds);
}

void GalleryCountdown::Update() {
    const int left = std::max(0, _seconds - static_cast<int>(GetEngine().GetClock().RealTime()));
    if (std::exchange(_shown, left) == left) return;
    char text[32];
    std::snprintf(text, sizeof text, "%d:%02d:%02d", left / 3600, left / 60 % 60, left % 60);
    _label->SetText(text);
}

}  // namespace client
