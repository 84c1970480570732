#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include <algorithm>

#include "engine/audio/Mixer.h"
#include "engine/audio/OggStream.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

constexpr int BUFFER_FRAMES = 1024;

/// SDL calls it on a thread of its own, which closing the device waits for.
void GiveSamples(void* mixer, Uint8* bytes, int size) {
    static_cast<Mixer*>(mixer)->Mix(
        {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
}

/// Answers the device, which plays at once, or 0.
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

    // A wrong header can leave half a frame at the end.
    size -= size % (SDL_AUDIO_BITSIZE(format.format) / 8 * format.channels);
    // They are converted in place, which may take more room on the way than in the end.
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

AudioDevice::AudioDevice(Mixer& mixer, bool isSilent) {
    if (!isSilent) _id = Open(nullptr, mixer);
    // The dummy driver takes the samples at the pace of a real one.
    if (!_id) _id = Open("dummy", mixer);
    if (!_id) log::Warning(std::string("no sound: ") + SDL_GetError());
}

AudioDevice::~AudioDevice() {
    if (!_id) return;
    SDL_CloseAudioDevice(_id);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::shared_ptr<const Sound> AudioDevice::ReadSound(const std::filesystem::path& path) {
    auto sound = std::make_shared<Sound>();
    if (path.extension() == ".ogg") {
        sound->oggFile = ReadFile(path).value_or("");
        const OggStream stream(sound->oggFile);
        if (!stream.IsReadable()) throw DataError(path.string() + ": no stereo Ogg file of 44100 Hz");
        sound->frameCount = stream.FrameCount();
    } else {
        sound->samples = ReadWav(path);
        sound->frameCount = sound->samples.size() / 2;
    }
    return sound;
}

}  // namespace engine
