#pragma once

#include <vector>

#include "client/core/GamePanel.h"
#include "framework/services/audio/AudioSettings.h"

namespace client {

struct PanelMusic {
    static void Describe(engine::Descriptor<PanelMusic>& d);

    PanelType panelType{};
    std::string eventName;
};

/// An audio parameter that is 1 while the panel is on top, otherwise 0. Several panels can share one. Panels
/// in `skipPanelsParameters` don't change it.
struct PanelParameter {
    static void Describe(engine::Descriptor<PanelParameter>& d);

    PanelType panelType{};
    std::string parameterName;
};

/// The music and the audio parameters that belong to the panels.
struct AudioSettings : framework::AudioSettings {
    static void Describe(engine::Descriptor<AudioSettings>& d);

    /// Returns nullopt if the panel doesn't change the music, and an empty name if it stops the music.
    std::optional<std::string> MusicFor(const GamePanel& panel) const;

    /// For screens without their own music.
    std::string mainMusic;
    std::vector<PanelMusic> panelMusics;
    std::vector<PanelParameter> panelParameters;
    std::vector<PanelType> skipPanels;
    std::vector<PanelType> skipPanelsParameters;
};

}  // namespace client
