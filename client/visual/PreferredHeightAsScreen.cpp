/*
 * Derives the preferred height from the parent's height in `Awake`, so later changes of the parent
 * aren't followed.
 */
#include "client/visual/PreferredHeightAsScreen.h"

namespace client {

void PreferredHeightAsScreen::Describe(engine::Descriptor<PreferredHeightAsScreen>& d) {
    d.RequiredFields<&PreferredHeightAsScreen::_layoutElement, &PreferredHeightAsScreen::_parent>();
    d.Fields<&PreferredHeightAsScreen::_minHeight, &PreferredHeightAsScreen::_ratio>();
}

void PreferredHeightAsScreen::Awake() {
    constexpr int HEIGHT = 1;
    // With a parent of 1000, a ratio of 0.5 and a minimum of 600, the height is 600.
    _layoutElement->SetPreferredSize(HEIGHT, std::max(_parent->Size().y * _ratio, _minHeight));
}

}  // namespace client
