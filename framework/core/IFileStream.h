#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace framework {

/// An open file, for any thread. Reading begins at the start of the file and leaves the place for the next
/// writing at its end. Failures are thrown.
class IFileStream {
public:
    virtual ~IFileStream() = default;

    virtual std::string ReadString() = 0;
    /// As much as this from the end of the file, which may cut a character in two.
    virtual std::string ReadEnd(std::size_t bytes) = 0;
    /// From line number `offset` on, counted from 0; all of them when `linesToRead` is 0.
    virtual std::vector<std::string> ReadLines(std::size_t offset, std::size_t linesToRead) = 0;
    virtual void ProcessLines(
        const std::function<void(const std::string& line)>& processSingleLineAction) = 0;

    /// What is written waits for `Flush`, which also comes with the next reading and the end of the stream.
    virtual void Write(std::string_view content) = 0;
    /// Each with a line break; empty ones are left out.
    virtual void Write(const std::vector<std::string>& lines) = 0;
    /// When this fails, what the file lacks stays and goes there the next time.
    virtual void Flush() = 0;
};

}  // namespace framework
