#include "framework/services/audio/PlayAudio.h"

#include "framework/core/FindService.h"
#include "framework/core/Logger.h"

namespace framework {

void PlayAudio::Describe(engine::Descriptor<PlayAudio>& d) {
    d.RequiredFields<&PlayAudio::_emitters>();
    d.Fields<&PlayAudio::_group, &PlayAudio::_moment, &PlayAudio::_stopMoment>();
    d.Methods<&PlayAudio::Play, &PlayAudio::Stop>();
}

void PlayAudio::Play() {
    ForEach([this](IAudioManager& manager, const IAudioResource* resource) {
        if (_group == PlayGroup::Music)
            manager.PlayMusic(resource, this);
        else
            manager.PlaySound(resource, this);
    });
}

void PlayAudio::Stop() {
    ForEach(
        [](IAudioManager& manager, const IAudioResource* resource) { manager.StopSound(resource, nullptr); });
}

void PlayAudio::OnMoment(PlayMoment moment) {
    if (_moment == moment) Play();
    if (_stopMoment == moment) Stop();
}

template <class Act>
void PlayAudio::ForEach(const Act& act) {
    auto* const manager = FindService<IAudioManager>();
    if (!manager) return;
    if (!_resources) _resources = manager->TryGenerateAudioResources(_emitters);
    if (!_resources) return Services::Log()->Warning("no sounds attached", this);
    for (const auto& resource : *_resources) act(*manager, resource.get());
}

}  // namespace framework
