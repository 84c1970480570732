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
    /// Fails if the file already exists.
    CreateNew = 1,
    /// Creates the file, or empties an existing one.
    Create = 2,
    Open = 3,
    OpenOrCreate = 4,
    Truncate = 5,
    Append = 6,
};
enum class FileAccess { Read = 1, Write = 2, ReadWrite = 3 };

/// Access to the app's files, for any thread. Paths are relative to the persistent data folder. Absolute
/// paths work too, but nothing outside that folder can be changed.
class IFileStorage {
public:
    virtual ~IFileStorage() = default;

    /// Opens a file. Creates missing folders if the mode can create the file. If the file can't be opened,
    /// logs the failure and returns null.
    virtual std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath,
                                                       FileMode fileMode, FileAccess access) = 0;
    /// Returns the failure in `failure` instead of logging it.
    virtual std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath,
                                                       FileMode fileMode, FileAccess access,
                                                       std::exception_ptr& failure) = 0;
    /// `onStreamOpened` gets null if the file can't be opened.
    virtual void OpenFile(const std::filesystem::path& localPath, FileMode fileMode, FileAccess access,
                          const std::function<void(IFileStream* stream)>& onStreamOpened) = 0;

    /// Replaces the whole file, or creates it. If the app is killed meanwhile, the file has either its old or
    /// its complete new content; only `SaveFileToDisk` ensures this after a power cut, too. Logs and throws
    /// the error if saving fails.
    virtual void SaveFile(const std::filesystem::path& localPath, std::string_view data) = 0;
    /// Like `SaveFile`, but the file is safe even if the battery dies. Waits for the disk, which can take
    /// longer than a frame.
    virtual void SaveFileToDisk(const std::filesystem::path& localPath, std::string_view data) = 0;
    /// Logs and throws the error if the file can't be read.
    virtual std::string LoadFile(const std::filesystem::path& localPath) = 0;
    /// Returns nothing if the file can't be read, and stores the error in `readException` instead of logging
    /// it.
    virtual std::optional<std::string> LoadFile(const std::filesystem::path& localPath,
                                                std::exception_ptr& readException) = 0;

    /// Returns paths that the other methods accept. Empty if the folder is missing or, with an error in the
    /// log, if it can't be read.
    virtual std::vector<std::string> GetAllFilesInDirectory(const std::filesystem::path& localDirectoryPath,
                                                            bool recursive) = 0;
    virtual bool FileExists(const std::filesystem::path& localPath) = 0;
    virtual bool DirectoryExists(const std::filesystem::path& localPath) = 0;
    virtual std::string GetAbsolutePath(const std::filesystem::path& localPath) = 0;

    /// Like `MoveFile` and `CopyFile`, returns whether it succeeded. Logs errors, but not a missing source
    /// or, without `overwrite`, an existing destination.
    virtual bool RemoveFile(const std::filesystem::path& localPath) = 0;
    virtual bool MoveFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                          bool overwrite) = 0;
    virtual bool CopyFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                          bool overwrite) = 0;
    /// Without `recursive`, removes only an empty folder. Returns false if the folder doesn't exist, and
    /// throws if it can't be removed.
    virtual bool RemoveDirectory(const std::filesystem::path& localPath, bool recursive) = 0;
};

}  // namespace framework
