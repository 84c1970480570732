/*
 * Declares a file stream that keeps written text in memory until it is flushed, with one lock for
 * buffer and file position.
 */
#pragma once

#include <filesystem>
#include <mutex>

#include "framework/core/IFileStorage.h"

namespace framework {

class FileStream final : public IFileStream {
public:
    /// Throws if the file can't be opened.
    FileStream(const std::filesystem::path& path, FileMode fileMode, FileAccess access);
    ~FileStream() override;
    // A copy would close the same descriptor a second time.
    FileStream(const FileStream&) = delete;
    FileStream& operator=(const FileStream&) = delete;

    std::string ReadString() override;
    std::string ReadEnd(std::size_t bytes) override;
    std::vector<std::string> ReadLines(std::size_t offset, std::size_t linesToRead) override;
    void ProcessLines(const std::function<void(const std::string& line)>& processSingleLineAction) override;
    void Write(std::string_view content) override;
    void Write(const std::vector<std::string>& lines) override;
    void Flush() override;

private:
    // Expects `_syncLock` to be held; locking it again here would deadlock.
    void FlushUnlocked();

    std::mutex _syncLock;
    const int _file;
    // Text from `Write` that isn't in the file yet.
    std::string _unwritten;
};

}  // namespace framework
