/*
 * Instantiates the template when the component awakes, and silently does nothing if the services
 * aren't initialized, the tools are disabled or the template can't be loaded.
 */
#include "client/core/DeveloperTools.h"

#include "engine/core/Engine.h"
#include "engine/data/Instantiate.h"
#include "engine/data/Resources.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"

namespace client {

void DeveloperTools::Awake() {
    // The order matters: Core() is only called once Initialized() holds.
    if (!framework::Services::Initialized() || !framework::Services::Core()->DevTools().Enabled()) return;
    const auto tools = GetEngine().Get<engine::Resources>().Load<engine::Template>(_template);
    if (tools) engine::Instantiate(*tools, &Owner());
}

}  // namespace client
