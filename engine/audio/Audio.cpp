/*
 * Turns named events into voices for the mixer and keeps those voices up to date. `GetEvent` loads
 * and caches a description, and `Play` makes a playback that either takes over the description's
 * stopped loop or gets a new voice. After that, `Step` runs once per frame: it moves parameters
 * and fades, writes volume and pitch to the voices, and drops playbacks that have given up theirs.
 * The voices are shared with the mixer, which reads them on the audio thread, so a playback can
 * end here while its last samples are still being mixed.
 */
#include "engine/audio/Audio.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

constexpr std::string_view FOLDER = "audio/";
constexpr std::string_view MIX_NAME = "mix";
// At pitch 0, neither the mixer's position nor `_played` would advance, so a sound would never
// end. At 0.05, a one-second sound takes 20 seconds.
constexpr float LOWEST_PITCH = 0.05f;

// The file is read when the loader runs; the returned function only hands over the finished sound.
// An empty function means that neither place has the file.
Loader<Sound> SoundLoader(std::filesystem::path builtFolder) {
    return [builtFolder = std::move(builtFolder)](Resources& content,
                                                  const std::string& path) -> FinishLoading<Sound> {
        auto file = content.FindFile(path, {".ogg", ".wav"});
        // The first match wins, so a resource hides a built file, and a built .ogg hides a .wav of
        // the same name.
        for (const char* extension : {".ogg", ".wav"}) {
            const std::filesystem::path built = builtFolder / (path + extension);
            if (!file && !builtFolder.empty() && std::filesystem::exists(built)) file = built;
        }
        if (!file) return {};
        return [sound = AudioDevice::ReadSound(*file)] { return sound; };
    };
}

/// Returns the sounds that a voice plays, starting with the chosen one. A loop continues with the event's
/// other sounds, unless a parameter chooses the sound.
SoundReader::Sounds SoundsFrom(const AudioEvent& event, std::size_t choice) {
    // With three sounds and choice 1, a loop gets the order 1, 2, 0. Other entries that are null
    // are left out; the caller has already checked the chosen one.
    SoundReader::Sounds sounds{event.sounds[choice]};
    if (event.loops && event.choice.empty())
        for (std::size_t i = 1; i < event.sounds.size(); ++i)
            if (const auto& next = event.sounds[(choice + i) % event.sounds.size()]) sounds.push_back(next);
    return sounds;
}

// Never overshoots: from 0.9 toward 1 with a step of 0.25 gives 1. A step of 0 keeps the value.
float Toward(float value, float target, float step) {
    return value < target ? std::min(value + step, target) : std::max(value - step, target);
}

}  // namespace

// `_mixer` is declared before `_device`, so the device is closed first on destruction and its
// audio thread can't call a destroyed mixer. Without a mix file, there are no groups or
// parameters.
Audio::Audio(Engine& engine, Resources& resources, std::filesystem::path builtFolder, bool isSilent)
    : _engine(engine), _resources(resources), _device(_mixer, isSilent) {
    resources.AddLoader<Sound>(SoundLoader(std::move(builtFolder)));
    if (const auto mix = resources.TryLoad<AudioMix>(std::string(FOLDER).append(MIX_NAME))) {
        _groups = mix->groups;
        // The target starts at the initial value. Otherwise, a parameter with a seek speed would
        // drift to 0 from the first step on.
        for (const AudioParameter& parameter : mix->parameters)
            _parameters.push_back({parameter, parameter.value});
    }
    engine.Provide(*this);
    engine.AddStep(Phase::Motion, [this] { Step(); });
    engine.Pausing().Subscribe([this](bool isPaused) { SetPaused(isPaused); });
}

Audio::~Audio() {
    _engine.Withdraw<Audio>();
}

// Everyone who asks for a name shares one description, and with it `lastSound` and the loop to
// resume. A failed lookup throws before anything is cached, so a later call tries again.
std::shared_ptr<AudioEventDescription> Audio::GetEvent(const std::string& name) {
    if (const auto known = _events.find(name); known != _events.end()) return known->second;
    const auto event = name.empty() ? nullptr : _resources.TryLoad<AudioEvent>(std::string(FOLDER) + name);
    if (!event) throw AudioError("event not found: " + name);
    return _events[name] = std::make_shared<AudioEventDescription>(AudioEventDescription{name, event});
}

std::shared_ptr<AudioPlayback> Audio::Play(AudioEventDescription& description) {
    const AudioEvent& event = *description.event;
    // An event that plays in order starts once per frame: further calls in that frame get the same
    // playback and don't advance to the next sound.
    if (event.inOrder) {
        const auto same = std::ranges::find_if(_playbacks, [&](const auto& other) {
            return other->_event == description.event && other->_isPlaying &&
                   other->_startFrame == _engine.GetClock().Frame();
        });
        if (same != _playbacks.end()) return *same;
    }
    auto playback = std::make_shared<AudioPlayback>();
    playback->_event = description.event;
    playback->_startFrame = _engine.GetClock().Frame();
    playback->_fade = event.fadeIn > 0 ? 0 : 1;
    std::uniform_real_distribution<float> variation(-event.pitchVariation, event.pitchVariation);
    // With pitch 1 and a variation of 0.1, the result lies between 0.9 and 1.1. It is drawn once
    // and kept for the whole playback.
    playback->_pitch = event.pitch * (1 + variation(_random));
    // Both methods call `UpdateVoice`, so the event, fade and pitch must be set by now. The
    // playback isn't listed yet, so `ChooseSound` sees only earlier ones, and an exception leaves
    // no half-made entry behind.
    if (!ResumeVoice(*playback, description)) CreateVoice(*playback, description);

    _mixer.Add(playback->_voice);
    _playbacks.push_back(playback);
    return playback;
}

AudioGroup* Audio::FindGroup(std::string_view name) {
    const auto group = std::ranges::find(_groups, name, &AudioGroup::name);
    return group == _groups.end() ? nullptr : &*group;
}

// If "music" has volume 0.8 and its parent "master" has 0.5, the result for "music" is 0.4.
float Audio::VolumeOf(std::string_view group) {
    float volume = 1;
    // Only groups that are listed earlier count as parents, so that a cycle of groups can't cause an endless
    // loop.
    const AudioGroup* below = _groups.data() + _groups.size();
    for (const AudioGroup* next = FindGroup(group); next && next < below; next = FindGroup(next->parent)) {
        volume *= next->volume;
        below = next;
    }
    return volume;
}

// The id is the index in `_parameters`. It stays valid because the list is filled only in the
// constructor.
std::optional<AudioParameterDescription> Audio::FindParameter(std::string_view name) const {
    for (std::size_t i = 0; i < _parameters.size(); ++i)
        if (_parameters[i].data.name == name)
            return AudioParameterDescription{std::string(name), static_cast<int>(i)};
    return std::nullopt;
}

AudioResult Audio::SetParameter(int id, float value) {
    if (id < 0 || static_cast<std::size_t>(id) >= _parameters.size()) return AudioResult::UnknownParameter;
    // NaN or infinity would otherwise spread through the curves into volume and pitch.
    if (!std::isfinite(value)) return AudioResult::InvalidValue;
    Parameter& parameter = _parameters[static_cast<std::size_t>(id)];
    parameter.target = value;
    // `Step` moves such a parameter by 0, so the new value must be stored here.
    if (parameter.data.seekSpeed <= 0) parameter.data.value = value;
    return AudioResult::Ok;
}

float Audio::ValueOf(std::string_view parameter) const {
    const auto description = FindParameter(parameter);
    return description ? _parameters[static_cast<std::size_t>(description->id)].data.value : 0;
}

void Audio::CreateVoice(AudioPlayback& playback, AudioEventDescription& description) {
    const AudioEvent& event = *description.event;
    const int choice = ChooseSound(description);
    const auto sound = choice < 0 ? nullptr : event.sounds[static_cast<std::size_t>(choice)];
    if (!sound) throw AudioError("event has no sound: " + description.name);
    playback._voice =
        std::make_shared<Voice>(SoundsFrom(event, static_cast<std::size_t>(choice)), event.loops);
    playback._seconds = sound->Seconds();
    UpdateVoice(playback);
    // The mixer ramps from `level` to `volume`. Equal values let the sound begin at its full
    // strength instead of being faded in over the first buffer.
    playback._voice->level = playback._voice->volume;
    if (event.loops && event.resumes && event.choice.empty()) description.loop = playback._voice;
}

// A loop whose fade-out is over has left `_playbacks`, but the description still holds its voice
// and thus its position. `Mixer::Add` then clears the ending flag.
bool Audio::ResumeVoice(AudioPlayback& playback, const AudioEventDescription& description) {
    if (!description.loop) return false;
    const auto last = std::ranges::find(_playbacks, description.loop, &AudioPlayback::_voice);
    if (last != _playbacks.end()) {
        if ((*last)->_isPlaying) return false;
        // Fade in from the volume that the fade-out has reached.
        playback._fade = (*last)->_fade;
        // Two playbacks must not drive the same voice, or both would write its volume in every
        // step.
        _playbacks.erase(last);
    }
    playback._voice = description.loop;
    UpdateVoice(playback);
    return true;
}

void Audio::SetPaused(bool isPaused) {
    _isPaused = isPaused;
    _mixer.SetPaused(isPaused);
}

void Audio::Step() {
    // These two also run during a pause, so that ended voices are removed and a lost device is
    // reopened.
    _mixer.Clean();
    _device.Restore();
    if (_isPaused) return;
    const float seconds = _engine.GetClock().RealDelta();
    for (Parameter& parameter : _parameters)
        parameter.data.value =
            Toward(parameter.data.value, parameter.target, parameter.data.seekSpeed * seconds);
    // A playback that began in this frame waits for the next one, since this delta covers time
    // before its start.
    for (const auto& playback : _playbacks)
        if (playback->_startFrame != _engine.GetClock().Frame()) Step(*playback, seconds);
    // Playbacks are erased only after the loop, because erasing inside it would invalidate its
    // iterators.
    std::erase_if(_playbacks, [](const auto& playback) { return !playback->_voice; });
}

void Audio::Step(AudioPlayback& playback, float seconds) {
    // Progress counts seconds of the recording: at pitch 2, a one-second sound is over after half
    // a second.
    playback._played += static_cast<double>(seconds * playback._voice->pitch);
    if (!playback.Loops() && playback._played >= playback._seconds) {
        // The mixer may be slightly behind. It still plays the rest of the sound.
        playback._isPlaying = false;
        ReleaseVoice(playback);
        return;
    }
    const float fadeTime = playback._isPlaying ? playback._event->fadeIn : playback._event->fadeOut;
    // With a fade of 0.5 seconds and a frame of 0.1, the step is 0.2, so the fade takes five
    // frames. Without a fade time, one step completes it.
    const float step = fadeTime > 0 ? seconds / fadeTime : 1;
    playback._fade = Toward(playback._fade, playback._isPlaying ? 1 : 0, step);
    UpdateVoice(playback);
    if (playback._isPlaying || playback._fade > 0) return;
    // The mixer now ramps the voice to silence over one buffer and marks it as done. This must be
    // set before `ReleaseVoice` clears the pointer.
    playback._voice->isEnding = true;
    ReleaseVoice(playback);
}

// Computes both values from scratch each time, so changes to groups and parameters reach sounds
// that are already playing.
void Audio::UpdateVoice(AudioPlayback& playback) {
    const AudioEvent& event = *playback._event;
    float volume = event.volume * playback._fade * VolumeOf(event.group);
    float pitch = playback._pitch;
    for (const AudioControl& control : event.controls) {
        const float value = ValueOf(control.parameter);
        if (control.volume) volume *= control.volume->At(value);
        if (control.pitch) pitch *= control.pitch->At(value);
    }
    playback._voice->volume = std::max(volume, 0.0f);
    playback._voice->pitch = std::max(pitch, LOWEST_PITCH);
}

void Audio::ReleaseVoice(AudioPlayback& playback) {
    // Nothing is mixed while the device is being opened. Drop the sounds that end in the meantime: they would
    // all play at once afterwards.
    if (_device.IsOpening()) playback._voice->isDone = true;
    // The mixer has its own reference and can finish the voice. The null pointer tells `Step` to
    // remove the playback.
    playback._voice.reset();
}

int Audio::ChooseSound(AudioEventDescription& description) {
    const AudioEvent& event = *description.event;
    const int count = static_cast<int>(event.sounds.size());
    if (count == 0) return -1;
    // With three sounds, a value of 1.6 gives index 2, and so does 7. Clamping comes first, so the
    // index is always in range.
    if (!event.choice.empty())
        return static_cast<int>(
            std::lround(std::clamp(ValueOf(event.choice), 0.0f, static_cast<float>(count - 1))));
    // Three sounds started in successive frames give 0, 1, 2, 2. Playbacks that are fading out
    // still count as playing here.
    if (event.inOrder) {
        const bool isPlaying =
            std::ranges::find(_playbacks, description.event, &AudioPlayback::_event) != _playbacks.end();
        return description.lastSound = isPlaying ? std::min(description.lastSound + 1, count - 1) : 0;
    }
    // Any sound except the one that was played last: indexes from `lastSound` on are shifted by 1.
    const bool skipsLast = count > 1 && description.lastSound >= 0;
    // With four sounds and 1 played last, this draws 0 to 2, and the shift turns these into 0, 2
    // and 3.
    int choice = std::uniform_int_distribution(0, count - (skipsLast ? 2 : 1))(_random);
    if (skipsLast && choice >= description.lastSound) ++choice;
    return description.lastSound = choice;
}

}  // namespace engine
