/*
 * Describes the fields of the panel audio settings and decides which music, if any, a panel asks
 * for.
 */
#include "client/services/AudioSettings.h"

#include <algorithm>

namespace client {

void PanelMusic::Describe(engine::Descriptor<PanelMusic>& d) {
    d.Field("PanelType", &PanelMusic::panelType).Required();
    d.Field("EventName", &PanelMusic::eventName).Required();
}

void PanelParameter::Describe(engine::Descriptor<PanelParameter>& d) {
    d.Field("PanelType", &PanelParameter::panelType).Required();
    d.Field("ParameterName", &PanelParameter::parameterName).Required();
}

void AudioSettings::Describe(engine::Descriptor<AudioSettings>& d) {
    d.Base<framework::AudioSettings>();
    d.Field("_mainMusic", &AudioSettings::mainMusic);
    d.Field("_panelMusics", &AudioSettings::panelMusics);
    d.Field("_panelParameters", &AudioSettings::panelParameters);
    d.Field("_skipPanels", &AudioSettings::skipPanels);
    d.Field("_skipPanelsParameters", &AudioSettings::skipPanelsParameters);
}

std::optional<std::string> AudioSettings::MusicFor(const GamePanel& panel) const {
    // Tested first, so a skipped panel leaves the music alone even if it has an entry in
    // `panelMusics`.
    if (std::ranges::find(skipPanels, panel.Type()) != skipPanels.end()) return std::nullopt;
    // The first entry counts if a panel is listed twice. When `ShouldPlayMusic()` is false, the
    // entry is ignored and the panel is treated like one without its own music: a popup gives
    // nullopt, a full-screen panel `mainMusic`.
    const auto own = std::ranges::find(panelMusics, panel.Type(), &PanelMusic::panelType);
    if (own != panelMusics.end() && panel.ShouldPlayMusic()) return own->eventName;
    // Popups without their own music don't change that of the screen behind them, for example when they ask
    // something during a battle.
    if (!panel.Settings().isFullScreen) return std::nullopt;
    return mainMusic;
}

}  // namespace client
