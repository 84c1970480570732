/*
 * Connects a component's life to the audio system: each life event goes through `OnMoment`, which
 * may call `Play` or `Stop`. The description is looked up at the first `Play` and kept.
 */
#include "engine/audio/AudioEmitter.h"

#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"

namespace engine {

void AudioEmitter::Describe(Descriptor<AudioEmitter>& d) {
    d.Property("event", &AudioEmitter::EventName, &AudioEmitter::SetEventName);
    d.Field("play", &AudioEmitter::_playMoment);
    d.Field("stop", &AudioEmitter::_stopMoment);
    d.Methods<&AudioEmitter::Play, &AudioEmitter::Stop>();
}

void AudioEmitter::Play() {
    Audio& audio = GetEngine().Get<Audio>();
    if (!_description) _description = audio.GetEvent(_eventName);
    // Only loops are stopped, because they would never end once `_playback` is replaced.
    if (_playback && _playback->Loops()) _playback->Stop();
    _playback = audio.Play(*_description);
}

void AudioEmitter::Stop() {
    if (_playback) _playback->Stop();
}

bool AudioEmitter::IsPlaying() const {
    return _playback && _playback->IsPlaying();
}

void AudioEmitter::OnDestroy() {
    OnMoment(AudioMoment::Destroy);
    // Without the emitter, nothing could stop the loop any more.
    if (_playback && _playback->Loops()) _playback->Stop();
}

void AudioEmitter::OnMoment(AudioMoment moment) {
    // If both moments are the same, the new sound is stopped at once.
    if (_playMoment == moment) Play();
    if (_stopMoment == moment) Stop();
}

}  // namespace engine
