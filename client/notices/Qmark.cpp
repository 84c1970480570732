/*
 * Opens the explanation panel on a click and gives it the tag that the button holds at that
 * moment.
 */
#include "client/notices/Qmark.h"

#include "client/core/PanelsManager.h"
#include "client/notices/QmarkPanel.h"

namespace client {

void Qmark::Describe(engine::Descriptor<Qmark>& d) {
    d.Fields<&Qmark::_tag>();
    d.Methods<&Qmark::OnClick>();
}

void Qmark::OnClick() {
    PanelsManager::Show(PanelType::QmarkPanel, QmarkPanelConfig{.tag = _tag});
}

}  // namespace client
