#include "client/core/CoreRegistration.h"

#include "client/core/LoadingGamePanel.h"
#include "client/core/PanelsManager.h"
#include "client/core/TabSwitchNotifier.h"
#include "client/core/VorlithInitialization.h"
#include "engine/data/TypeRegistry.h"
#include "framework/ui/TutorialManager.h"

namespace client {

void RegisterCore(engine::TypeRegistry& types) {
    types.Add<LoadingGamePanel>("LoadingGamePanel");
    types.Add<PanelsManager>("PanelsManager");
    types.Add<TabSwitchNotifier>("TabSwitchNotifier");
    types.Add<framework::TutorialManager>("TutorialManager");
    types.Add<framework::TutorialMarker>("TutorialMarker");
    types.Add<framework::TutorialTag>("TutorialTag");
    types.Add<VorlithInitialization>("VorlithInitialization");
}

}  // namespace client
