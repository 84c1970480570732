#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

/// The levels glide over the whole stretch, so that no change is heard as a click.
void MixVoice(Voice& voice, std::span<float> output) {
    const std::vector<float>& samples = voice.sound->samples;
    const std::size_t count = voice.sound->FrameCount();
    const std::size_t frames = output.size() / 2;
    const float target = voice.isEnding ? 0 : voice.volume.load();
    const float step = (target - voice.level) / static_cast<float>(frames);
    const double pitch = voice.pitch;

    for (std::size_t i = 0; i < frames; ++i) {
        if (voice.position >= static_cast<double>(count)) {
            if (!voice.loops || count == 0) {
                voice.isDone = true;
                return;
            }
            voice.position = std::fmod(voice.position, static_cast<double>(count));
        }
        const auto at = static_cast<std::size_t>(voice.position);
        const float share = static_cast<float>(voice.position - static_cast<double>(at));
        const std::size_t next = at + 1 < count ? at + 1 : voice.loops ? 0 : at;
        voice.level += step;
        for (std::size_t side = 0; side < 2; ++side) {
            const float from = samples[at * 2 + side];
            output[i * 2 + side] += voice.level * (from + (samples[next * 2 + side] - from) * share);
        }
        voice.position += pitch;
    }
    voice.level = target;
    if (voice.isEnding) voice.isDone = true;
}

}  // namespace

void Mixer::Add(std::shared_ptr<Voice> voice) {
    const std::lock_guard lock(_mutex);
    _voices.push_back(std::move(voice));
}

void Mixer::Clean() {
    const std::lock_guard lock(_mutex);
    std::erase_if(_voices, [](const auto& voice) { return voice->isDone.load(); });
}

void Mixer::Mix(std::span<float> output) {
    std::ranges::fill(output, 0.0f);
    const float target = _isPaused ? 0 : 1;
    if (output.empty() || (target == 0 && _level == 0)) return;
    {
        const std::lock_guard lock(_mutex);
        for (const auto& voice : _voices)
            if (!voice->isDone) MixVoice(*voice, output);
    }
    const float step = (target - _level) / static_cast<float>(output.size());
    for (float& sample : output) {
        _level += step;
        sample = std::clamp(sample * _level, -1.0f, 1.0f);
    }
    _level = target;
}

}  // namespace engine
