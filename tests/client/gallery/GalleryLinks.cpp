/*
 * Shows the link under a tap through the answer's text setter; a tap that hits no link leaves the
 * previous answer as it is.
 */
#include "tests/client/gallery/GalleryLinks.h"

namespace client {

void GalleryLinks::Describe(engine::Descriptor<GalleryLinks>& d) {
    d.Field("text", &GalleryLinks::_text).Required();
    d.Field("answer", &GalleryLinks::_answer).Required();
}

void GalleryLinks::OnPointerClick(engine::PointerEvent& event) {
    const std::string* const link = _text->LinkAt(event.position);
    if (!link) return;
    _answer->Setup("T_GALLERY_TAPPED", "");
    _answer->SetText(*link);
}

}  // namespace client
