/*
 * Reads and writes one open file through a POSIX descriptor. Writing only collects text in memory;
 * it reaches the file on `Flush`, before a read, or in the destructor. The other read functions
 * build on `ReadEnd`, which flushes first, so they see text that was just written. One mutex
 * guards both the buffer and the file position.
 */
#include "framework/core/FileStream.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <system_error>

#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

int GetFlags(FileMode fileMode) {
    switch (fileMode) {
        case FileMode::CreateNew:
            // `O_EXCL` makes `open` fail if the file already exists.
            return O_CREAT | O_EXCL;
        case FileMode::Create:
            return O_CREAT | O_TRUNC;
        case FileMode::Open:
            return 0;
        case FileMode::OpenOrCreate:
            return O_CREAT;
        case FileMode::Truncate:
            return O_TRUNC;
        case FileMode::Append:
            // With `O_APPEND`, the system moves to the end before each write, whatever position a
            // read has left.
            return O_CREAT | O_APPEND;
    }
    return 0;
}

int GetFlags(FileAccess access) {
    if (access == FileAccess::Read) return O_RDONLY;
    return access == FileAccess::Write ? O_WRONLY : O_RDWR;
}

/// Repeats a system call that was interrupted by a signal. Throws on all other errors.
template <class Call>
auto RetryIfInterrupted(const Call& call) {
    while (true) {
        const auto result = call();
        if (result >= 0) return result;
        if (errno != EINTR) throw std::system_error(errno, std::generic_category());
    }
}

int Open(const std::filesystem::path& path, int flags) {
    constexpr mode_t DEFAULT_PERMISSIONS = 0666;
    try {
        // `O_CLOEXEC` keeps programs started by this process from inheriting the descriptor. The
        // permissions matter only if the file is created, and the umask narrows them.
        return RetryIfInterrupted([&] { return open(path.c_str(), flags | O_CLOEXEC, DEFAULT_PERMISSIONS); });
    } catch (const std::system_error& failure) {
        // Adds the path, which the plain system error lacks.
        throw std::filesystem::filesystem_error("cannot open file", path, failure.code());
    }
}

}  // namespace

FileStream::FileStream(const std::filesystem::path& path, FileMode fileMode, FileAccess access)
    : _file(Open(path, GetFlags(fileMode) | GetFlags(access))) {}

FileStream::~FileStream() {
    try {
        FlushUnlocked();
    } catch (const std::system_error&) {
        // Callers that need to know about failures call `Flush` first.
    }
    close(_file);
}

std::string FileStream::ReadString() {
    return ReadEnd(std::string::npos);
}

// With 10 bytes of a 25-byte file, reading starts at 15. `npos` is larger than the file, so `min`
// makes the start 0.
std::string FileStream::ReadEnd(std::size_t bytes) {
    const std::lock_guard lock(_syncLock);
    FlushUnlocked();
    std::string content;
    std::array<char, 65536> part;
    const auto size = static_cast<std::size_t>(RetryIfInterrupted([&] { return lseek(_file, 0, SEEK_END); }));
    const auto start = static_cast<off_t>(size - std::min(size, bytes));
    RetryIfInterrupted([&] { return lseek(_file, start, SEEK_SET); });
    while (const auto count = RetryIfInterrupted([&] { return read(_file, part.data(), part.size()); }))
        content.append(part.data(), static_cast<std::size_t>(count));
    return content;
}

std::vector<std::string> FileStream::ReadLines(std::size_t offset, std::size_t linesToRead) {
    std::vector<std::string> lines = StringExtensions::SplitByNewLine(ReadString());
    // A line break at the end of the file doesn't start another line.
    if (!lines.empty() && lines.back().empty()) lines.pop_back();
    // `min` keeps the range inside the vector: an offset of 10 with 4 lines leaves none.
    lines.erase(lines.begin(), lines.begin() + static_cast<std::ptrdiff_t>(std::min(offset, lines.size())));
    if (linesToRead > 0 && linesToRead < lines.size()) lines.resize(linesToRead);
    return lines;
}

void FileStream::ProcessLines(const std::function<void(const std::string& line)>& processSingleLineAction) {
    // The lock is already released here, so the action may use this stream itself.
    for (const std::string& line : ReadLines(0, 0)) processSingleLineAction(line);
}

void FileStream::Write(std::string_view content) {
    const std::lock_guard lock(_syncLock);
    _unwritten += content;
}

void FileStream::Write(const std::vector<std::string>& lines) {
    const std::lock_guard lock(_syncLock);
    for (const std::string& line : lines)
        if (!line.empty()) _unwritten.append(line).append("\n");
}

void FileStream::Flush() {
    const std::lock_guard lock(_syncLock);
    FlushUnlocked();
}

// The caller must hold `_syncLock`. `write` may take only part of the text, so just that part is
// removed; after an error the rest stays for the next flush.
void FileStream::FlushUnlocked() {
    while (!_unwritten.empty()) {
        const auto count =
            RetryIfInterrupted([&] { return write(_file, _unwritten.data(), _unwritten.size()); });
        _unwritten.erase(0, static_cast<std::size_t>(count));
    }
}

}  // namespace framework
