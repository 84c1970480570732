#include "framework/services/audio/AudioSettings.h"

namespace framework {

void AudioSettings::Describe(engine::Descriptor<AudioSettings>& d) {
    d.Field("_masterVcaName", &AudioSettings::masterVcaName);
    d.Field("_sfxVcaName", &AudioSettings::sfxVcaName);
    d.Field("_msxVcaName", &AudioSettings::msxVcaName);
    d.Field("_onVolume", &AudioSettings::onVolume);
    d.Field("_offVolume", &AudioSettings::offVolume);
}

}  // namespace framework
