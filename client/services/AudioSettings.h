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

/// Is 1 as long as the panel is the latest one, else 0.
struct PanelParameter {
    static void Describe(engine::Descriptor<PanelParameter>& d);

    PanelType panelType{};
    std::string parameterName;
};

/// What is heard on which panel.
struct AudioSettings : framework::AudioSettings {
    static void Describe(engine::Descriptor<AudioSettings>& d);

    /// Nothing when the panel leaves the music as it is; an empty name when it wants none.
    std::optional<std::string> MusicFor(const GamePanel& panel) const;

    /// For all screens that have none of their own.
    std::string mainMusic;
    std::vector<PanelMusic> panelMusics;
    std::vector<PanelParameter> panelParameters;
    std::vector<PanelType> skipPanels;
    std::vector<PanelType> skipPanelsParameters;
};

}  // namespace client
