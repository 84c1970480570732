#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

/// Compresses loud samples, so that many sounds together stay below 1 without hard clipping.
float SoftClip(float sample) {
    constexpr float STRAIGHT = 0.7f;
    const float over = std::abs(sample) - STRAIGHT;
    if (over <= 0) return sample;
    return std::copysign(STRAIGHT + (1 - STRAIGHT) * std::tanh(over / (1 - STRAIGHT)), sample);
}

/// Adds the voice to the output. Ramps its volume over the whole buffer, so that changes don't cause clicks.
void MixVoice(Voice& voice, std::span<float> output) {
    const std::size_t frames = output.size() / 2;
    const float target = voice.isEnding ? 0 : voice.volume.load();
    const float step = (target - voice.level) / static_cast<float>(frames);
    const double pitch = voice.pitch;

    for (std::size_t i = 0; i < frames; ++i) {
        for (; voice.share >= 1; --voice.share) {
            voice.from = voice.to;
            if (voice.reader.Next(voice.to)) continue;
            voice.isDone = true;
            return;
        }
        const auto share = static_cast<float>(voice.share);
        voice.level += step;
        for (std::size_t side = 0; side < 2; ++side)
            output[i * 2 + side] +=
                voice.level * (voice.from[side] + (voice.to[side] - voice.from[side]) * share);
        voice.share += pitch;
    }
    voice.level = target;
    if (voice.isEnding) voice.isDone = true;
}

}  // namespace

void Mixer::Add(std::shared_ptr<Voice> voice) {
    const std::lock_guard lock(_mutex);
    voice->isEnding = false;
    // Start from silence. A voice that was stopped while no device was open couldn't fade out, and still has
    // its old volume.
    if (voice->isDone.exchange(false)) voice->level = 0;
    // An ended voice stays in the list until the next `Clean`.
    if (std::ranges::find(_voices, voice) == _voices.end()) _voices.push_back(std::move(voice));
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
        sample = SoftClip(sample * _level);
    }
    _level = target;
}

}  // namespace engine
