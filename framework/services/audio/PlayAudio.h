#pragma once

#include "engine/audio/AudioEmitter.h"
#include "framework/services/audio/IAudioManager.h"

namespace framework {

enum class PlayGroup { Sound, Music };
/// When a component plays or stops automatically. `Enable` and `Disable` apply each time, `Awake` and `Start`
/// only once.
enum class PlayMoment { None, Awake, Start, Enable, Disable };

/// Plays its emitters through the audio manager. Does nothing if there is no audio manager.
class PlayAudio final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PlayAudio>& d);

    void Play();
    void Stop();

private:
    void Awake() override { OnMoment(PlayMoment::Awake); }
    void Start() override { OnMoment(PlayMoment::Start); }
    void OnEnable() override { OnMoment(PlayMoment::Enable); }
    void OnDisable() override { OnMoment(PlayMoment::Disable); }
    void OnMoment(PlayMoment moment);

    template <class Act>
    void ForEach(const Act& act);

    PlayGroup _group = PlayGroup::Sound;
    std::vector<engine::Ref<engine::AudioEmitter>> _emitters;
    PlayMoment _moment = PlayMoment::None;
    PlayMoment _stopMoment = PlayMoment::None;
    /// Created on first use.
    std::optional<IAudioManager::Resources> _resources;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::PlayGroup> {
    static constexpr std::pair<std::string_view, framework::PlayGroup> VALUES[] = {
        {"Sound", framework::PlayGroup::Sound}, {"Music", framework::PlayGroup::Music}};
};

template <>
struct engine::EnumNames<framework::PlayMoment> {
    using enum framework::PlayMoment;
    static constexpr std::pair<std::string_view, framework::PlayMoment> VALUES[] = {
        {"None", None}, {"Awake", Awake}, {"Start", Start}, {"Enable", Enable}, {"Disable", Disable}};
};
