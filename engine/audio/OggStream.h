#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>

namespace engine {

/// Decodes an Ogg file piece by piece. `file` is the content of the file, not its name, and must outlive the
/// stream.
class OggStream {
public:
    explicit OggStream(const std::string& file);
    ~OggStream();
    OggStream(const OggStream&) = delete;
    OggStream& operator=(const OggStream&) = delete;

    /// Whether the file is a stereo recording with the mixer's sample rate. No other file can be read.
    bool IsReadable() const;
    std::size_t FrameCount() const;

    /// Fills `samples` with interleaved stereo. Returns the number of frames read, which is smaller than
    /// requested only at the end.
    std::size_t Read(std::span<float> samples);
    void Rewind();

private:
    struct Decoder;
    const std::unique_ptr<Decoder> _decoder;
};

}  // namespace engine
