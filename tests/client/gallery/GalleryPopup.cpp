/*
 * Animates a popup's opacity and scale with one routine that serves both directions. Opening
 * activates the node first, and closing deactivates it after the last frame.
 */
#include "tests/client/gallery/GalleryPopup.h"

#include "engine/core/Engine.h"

namespace client {
namespace {

constexpr float SECONDS = 0.18f;
constexpr float SMALLEST = 0.8f;

}  // namespace

void GalleryPopup::Describe(engine::Descriptor<GalleryPopup>& d) {
    d.Field("window", &GalleryPopup::_window).Required();
    d.Field("group", &GalleryPopup::_group).Required();
    d.Methods<&GalleryPopup::Open, &GalleryPopup::Close>();
}

void GalleryPopup::Open() {
    Owner().SetActive(true);
    // Two movements at once would both write alpha and scale, so the earlier one ends first.
    StopRoutine(_movement);
    _movement = StartRoutine(Move(true));
}

void GalleryPopup::Close() {
    StopRoutine(_movement);
    _movement = StartRoutine(Move(false));
}

engine::Routine GalleryPopup::Move(bool opens) {
    for (float time = 0;; time += GetEngine().GetClock().RealDelta()) {
        const float way = std::min(1.0f, time / SECONDS);
        const float shown = opens ? way : 1 - way;
        // Halfway, `shown` is 0.5 and `eased` is 1 - 0.25 = 0.75, which gives a scale of 0.8 + 0.2
        // * 0.75 = 0.95.
        const float eased = 1 - (1 - shown) * (1 - shown);
        _group->SetAlpha(shown);
        _window->SetLocalScale(SMALLEST + (1 - SMALLEST) * eased);
        if (way == 1) break;
        co_await engine::NextFrame();
    }
    if (!opens) Owner().SetActive(false);
}

}  // namespace client
