#include "client/core/LinkOpener.h"

#include "engine/canvas/Label.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "framework/ui/UrlOpener.h"
#include "platform/system/ISystem.h"

namespace client {

void LinkOpener::OnPointerClick(engine::PointerEvent& event) {
    auto* const label = Owner().Get<engine::Label>();
    const std::string* const address = label ? label->LinkAt(event.position) : nullptr;
    if (!address || !framework::UrlOpener::IsValidUrl(*address)) return;
    if (auto* const system = GetEngine().Find<platform::ISystem>()) system->OpenAddress(*address);
}

}  // namespace client
