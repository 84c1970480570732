/*
 * Answers a tap on a link in one text by naming the link in another label; a tap beside the links
 * changes nothing.
 */
#include "client/gallery/GalleryLinks.h"

namespace client {

void GalleryLinks::Describe(engine::Descriptor<GalleryLinks>& d) {
    d.Field("text", &GalleryLinks::_text).Required();
    d.Field("answer", &GalleryLinks::_answer).Required();
}

void GalleryLinks::OnPointerClick(engine::PointerEvent& event) {
    if (const std::string* link = _text->LinkAt(event.position))
        _answer->SetText("You tapped " + *link + ".");
}

}  // namespace client
