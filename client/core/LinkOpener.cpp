/*
 * Finds the link under a tap in a label and lets the system open its address.
 */
#include "client/core/LinkOpener.h"

#include "engine/canvas/Label.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "framework/ui/UrlOpener.h"
#include "platform/system/ISystem.h"

namespace client {

bool LinkOpener::OpenLinkAt(engine::Label& label, engine::Vec2 screenPoint) {
    const std::string* const address = label.LinkAt(screenPoint);
    if (!address) return false;
    auto* const system = label.GetEngine().Find<platform::ISystem>();
    if (system && framework::UrlOpener::IsValidUrl(*address)) system->OpenAddress(*address);
    // True means that the tap hit a link, not that it was opened: an invalid address is ignored,
    // but still counts as hit.
    return true;
}

void LinkOpener::OnPointerClick(engine::PointerEvent& event) {
    if (auto* const label = Owner().Get<engine::Label>()) OpenLinkAt(*label, event.position);
}

}  // namespace client
