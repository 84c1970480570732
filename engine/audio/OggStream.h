#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <string>

namespace engine {

/// Decodes an Ogg file piece by piece. The file's bytes must live as long.
class OggStream {
public:
    explicit OggStream(const std::string& file);
    ~OggStream();
    OggStream(const OggStream&) = delete;
    OggStream& operator=(const OggStream&) = delete;

    /// Whether it is a stereo recording of the mixer's rate. Nothing else can be read.
    bool IsReadable() const;
    std::size_t FrameCount() const;

    /// Left and right in turns. Answers how many frames there were, fewer only at the end.
    std::size_t Read(std::span<float> samples);
    void Rewind();

private:
    struct Decoder;
    const std::unique_ptr<Decoder> _decoder;
};

}  // namespace engine
