#pragma once

#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Works without a lock, so that a long operation on one thread doesn't block file access on the others.
class FileStorage final : public IFileStorage {
public:
    /// Creates the folder if needed. With an empty path, no files can be written.
    explicit FileStorage(const std::filesystem::path& persistentDataPath);

    /// Sets the logger for failures; null turns logging off. Call this only while no other thread uses a
    /// function that logs failures.
    void SetLogger(ILogger* logger);

    const std::filesystem::path& PersistentDataPath() const { return _persistentDataPath; }

    std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath, FileMode fileMode,
                                               FileAccess access) override;
    std::unique_ptr<IFileStream> GetFileStream(const std::filesystem::path& localPath, FileMode fileMode,
                                               FileAccess access, std::exception_ptr& failure) override;
    void OpenFile(const std::filesystem::path& localPath, FileMode fileMode, FileAccess access,
                  const std::function<void(IFileStream* stream)>& onStreamOpened) override;

    void SaveFile(const std::filesystem::path& localPath, std::string_view data) override;
    void SaveFileToDisk(const std::filesystem::path& localPath, std::string_view data) override;
    std::string LoadFile(const std::filesystem::path& localPath) override;
    std::optional<std::string> LoadFile(const std::filesystem::path& localPath,
                                        std::exception_ptr& readException) override;

    std::vector<std::string> GetAllFilesInDirectory(const std::filesystem::path& localDirectoryPath,
                                                    bool recursive) override;
    bool FileExists(const std::filesystem::path& localPath) override;
    bool DirectoryExists(const std::filesystem::path& localPath) override;
    std::string GetAbsolutePath(const std::filesystem::path& localPath) override;

    bool RemoveFile(const std::filesystem::path& localPath) override;
    bool MoveFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                  bool overwrite) override;
    bool CopyFile(const std::filesystem::path& source, const std::filesystem::path& destination,
                  bool overwrite) override;
    bool RemoveDirectory(const std::filesystem::path& localPath, bool recursive) override;

private:
    std::filesystem::path Resolve(const std::filesystem::path& localPath) const;
    /// Returns the absolute path. Throws if it isn't inside the data folder.
    std::filesystem::path ResolveForChange(const std::filesystem::path& localPath) const;
    void Save(const std::filesystem::path& localPath, std::string_view data, bool isSynced) const;
    void Replace(const std::filesystem::path& path, std::string_view data, bool isSynced) const;
    void SweepUnfinished() const;
    /// Runs `action`. If it throws, logs the failure and returns false.
    bool Attempt(const std::function<bool()>& action) const;
    void LogFailure(const std::exception_ptr& failure) const;

    const std::filesystem::path _persistentDataPath;
    /// The folder for files that are still being written. File listings leave it out.
    const std::filesystem::path _unfinished;
    std::unique_ptr<ILogger> _logger;
};

}  // namespace framework
