/*
 * Decodes Ogg Vorbis data that is already in memory by giving vorbisfile callbacks that read, seek
 * and report a position in a byte view. The constructor opens the decoder and keeps the outcome in
 * isOpen, which IsReadable and the destructor check. Read moves on through the recording until
 * Rewind returns to the first frame. Check IsReadable before calling Read, which takes two
 * channels for granted.
 */
#include "engine/audio/OggStream.h"

#include <vorbis/codec.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string_view>

#include "engine/audio/Sound.h"

namespace engine {
namespace {

struct Bytes {
    std::string_view all;
    std::size_t at = 0;
};

// The view ends the copy early: a request for 4096 bytes with 100 left copies 100. Like fread, it
// returns the number of whole items, and 0 means the end.
std::size_t ReadBytes(void* target, std::size_t size, std::size_t count, void* source) {
    Bytes& bytes = *static_cast<Bytes*>(source);
    const std::string_view next = bytes.all.substr(bytes.at, size * count);
    std::memcpy(target, next.data(), next.size());
    bytes.at += next.size();
    return size ? next.size() / size : 0;
}

// The position right after the last byte is valid, since vorbisfile seeks there to learn the
// length. A failed seek leaves the position as it was.
int Seek(void* source, ogg_int64_t offset, int from) {
    Bytes& bytes = *static_cast<Bytes*>(source);
    const std::size_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? bytes.at : bytes.all.size();
    const ogg_int64_t target = static_cast<ogg_int64_t>(base) + offset;
    if (target < 0 || target > static_cast<ogg_int64_t>(bytes.all.size())) return -1;
    bytes.at = static_cast<std::size_t>(target);
    return 0;
}

long Tell(void* source) {
    return static_cast<long>(static_cast<Bytes*>(source)->at);
}

}  // namespace

struct OggStream::Decoder {
    Bytes bytes;
    OggVorbis_File file{};
    bool isOpen = false;
};

OggStream::OggStream(const std::string& file) : _decoder(std::make_unique<Decoder>()) {
    _decoder->bytes.all = file;
    _decoder->isOpen = ov_open_callbacks(&_decoder->bytes, &_decoder->file, nullptr, 0,
                                         {ReadBytes, Seek, nullptr, Tell}) == 0;
}

OggStream::~OggStream() {
    if (_decoder->isOpen) ov_clear(&_decoder->file);
}

bool OggStream::IsReadable() const {
    const vorbis_info* const info = _decoder->isOpen ? ov_info(&_decoder->file, -1) : nullptr;
    return info && info->channels == 2 && info->rate == Sound::RATE;
}

std::size_t OggStream::FrameCount() const {
    // Errors are reported as negative numbers and become 0 frames.
    return static_cast<std::size_t>(std::max<ogg_int64_t>(ov_pcm_total(&_decoder->file, -1), 0));
}

std::size_t OggStream::Read(std::span<float> samples) {
    const std::size_t wanted = samples.size() / 2;
    std::size_t done = 0;
    while (done < wanted) {
        float** sides = nullptr;
        int section = 0;
        // One call may deliver fewer frames than requested, so the loop asks for the rest.
        const long count = ov_read_float(&_decoder->file, &sides, static_cast<int>(wanted - done), &section);
        // Skips a damaged section.
        if (count == OV_HOLE) continue;
        if (count <= 0) break;
        for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i, ++done)
            for (const std::size_t side : {0, 1}) samples[done * 2 + side] = sides[side][i];
    }
    return done;
}

void OggStream::Rewind() {
    ov_pcm_seek(&_decoder->file, 0);
}

}  // namespace engine
