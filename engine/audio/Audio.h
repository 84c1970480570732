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

/// An event that is known by name, from the file "audio/<name>".
struct AudioEventDescription {
    std::string name;
    std::shared_ptr<const AudioEvent> event;
    int lastSound = -1;
};

/// One playing of an event. It keeps the engine's time, whether anything is heard or not.
class AudioPlayback {
public:
    /// Until its sound has ended or it is told to stop; what then fades out counts no more.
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
    /// Seconds of the recording.
    double _played = 0;
    float _pitch = 1;
    /// From 0 to 1, up at the start and down after a stop.
    float _fade = 0;
};

/// Everything that the game lets be heard.
class Audio {
public:
    /// Sounds are looked for among the resources, then in the folder that the build has filled.
    Audio(Engine& engine, Resources& resources, std::filesystem::path builtFolder, bool isSilent);
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    /// Throws an AudioError when there is no such event.
    std::shared_ptr<AudioEventDescription> GetEvent(const std::string& name);
    std::shared_ptr<AudioPlayback> Play(AudioEventDescription& description);

    /// Null when there is none. Its volume may be changed at any time.
    AudioGroup* FindGroup(std::string_view name);
    /// Of a group with those above it; 1 when there is none.
    float VolumeOf(std::string_view group);

    std::optional<AudioParameterDescription> FindParameter(std::string_view name) const;
    AudioResult SetParameter(int id, float value);
    /// 0 when there is no such parameter.
    float ValueOf(std::string_view parameter) const;

private:
    struct Parameter {
        AudioParameter data;
        float target = 0;
    };

    void SetPaused(bool isPaused);
    void Step();
    void Step(AudioPlayback& playback, float seconds);
    void Steer(AudioPlayback& playback);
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
