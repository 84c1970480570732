#include "client/services/AudioManager.h"

#include <algorithm>

namespace client {

void AudioManager::Describe(engine::Descriptor<AudioManager>& d) {
    d.Base<framework::AudioManager>();
    d.RequiredFields<&AudioManager::_settings, &AudioManager::_panelsManager>();
}

void AudioManager::Awake() {
    framework::AudioManager::Awake();
    _panelsManager->PanelOpenedEvent().Subscribe<&AudioManager::OnPanelOpened>(this);
    _panelsManager->PanelClosedEvent().Subscribe<&AudioManager::OnPanelClosed>(this);
}

void AudioManager::OnPanelOpened(const Panel& panel) {
    const auto* const gamePanel = dynamic_cast<const GamePanel*>(&panel);
    if (!gamePanel) return;
    ChooseMusic(*gamePanel);
    TriggerParameters(gamePanel->Type());
}

/// When a popup closes, the panel below it is visible again. It isn't opened again, so its music is chosen
/// here.
void AudioManager::OnPanelClosed(const Panel& panel) {
    if (panel.Settings().isFullScreen) return;
    const std::vector<PanelType> stack = _panelsManager->BackStack();
    const Panel* const top =
        _panelsManager->FindCurrentPanel(stack.empty() ? _panelsManager->FirstPanel() : stack.back());
    if (top && top->Owner().IsActiveSelf()) OnPanelOpened(*top);
}

void AudioManager::ChooseMusic(const GamePanel& panel) {
    const std::string& goesOn = CurrentMusicName().empty() ? _settings->mainMusic : CurrentMusicName();
    const std::string music = _settings->MusicFor(panel).value_or(goesOn);
    if (music.empty()) return StopCurrentMusic();
    PlayMusic(music, this);
}

void AudioManager::TriggerParameters(PanelType panel) {
    const auto& skipped = _settings->skipPanelsParameters;
    if (std::ranges::find(skipped, panel) != skipped.end()) return;
    const auto& parameters = _settings->panelParameters;
    for (const PanelParameter& parameter : parameters) {
        // Several panels can share a parameter, so that it hardly changes when one of them follows another.
        const bool isSet = std::ranges::any_of(parameters, [&](const PanelParameter& other) {
            return other.panelType == panel && other.parameterName == parameter.parameterName;
        });
        TriggerParameter(parameter.parameterName, isSet ? 1 : 0);
    }
}

}  // namespace client
