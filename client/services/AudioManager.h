/*
 * Follows panels as they open and close, and derives the music and the audio parameters from one
 * settings object.
 */
#pragma once

#include "client/core/PanelsManager.h"
#include "client/services/AudioSettings.h"
#include "framework/services/audio/AudioManager.h"

namespace client {

/// Chooses the music that belongs to the panel on screen.
class AudioManager final : public framework::AudioManager {
public:
    static void Describe(engine::Descriptor<AudioManager>& d);

protected:
    void Awake() override;
    // The base class gets the same object that the panel music is chosen from.
    const framework::AudioSettings& Settings() const override { return *_settings; }

private:
    using Panel = PanelsManager::Panel;

    void OnPanelOpened(const Panel& panel);
    // Ignores full-screen panels; only a closing popup reveals a panel whose music must be chosen
    // again.
    void OnPanelClosed(const Panel& panel);
    void ChooseMusic(const GamePanel& panel);
    void TriggerParameters(PanelType panel);

    std::shared_ptr<const AudioSettings> _settings;
    engine::Ref<PanelsManager> _panelsManager;
};

}  // namespace client
