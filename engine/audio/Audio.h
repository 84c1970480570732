#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioEvent.h"
#include "engine/audio/AudioMix.h"
#include "engine/audio/Mixer.h"
#include "engine/data/EnumNames.h"

namespace engine {

class Engine;
class Resources;

class AudioError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class AudioResult { Ok, UnknownParameter, InvalidValue };

template <>
struct EnumNames<AudioResult> {
    static constexpr std::pair<std::string_view, AudioResult> VALUES[] = {
        {"ok", AudioResult::Ok},
        {"unknown parameter", AudioResult::UnknownParameter},
        {"invalid value", AudioResult::InvalidValue}};
};

struct AudioParameterDescription {
    std::string name;
    int id = -1;
};

/// A loaded event and its name. Its file is "audio/<name>".
struct AudioEventDescription {
    std::string name;
    std::shared_ptr<const AudioEvent> event;
    int lastSound = -1;
    /// The voice of a loop, kept so that the loop can continue where it was stopped. Only set if the event
    /// `resumes`.
    std::shared_ptr<Voice> loop = nullptr;
};

/// One playback of an event. Its progress follows the engine's clock, even if there is no sound device.
class AudioPlayback {
public:
    /// True until the sound has ended or `Stop` was called. The fade-out after that doesn't count.
    bool IsPlaying() const { return _isPlaying; }
    bool Loops() const { return _event->loops; }
    void Stop() { _isPlaying = false; }

private:
    friend class Audio;

    std::shared_ptr<const AudioEvent> _event;
    double _seconds = 0;
    std::shared_ptr<Voice> _voice;
    bool _isPlaying = true;
    int _startFrame = 0;
    /// How much of the recording has been played, in seconds.
    double _played = 0;
    float _pitch = 1;
    /// The volume factor for fading: rises to 1 at the start and falls to 0 after a stop.
    float _fade = 0;
};

/// Plays the game's sounds. Also holds the volume groups, and the parameters that control the sounds.
class Audio {
public:
    /// Sounds are loaded from the resources or, if they aren't there, from `builtFolder`, which has the
    /// sounds that the build generates.
    Audio(Engine& engine, Resources& resources, std::filesystem::path builtFolder, bool isSilent);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    /// Throws an AudioError if there is no such event.
    std::shared_ptr<AudioEventDescription> GetEvent(const std::string& name);
    std::shared_ptr<AudioPlayback> Play(AudioEventDescription& description);

    /// Null if there is no such group. The group's volume can be changed at any time.
    AudioGroup* FindGroup(std::string_view name);
    /// Returns the volume of a group, multiplied by the volumes of its parents. 1 if there is no such group.
    float VolumeOf(std::string_view group);

    std::optional<AudioParameterDescription> FindParameter(std::string_view name) const;
    AudioResult SetParameter(int id, float value);
    /// 0 if there is no such parameter.
    float ValueOf(std::string_view parameter) const;

private:
    struct Parameter {
        AudioParameter data;
        float target = 0;
    };

    /// Gives the playback a new voice. Throws an AudioError if the event has no sound.
    void CreateVoice(AudioPlayback& playback, AudioEventDescription& description);
    /// Lets the playback continue the loop where the event's previous playback was stopped. Returns false if
    /// that one is still playing, or if the event has no loop to continue.
    bool ResumeVoice(AudioPlayback& playback, const AudioEventDescription& description);
    void SetPaused(bool isPaused);
    void Step();
    void Step(AudioPlayback& playback, float seconds);
    void UpdateVoice(AudioPlayback& playback);
    void ReleaseVoice(AudioPlayback& playback);
    int ChooseSound(AudioEventDescription& description);

    Engine& _engine;
    Resources& _resources;
    Mixer _mixer;
    AudioDevice _device;
    std::vector<AudioGroup> _groups;
    std::vector<Parameter> _parameters;
    std::map<std::string, std::shared_ptr<AudioEventDescription>, std::less<>> _events;
    std::vector<std::shared_ptr<AudioPlayback>> _playbacks;
    std::minstd_rand _random{std::random_device{}()};
    bool _isPaused = false;
};

}  // namespace engine
