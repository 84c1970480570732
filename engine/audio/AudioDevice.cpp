#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>

#include "engine/audio/Mixer.h"
#include "engine/audio/OggStream.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

constexpr int BUFFER_FRAMES = 1024;
constexpr std::uint64_t RETRY_MILLISECONDS = 3000;
/// An SDL driver that discards the samples, but takes them at the speed of a real driver.
constexpr const char* DUMMY = "dummy";

/// SDL calls this on its own audio thread. Closing the device waits for that thread.
void GiveSamples(void* mixer, Uint8* bytes, int size) {
    static_cast<Mixer*>(mixer)->Mix(
        {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
}

/// Opens a device and starts it. Returns its id, or 0 if this fails.
SDL_AudioDeviceID Open(const char* driver, Mixer& mixer) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    const bool isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (driver) SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    if (!isReady) return 0;
    const SDL_AudioSpec format{.freq = Sound::RATE,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .samples = BUFFER_FRAMES,
                               .callback = GiveSamples,
                               .userdata = &mixer};
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device;
}

void Close(SDL_AudioDeviceID device) {
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::vector<float> ReadWav(const std::filesystem::path& path) {
    SDL_AudioSpec format;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    SDL_AudioCVT conversion;
    const bool isRead = SDL_LoadWAV(path.c_str(), &format, &bytes, &size) != nullptr;
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owner(bytes, SDL_FreeWAV);
    if (!isRead || SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_F32SYS,
                                     2, Sound::RATE) < 0)
        throw DataError(path.string() + ": " + SDL_GetError());

    // Cut off an incomplete frame at the end, which a wrong header can cause.
    size -= size % (SDL_AUDIO_BITSIZE(format.format) / 8 * format.channels);
    // The samples are converted in place, which can temporarily need more memory than the result.
    std::vector<float> samples(std::size_t{size} * static_cast<std::size_t>(conversion.len_mult) /
                               sizeof(float));
    conversion.buf = reinterpret_cast<Uint8*>(samples.data());
    conversion.len = static_cast<int>(size);
    std::copy_n(bytes, size, conversion.buf);
    SDL_ConvertAudio(&conversion);
    samples.resize(static_cast<std::size_t>(conversion.len_cvt) / sizeof(float));
    samples.shrink_to_fit();
    return samples;
}

}  // namespace

AudioDevice::AudioDevice(Mixer& mixer, bool isSilent) : _mixer(mixer) {
    if (!isSilent) _id = Open(nullptr, mixer);
    if (_id) _driver = SDL_GetCurrentAudioDriver();
    if (!_id) _id = Open(DUMMY, mixer);
    if (!_id) log::Warning(std::string("can't open an audio device: ") + SDL_GetError());
}

AudioDevice::~AudioDevice() {
    Close(_opening.valid() ? _opening.get() : _id);
}

void AudioDevice::Restore() {
    const std::uint64_t now = SDL_GetTicks64();
    if (_opening.valid()) {
        if (_opening.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        _id = _opening.get();
        _isLost = !_id || SDL_GetCurrentAudioDriver() != _driver;
        _nextTry = now + RETRY_MILLISECONDS;
    }
    if (_isLost && now >= _nextTry) Reopen(_driver);
    // Uses the dummy driver until the sound server is back. Otherwise, all sounds started in the meantime
    // would then play at the same time.
    if (!_isLost && _id && SDL_GetAudioDeviceStatus(_id) == SDL_AUDIO_STOPPED) Reopen(DUMMY);
}

std::shared_ptr<const Sound> AudioDevice::ReadSound(const std::filesystem::path& path) {
    auto sound = std::make_shared<Sound>();
    if (path.extension() == ".ogg") {
        sound->oggFile = ReadFile(path).value_or("");
        const OggStream stream(sound->oggFile);
        if (!stream.IsReadable()) throw DataError(path.string() + ": not a stereo Ogg file at 44100 Hz");
        sound->frameCount = stream.FrameCount();
    } else {
        sound->samples = ReadWav(path);
        sound->frameCount = sound->samples.size() / 2;
    }
    return sound;
}

void AudioDevice::Reopen(const std::string& driver) {
    _opening = std::async(std::launch::async, [driver, lost = _id, &mixer = _mixer] {
        Close(lost);
        SDL_AudioDeviceID id = Open(driver.c_str(), mixer);
        if (!id) id = Open(DUMMY, mixer);
        SDL_TLSCleanup();
        return id;
    });
}

}  // namespace engine
