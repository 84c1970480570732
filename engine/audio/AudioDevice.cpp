#include "engine/audio/AudioDevice.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <cstring>

#include "engine/audio/Mixer.h"
#include "engine/audio/OggStream.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

constexpr int BUFFER_FRAMES = 1024;

bool Open(const char* driver) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    const bool isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (driver) SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    if (!isReady) return false;
    if (Mix_OpenAudioDevice(Sound::RATE, AUDIO_F32SYS, 2, BUFFER_FRAMES, nullptr, 0) == 0) return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

}  // namespace

AudioDevice::AudioDevice(Mixer& mixer, bool isSilent) {
    // The dummy driver takes the samples at the pace of a real one.
    _isOpen = (!isSilent && Open(nullptr)) || Open("dummy");
    if (!_isOpen) {
        log::Warning(std::string("no sound: ") + SDL_GetError());
        return;
    }
    Mix_HookMusic(
        [](void* source, Uint8* bytes, int size) {
            static_cast<Mixer*>(source)->Mix(
                {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
        },
        &mixer);
}

AudioDevice::~AudioDevice() {
    if (!_isOpen) return;
    Mix_HookMusic(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::shared_ptr<const Sound> AudioDevice::ReadSound(const std::filesystem::path& path) {
    auto sound = std::make_shared<Sound>();
    if (path.extension() == ".ogg") {
        sound->oggFile = ReadFile(path).value_or("");
        const OggStream stream(sound->oggFile);
        if (stream.IsReadable()) {
            sound->frameCount = stream.FrameCount();
            return sound;
        }
        sound->oggFile.clear();
    }
    const std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> chunk(Mix_LoadWAV(path.c_str()), Mix_FreeChunk);
    if (!chunk) throw DataError(path.string() + ": " + SDL_GetError());
    sound->frameCount = chunk->alen / (2 * sizeof(float));
    sound->samples.resize(sound->frameCount * 2);
    std::memcpy(sound->samples.data(), chunk->abuf, sound->samples.size() * sizeof(float));
    return sound;
}

}  // namespace engine
