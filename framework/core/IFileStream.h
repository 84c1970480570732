#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace framework {

/// An open file, for any thread. Writing starts at the beginning of the file or, after a read or with
/// `FileMode::Append`, at its end. Errors are thrown, except those while closing.
class IFileStream {
public:
    virtual ~IFileStream() = default;

    virtual std::string ReadString() = 0;
    /// Reads the last `bytes` bytes of the file. The first character may be incomplete.
    virtual std::string ReadEnd(std::size_t bytes) = 0;
    /// Reads lines from line `offset` on, counted from 0. If `linesToRead` is 0, reads all of them.
    virtual std::vector<std::string> ReadLines(std::size_t offset, std::size_t linesToRead) = 0;
    virtual void ProcessLines(
        const std::function<void(const std::string& line)>& processSingleLineAction) = 0;

    /// Buffers the content until the next `Flush`. Reading from the stream and closing it also flush the
    /// buffer.
    virtual void Write(std::string_view content) = 0;
    /// Writes each line with a line break. Leaves out empty lines.
    virtual void Write(const std::vector<std::string>& lines) = 0;
    /// Writes the buffered content to the file. If that fails, the rest is kept for the next attempt.
    virtual void Flush() = 0;
};

}  // namespace framework
