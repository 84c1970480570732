#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "engine/data/EnumNames.h"

namespace engine {

struct AudioEventDescription;
class AudioPlayback;

/// The point in an emitter's life at which it starts or stops playing automatically.
enum class AudioMoment { None, Awake, Start, Enable, Disable, Destroy };

template <>
struct EnumNames<AudioMoment> {
    static constexpr std::pair<std::string_view, AudioMoment> VALUES[] = {
        {"none", AudioMoment::None},       {"awake", AudioMoment::Awake},
        {"start", AudioMoment::Start},     {"enable", AudioMoment::Enable},
        {"disable", AudioMoment::Disable}, {"destroy", AudioMoment::Destroy}};
};

/// Plays an audio event when `Play` is called, or automatically at a certain point in its own life.
class AudioEmitter : public Component {
public:
    static void Describe(Descriptor<AudioEmitter>& d);

    const std::string& EventName() const { return _eventName; }
    /// Takes effect at the first `Play`, or at the next one after `ResetDescription`.
    void SetEventName(const std::string& name) { _eventName = name; }
    /// Makes the next `Play` look up the event again.
    void ResetDescription() { _description.reset(); }

    /// Starts the event. If it is still playing, a loop starts again (one that `resumes` just continues), and
    /// any other sound continues alongside the new one. Throws an AudioError if the event doesn't exist or
    /// has no sound.
    void Play();
    void Stop();
    bool IsPlaying() const;

protected:
    void Awake() override { OnMoment(AudioMoment::Awake); }
    void Start() override { OnMoment(AudioMoment::Start); }
    void OnEnable() override { OnMoment(AudioMoment::Enable); }
    void OnDisable() override { OnMoment(AudioMoment::Disable); }
    void OnDestroy() override;

private:
    void OnMoment(AudioMoment moment);

    std::string _eventName;
    AudioMoment _playMoment = AudioMoment::None;
    AudioMoment _stopMoment = AudioMoment::None;
    std::shared_ptr<AudioEventDescription> _description;
    std::shared_ptr<AudioPlayback> _playback;
};

}  // namespace engine
