/*
 * Gives the text setter the tag from the config first, then lets it set the text.
 */
#include "client/notices/QmarkPanel.h"

namespace client {

void QmarkPanel::Describe(engine::Descriptor<QmarkPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&QmarkPanel::_text>();
}

void QmarkPanel::Setup(const QmarkPanelConfig& config) {
    _text->Setup(config.tag, "");
    _text->SetText();
}

}  // namespace client
