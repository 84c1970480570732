#pragma once

#include <exception>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/core/IFileStream.h"

namespace framework {

enum class FileMode {
    /// Fails when there is one.
    CreateNew = 1,
    /// Empties the one that there is.
    Create = 2,
    Open = 3,
    OpenOrCreate = 4,
    Truncate = 5,
    Append = 6,
};
enum class FileAccess { Read = 1, Write = 2, ReadWrite = 3 };

/// The app's files, on any thread. Paths are relative to the persistent data folder. An absolute path stays
/// as it is, but nothing outside that folder is ever changed.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    /// Makes missing folders where the mode may create the file. Null, with the failure in the log, when it
    /// can't be opened.
    virtual std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath,
                                                       FileMode fileMode, FileAccess access) = 0;
    /// Hands the failure to the caller instead.
    virtual std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath,
                                                       FileMode fileMode, FileAccess access,
                                                       std::exception_ptr& failure) = 0;
    /// The callback gets null when the file can't be opened.
    virtual void OpenFile(const std::filesystem::path& localPath, FileMode fileMode, FileAccess access,
                          const std::function<void(IFileStream* stream)>& onStreamOpened) = 0;

    /// Replaces the whole file: whatever happens, it is either as it was or complete. Throws what it has
    /// logged when that fails.
    virtual void SaveFile(const std::filesystem::path& localPath, std::string_view data) = 0;
    /// The same even when the battery dies. Waits for the disk, so it is not for the main thread.
    virtual void SaveFileToDisk(const std::filesystem::path& localPath, std::string_view data) = 0;
    /// Throws what it has logged when that fails.
    virtual std::string LoadFile(const std::filesystem::path& localPath) = 0;
    /// Hands the failure to the caller instead, and answers nothing.
    virtual std::optional<std::string> LoadFile(const std::filesystem::path& localPath,
                                                std::exception_ptr& readException) = 0;

    /// Paths that this storage takes again. None when the folder is missing, or, with the failure in the log,
    /// can't be read.
    virtual std::vector<std::string> GetAllFilesInDirectory(const std::filesystem::path& localDirectoryPath,
                                                            bool recursive) = 0;
    virtual bool FileExists(const std::filesystem::path& localPath) = 0;
    virtual bool DirectoryExists(const std::filesystem::path& localPath) = 0;
    virtual std::string GetAbsolutePath(const std::filesystem::path& localPath) = 0;

    /// These answer whether it was done. A failure is logged; a missing source or, without `overwrite`, an
    /// existing destination is none.
    virtual bool RemoveFile(const std::filesystem::path& localPath) = 0;
    virtual bool MoveFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                          bool overwrite) = 0;
    virtual bool CopyFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                          bool overwrite) = 0;
    /// Without `recursive` only an empty one. False when there is none; throws when it can't be removed.
    virtual bool RemoveDirectory(const std::filesystem::path& localPath, bool recursive) = 0;
};

}  // namespace framework
