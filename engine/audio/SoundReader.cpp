#include "engine/audio/SoundReader.h"

#include <algorithm>
#include <optional>
#include <span>

#include "engine/audio/OggStream.h"

namespace engine {
namespace {

constexpr std::size_t PIECE_SAMPLES = 2 * 1024;

}  // namespace

/// Reads one of the recordings from start to end.
class SoundReader::Recording {
public:
    explicit Recording(std::shared_ptr<const Sound> sound) : _sound(std::move(sound)) {
        if (!_sound->oggFile.empty()) _stream.emplace(_sound->oggFile);
    }

    /// Returns the number of samples read. 0 at the end.
    std::size_t Read(std::span<float> samples) {
        if (_stream) return _stream->Read(samples) * 2;
        const auto rest = std::span(_sound->samples).subspan(_at);
        const std::size_t count = std::min(rest.size(), samples.size());
        std::ranges::copy(rest.first(count), samples.begin());
        _at += count;
        return count;
    }
    void Rewind() {
        if (_stream) _stream->Rewind();
        _at = 0;
    }

private:
    const std::shared_ptr<const Sound> _sound;
    std::optional<OggStream> _stream;
    std::size_t _at = 0;
};

SoundReader::SoundReader(const Sounds& sounds, bool loops) : _loops(loops), _samples(PIECE_SAMPLES) {
    for (const auto& sound : sounds) _recordings.push_back(std::make_unique<Recording>(sound));
}

SoundReader::~SoundReader() = default;

bool SoundReader::Refill() {
    std::size_t count = _recordings[_current]->Read(_samples);
    if (count == 0 && _loops) count = StartNext();
    _next = _samples.data();
    _end = _next + count;
    return count > 0;
}

std::size_t SoundReader::StartNext() {
    Recording& last = *_recordings[_current];
    _current = (_current + 1) % _recordings.size();
    Recording& next = *_recordings[_current];
    next.Rewind();
    const std::size_t count = next.Read(_samples);
    if (&next == &last) return count;

    // Looped recordings are made so that their end continues seamlessly at their own beginning. To avoid a
    // break, that beginning is played once more while it fades into the next recording.
    std::array<float, PIECE_SAMPLES> ringing{};
    last.Rewind();
    last.Read(std::span(ringing).first(count));
    for (std::size_t i = 0; i < count; ++i) {
        const float share = static_cast<float>(i / 2) / static_cast<float>(count / 2);
        _samples[i] = ringing[i] + (_samples[i] - ringing[i]) * share;
    }
    return count;
}

}  // namespace engine
