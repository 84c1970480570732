/*
 * Keeps the active page in step with the tabs: Show only switches a tab on, and the tab's change
 * event then activates the page with the same index.
 */
#include "client/gallery/GalleryPages.h"

namespace client {

void GalleryPages::Describe(engine::Descriptor<GalleryPages>& d) {
    d.Field("tabs", &GalleryPages::_tabs).Required();
    d.Field("pages", &GalleryPages::_pages).Required();
    d.Method("Show", &GalleryPages::Show);
}

void GalleryPages::Show(int index) {
    _tabs[static_cast<std::size_t>(index)]->SetIsOn(true);
}

void GalleryPages::Awake() {
    for (const auto& tab : _tabs) tab->ValueChanged().Subscribe<&GalleryPages::OnTab>(this);
    // No change has been reported yet, so this call matches the pages to the tabs' initial state.
    OnTab(true);
}

void GalleryPages::OnTab(bool isOn) {
    if (!isOn) return;
    for (std::size_t i = 0; i < _pages.size(); ++i) _pages[i]->SetActive(_tabs[i]->IsOn());
}

}  // namespace client
