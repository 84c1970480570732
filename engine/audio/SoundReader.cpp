#include "engine/audio/SoundReader.h"

#include <utility>

#include "engine/audio/OggStream.h"

namespace engine {
namespace {

constexpr std::size_t DECODED_SAMPLES = 2 * 1024;

}  // namespace

SoundReader::SoundReader(std::shared_ptr<const Sound> sound, bool loops)
    : _sound(std::move(sound)), _loops(loops) {
    if (_sound->oggFile.empty()) return;
    _stream = std::make_unique<OggStream>(_sound->oggFile);
    _decoded.resize(DECODED_SAMPLES);
}

SoundReader::~SoundReader() = default;

bool SoundReader::Refill() {
    if (_stream) {
        _next = _decoded.data();
        _end = _next + Decode() * 2;
    } else if (!std::exchange(_hasBegun, true) || _loops) {
        _next = _sound->samples.data();
        _end = _next + _sound->samples.size();
    }
    return _next != _end;
}

std::size_t SoundReader::Decode() {
    const std::size_t count = _stream->Read(_decoded);
    if (count > 0 || !_loops) return count;
    _stream->Rewind();
    return _stream->Read(_decoded);
}

}  // namespace engine
