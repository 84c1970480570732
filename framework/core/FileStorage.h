#pragma once

#include "framework/core/IFileStorage.h"
#include "framework/core/ILogger.h"

namespace framework {

/// Holds no lock: a long job on one thread doesn't keep the others from their files.
class FileStorage final : public IFileStorage {
public:
    /// Creates the folder if needed. Without one nothing can be written.
    explicit FileStorage(const std::filesystem::path& persistentDataPath);

    /// Where failures go; null for nowhere. To be set while no other thread uses this.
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
    /// Throws for what doesn't lie below the data folder.
    std::filesystem::path ResolveForChange(const std::filesystem::path& localPath) const;
    void Save(const std::filesystem::path& localPath, std::string_view data, bool isSynced) const;
    void Replace(const std::filesystem::path& path, std::string_view data, bool isSynced) const;
    void SweepUnfinished() const;
    /// Logs a failure and answers false for it.
    bool Attempt(const std::function<bool()>& action) const;
    void LogFailure(const std::exception_ptr& failure) const;

    const std::filesystem::path _persistentDataPath;
    /// Holds files while they are written. In no listing.
    const std::filesystem::path _unfinished;
    std::unique_ptr<ILogger> _logger;
};

}  // namespace framework
