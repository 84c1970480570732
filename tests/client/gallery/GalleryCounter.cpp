/*
 * Keeps a number between 0 and a maximum and redraws it after each change, with animation.
 */
#include "tests/client/gallery/GalleryCounter.h"

namespace client {

void GalleryCounter::Describe(engine::Descriptor<GalleryCounter>& d) {
    d.Field("value", &GalleryCounter::_value);
    d.Field("max", &GalleryCounter::_max);
    d.Field("text", &GalleryCounter::_text).Required();
    d.Field("bar", &GalleryCounter::_bar);
    d.Methods<&GalleryCounter::Add>();
}

void GalleryCounter::Add(int amount) {
    // Amounts may be negative: 3 - 5 gives 0. With the default maximum, 999,998 + 5 stops at
    // 1,000,000.
    _value = std::clamp(_value + amount, 0, _max);
    Show(true);
}

void GalleryCounter::Show(bool animate) {
    _text->SetText(_value);
    if (_bar) _bar->SetupValue(static_cast<float>(_value) / static_cast<float>(_max), animate);
}

}  // namespace client
