/*
 * Binds data keys to the fields that tell `Audio` how to choose, shape and repeat an event's
 * sounds.
 */
#include "engine/audio/AudioEvent.h"

namespace engine {

void AudioControl::Describe(Descriptor<AudioControl>& d) {
    d.Field("parameter", &AudioControl::parameter).Required();
    // `Audio::UpdateVoice` skips a curve that isn't set, so a control can change volume, pitch or
    // both.
    d.Field("volume", &AudioControl::volume);
    d.Field("pitch", &AudioControl::pitch);
}

void AudioEvent::Describe(Descriptor<AudioEvent>& d) {
    d.Field("sounds", &AudioEvent::sounds).Required();
    d.Field("choice", &AudioEvent::choice);
    d.Field("group", &AudioEvent::group);
    d.Field("volume", &AudioEvent::volume);
    d.Field("pitch", &AudioEvent::pitch);
    d.Field("pitchVariation", &AudioEvent::pitchVariation);
    d.Field("loops", &AudioEvent::loops);
    d.Field("resumes", &AudioEvent::resumes);
    d.Field("inOrder", &AudioEvent::inOrder);
    d.Field("fadeIn", &AudioEvent::fadeIn);
    d.Field("fadeOut", &AudioEvent::fadeOut);
    d.Field("controls", &AudioEvent::controls);
}

}  // namespace engine
