/*
 * Mixes sounds into a stereo recording in memory and writes it to a file. The samples are doubles,
 * with left and right in turn, so a frame is two neighbouring values. `Add` and `AddReverb` both
 * raise the level, so `SetPeak` or `SetRms` belongs after them; these two scale by what `Measure`
 * finds. Samples may go beyond 1 in the meantime, as `Save` limits them only when it writes a WAV
 * file.
 */
#include "tools/sounds/Track.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numbers>
#include <numeric>

namespace {

constexpr double SOFT_START = 0.002;
// Together the fades take 0.017 seconds, so a shorter sound never reaches its full volume.
constexpr double SOFT_END = 0.015;

// Writes the lowest byte first, as WAV files need: 44100 is 0xAC44 and becomes 44 AC 00 00 in 4
// bytes.
void Put(std::ofstream& file, std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file.put(static_cast<char>(value >> (8 * i) & 0xFF));
}

}  // namespace

Track::Track(double seconds, bool loops)
    : _samples(static_cast<std::size_t>(std::lround(seconds * RATE)) * 2), _loops(loops) {}

void Track::Add(double start, double length, double side, const Wave& wave) {
    // Maps the side to an angle from 0 to a quarter turn. The squares of its cosine and sine add
    // up to 1, so a sound keeps its power wherever it is placed; in the middle, both sides get
    // 0.71 of it.
    const double angle = (side + 1) * std::numbers::pi / 4;
    const std::size_t count = _samples.size() / 2;
    // The start must not be negative, because the position is unsigned.
    const auto first = static_cast<std::size_t>(std::lround(start * RATE));
    const auto frames = static_cast<std::size_t>(std::lround(length * RATE));
    for (std::size_t i = 0; i < frames; ++i) {
        std::size_t at = first + i;
        if (at >= count) {
            if (!_loops) return;
            // The remainder also covers a sound longer than the whole loop, which then overlaps
            // itself.
            at %= count;
        }
        const double time = static_cast<double>(i) / RATE;
        const double edge = std::min({1.0, time / SOFT_START, (length - time) / SOFT_END});
        const double value = wave(time) * std::max(edge, 0.0);
        _samples[at * 2] += value * std::cos(angle);
        _samples[at * 2 + 1] += value * std::sin(angle);
    }
}

void Track::AddReverb(double wet) {
    // Delay loops of different lengths make the echoes, and all-pass filters blur them. On the right side,
    // the loops and filters are slightly longer.
    constexpr std::array CIRCLES{1557, 1617, 1491, 1422, 1277, 1356};
    constexpr std::array BLURS{225, 556, 441};
    // Must stay below 1, or the echoes would grow with each trip round the delay loop. At 0.82
    // they need about 35 trips to fall to a thousandth, which is 1.2 seconds for the longest loop.
    constexpr double KEPT = 0.82;
    // Weakens high tones more on each trip, while the lowest ones pass unchanged: the highest keep
    // 0.65 / 1.35 = 0.48.
    constexpr double DULLED = 0.35;
    const std::size_t count = _samples.size() / 2;
    // The echoes are kept apart until both sides are done, because the right side must still read
    // the music without reverberation.
    std::vector<double> echoes(_samples.size());
    std::vector<double> echo(count);
    for (std::size_t side = 0; side < 2; ++side) {
        std::ranges::fill(echo, 0.0);
        for (const int length : CIRCLES) {
            std::vector<double> circle(static_cast<std::size_t>(length) + side * 23);
            double dull = 0;
            // The first pass only fills the delay loop with the end of the music, as if it had been playing
            // already.
            for (std::size_t i = 0; i < count * 2; ++i) {
                double& place = circle[i % circle.size()];
                // `place` still holds what was written one trip ago, so it has to be read before
                // the new value replaces it.
                if (i >= count) echo[i - count] += place;
                dull = place * (1 - DULLED) + dull * DULLED;
                place = (_samples[i % count * 2] + _samples[i % count * 2 + 1]) / 2 + dull * KEPT;
            }
        }
        // The delay loops above all hear the same music and are summed, but these filters form a
        // chain: each one reads the output of the one before. They too use a first pass to fill
        // their memory.
        for (const int length : BLURS) {
            std::vector<double> circle(static_cast<std::size_t>(length) + side * 23);
            std::vector<double> blurred(count);
            for (std::size_t i = 0; i < count * 2; ++i) {
                double& place = circle[i % circle.size()];
                const double input = echo[i % count];
                if (i >= count) blurred[i - count] = place - input;
                place = input + place * 0.5;
            }
            echo = std::move(blurred);
        }
        for (std::size_t i = 0; i < count; ++i) echoes[i * 2 + side] = echo[i];
    }
    const auto power = [](const std::vector<double>& samples) {
        return std::inner_product(samples.begin(), samples.end(), samples.begin(), 1e-9);
    };
    // Makes `wet` independent of how loud the echoes turned out: 0.3 gives them 0.3 times the RMS
    // level of the music. The tiny start value in `power` prevents a division by zero for silence.
    const double factor = wet * std::sqrt(power(_samples) / power(echoes));
    for (std::size_t i = 0; i < _samples.size(); ++i) _samples[i] += echoes[i] * factor;
}

void Track::SetPeak(double peak) {
    const double factor = peak / std::max(Measure().peak, 1e-9);
    for (double& sample : _samples) sample *= factor;
}

void Track::SetRms(double rms) {
    // The lower limit prevents a division by zero, so a silent recording stays silent.
    const double factor = rms / std::max(Measure().rms, 1e-9);
    for (double& sample : _samples) sample *= factor;
}

Track::Levels Track::Measure() const {
    Levels levels;
    double squares = 0;
    for (std::size_t i = 0; i < _samples.size(); ++i) {
        levels.peak = std::max(levels.peak, std::abs(_samples[i]));
        squares += _samples[i] * _samples[i];
        // The neighbour on the same side is two values back.
        if (i >= 2)
            levels.greatestStep = std::max(levels.greatestStep, std::abs(_samples[i] - _samples[i - 2]));
    }
    levels.rms = std::sqrt(squares / static_cast<double>(_samples.size()));
    for (std::size_t side = 0; side < 2; ++side)
        levels.seam = std::max(levels.seam, std::abs(_samples[side] - _samples[_samples.size() - 2 + side]));
    return levels;
}

bool Track::Save(const std::filesystem::path& path) const {
    if (path.extension() == ".ogg") return SaveCompressed(path);
    std::ofstream file(path, std::ios::binary);
    const auto size = static_cast<std::uint32_t>(_samples.size() * 2);
    file << "RIFF";
    // The size here leaves out the first 8 bytes of the 44-byte header, hence 36 plus the data.
    Put(file, 36 + size, 4);
    file << "WAVEfmt ";
    Put(file, 16, 4);
    Put(file, 1, 2);
    Put(file, 2, 2);
    Put(file, RATE, 4);
    Put(file, RATE * 4, 4);
    Put(file, 4, 2);
    Put(file, 16, 2);
    file << "data";
    Put(file, size, 4);
    // Without the clamp, a sample beyond 1 would overflow 16 bits and flip its sign. Negative
    // values keep their two's complement in the lower bytes: -1 becomes -32767, written as 01 80.
    for (const double sample : _samples)
        Put(file, static_cast<std::uint32_t>(std::lround(std::clamp(sample, -1.0, 1.0) * 32767)), 2);
    // Closing first writes out what is still buffered, so that `good` also reports a failure
    // there.
    file.close();
    return file.good();
}

bool Track::SaveCompressed(const std::filesystem::path& path) const {
    constexpr float QUALITY = 0.2f;
    constexpr std::size_t PIECE = 4096;
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, RATE, QUALITY) != 0) return false;
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::ofstream file(path, std::ios::binary);
    // `ogg_stream_pageout` hands over a page once enough data has gathered, `ogg_stream_flush`
    // also a partly filled one.
    const auto write = [&](int (*takePage)(ogg_stream_state*, ogg_page*)) {
        for (ogg_page page; takePage(&stream, &page) != 0;) {
            file.write(reinterpret_cast<const char*>(page.header), page.header_len);
            file.write(reinterpret_cast<const char*>(page.body), page.body_len);
        }
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&encoder, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    // Vorbis wants the sound to begin on a new page, so the headers are flushed.
    write(ogg_stream_flush);

    const std::size_t count = _samples.size() / 2;
    // The condition is checked after a pass, so the pass with 0 frames still runs: 10000 frames go
    // in as 4096, 4096, 1808 and 0.
    for (std::size_t at = 0, frames = PIECE; frames > 0; at += frames) {
        // Passing 0 frames tells the encoder that the recording ends here.
        frames = std::min(PIECE, count - at);
        float** const sides = vorbis_analysis_buffer(&encoder, PIECE);
        for (std::size_t i = 0; i < frames; ++i)
            for (const std::size_t side : {0, 1})
                sides[side][i] = static_cast<float>(_samples[(at + i) * 2 + side]);
        vorbis_analysis_wrote(&encoder, static_cast<int>(frames));
        // The encoder works in blocks of its own size, so a piece may yield none or several.
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet) != 0;)
                ogg_stream_packetin(&stream, &packet);
            write(ogg_stream_pageout);
        }
    }
    write(ogg_stream_flush);

    // The order matters: the block refers to the encoder and the encoder to `info`, which goes
    // last.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    file.close();
    return file.good();
}
