/*
 * Turns the text of the input field into a new message in the list and scrolls to it; empty input
 * is ignored.
 */
#include "tests/client/gallery/GalleryChat.h"

#include "engine/data/Instantiate.h"

namespace client {

void GalleryChat::Describe(engine::Descriptor<GalleryChat>& d) {
    d.Field("input", &GalleryChat::_input).Required();
    d.Field("list", &GalleryChat::_list).Required();
    d.Field("message", &GalleryChat::_message).Required();
    d.Methods<&GalleryChat::Send>();
}

void GalleryChat::Send() {
    const std::string text = _input->Text();
    if (text.empty()) return;
    _input->SetText("");
    engine::Node& message = engine::Instantiate(*_message, _list->Content());
    message.GetInChildren<engine::Label>(true)->SetText(text);
    // The scroll position is relative to the content's size, so the new message must be laid out
    // before scrolling.
    engine::layout::RebuildNow(*_list->Content());
    _list->SetNormalizedPosition(1, 0);
}

}  // namespace client
