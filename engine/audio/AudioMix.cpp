/*
 * Binds data keys to the volume groups and parameters that `Audio` copies when it is constructed.
 */
#include "engine/audio/AudioMix.h"

namespace engine {

void AudioGroup::Describe(Descriptor<AudioGroup>& d) {
    d.Field("name", &AudioGroup::name).Required();
    d.Field("parent", &AudioGroup::parent);
    d.Field("volume", &AudioGroup::volume);
}

void AudioParameter::Describe(Descriptor<AudioParameter>& d) {
    d.Field("name", &AudioParameter::name).Required();
    d.Field("value", &AudioParameter::value);
    d.Field("seekSpeed", &AudioParameter::seekSpeed);
}

void AudioMix::Describe(Descriptor<AudioMix>& d) {
    // The order matters: `Audio::VolumeOf` follows a parent only to an earlier entry.
    d.Field("groups", &AudioMix::groups);
    d.Field("parameters", &AudioMix::parameters);
}

}  // namespace engine
