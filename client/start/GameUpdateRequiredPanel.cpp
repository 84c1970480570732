/*
 * Shows the installed and the required version of the game, and opens the store page when asked
 * to.
 */
#include "client/start/GameUpdateRequiredPanel.h"

#include "client/start/StorePage.h"
#include "framework/core/GameVersion.h"

namespace client {

void GameUpdateRequiredPanel::Describe(engine::Descriptor<GameUpdateRequiredPanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&GameUpdateRequiredPanel::_currentVersion, &GameUpdateRequiredPanel::_minVersion>();
    d.Methods<&GameUpdateRequiredPanel::OpenStore>();
}

void GameUpdateRequiredPanel::OpenStore() {
    OpenStorePage();
}

void GameUpdateRequiredPanel::Setup(const GameUpdateRequiredPanelConfig& config) {
    _currentVersion->SetText(framework::GameVersion::VersionString());
    // The minimum version is optional, and its label stays empty without one.
    _minVersion->SetText(config.minVersion.value_or(""));
}

}  // namespace client
