/*
 * Keeps a number between 0 and a maximum, and redraws its label and optional bar after each
 * change.
 */
#include "client/gallery/GalleryCounter.h"

namespace client {

void GalleryCounter::Describe(engine::Descriptor<GalleryCounter>& d) {
    d.Field("value", &GalleryCounter::_value);
    d.Field("max", &GalleryCounter::_max);
    d.Field("label", &GalleryCounter::_label).Required();
    d.Field("text", &GalleryCounter::_text);
    d.Field("bar", &GalleryCounter::_bar);
    d.Method("Add", &GalleryCounter::Add);
}

void GalleryCounter::Add(int amount) {
    _value = std::clamp(_value + amount, 0, _max);
    Show();
}

void GalleryCounter::Show() {
    std::string number = std::to_string(_value);
    // Commas go in from the right, so that the places still to come don't shift: 1234567 gets one
    // at 4, then one at 1, and becomes 1,234,567.
    for (int i = static_cast<int>(number.size()) - 3; i > 0; i -= 3)
        number.insert(static_cast<std::size_t>(i), ",");
    std::string text = _text;
    if (const std::size_t place = text.find("{0}"); place != std::string::npos)
        text.replace(place, 3, number);
    _label->SetText(text);
    // The right anchor is the filled share: 250,000 of 1,000,000 gives 0.25.
    if (_bar) _bar->SetAnchors({0, 0}, {static_cast<float>(_value) / static_cast<float>(_max), 1});
}

}  // namespace client
