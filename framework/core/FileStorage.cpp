#include "framework/core/FileStorage.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Files.h"
#include "framework/core/FileStream.h"

namespace framework {

namespace fs = std::filesystem;

namespace {

bool IsFile(const fs::path& path) {
    std::error_code ignored;
    const fs::file_status status = fs::status(path, ignored);
    return fs::exists(status) && !fs::is_directory(status);
}

bool IsDirectory(const fs::path& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

bool IsBelow(const fs::path& path, const fs::path& folder) {
    const auto [folderEnd, rest] = std::ranges::mismatch(folder, path);
    return !folder.empty() && folderEnd == folder.end() && rest != path.end() && !rest->empty();
}

std::string Read(const fs::path& path) {
    std::string error;
    std::optional<std::string> data = engine::ReadFile(path, &error);
    if (!data) throw std::runtime_error(error);
    return *std::move(data);
}

/// Returns the absolute path, without a slash at the end.
fs::path Normalise(const fs::path& folder) {
    return folder.empty() ? folder : (fs::absolute(folder) / "").lexically_normal().parent_path();
}

template <class Iterator>
void CollectFiles(const fs::path& folder, const fs::path& except, std::vector<fs::path>& files) {
    for (const fs::directory_entry& entry : Iterator(folder))
        if (!entry.is_directory() && !IsBelow(entry.path(), except)) files.push_back(entry.path());
}

}  // namespace

FileStorage::FileStorage(const fs::path& persistentDataPath)
    : _persistentDataPath(Normalise(persistentDataPath)), _unfinished(_persistentDataPath / ".unfinished") {
    if (_persistentDataPath.empty()) return;
    std::error_code ignored;
    fs::create_directories(_persistentDataPath, ignored);
    SweepUnfinished();
}

void FileStorage::SetLogger(ILogger* logger) {
    _logger = logger ? logger->GetWrapper("FILE_STORAGE") : nullptr;
}

std::unique_ptr<IFileStream> FileStorage::GetFileStream(const fs::path& localPath, FileMode fileMode,
                                                        FileAccess access) {
    std::exception_ptr failure;
    auto stream = GetFileStream(localPath, fileMode, access, failure);
    if (!stream) LogFailure(failure);
    return stream;
}

std::unique_ptr<IFileStream> FileStorage::GetFileStream(const fs::path& localPath, FileMode fileMode,
                                                        FileAccess access, std::exception_ptr& failure) {
    try {
        const bool mayCreate = fileMode != FileMode::Open && fileMode != FileMode::Truncate;
        const bool isChange = fileMode != FileMode::Open || access != FileAccess::Read;
        const fs::path path = isChange ? ResolveForChange(localPath) : Resolve(localPath);
        if (mayCreate) fs::create_directories(path.parent_path());
        return std::make_unique<FileStream>(path, fileMode, access);
    } catch (...) {
        failure = std::current_exception();
        return nullptr;
    }
}

void FileStorage::OpenFile(const fs::path& localPath, FileMode fileMode, FileAccess access,
                           const std::function<void(IFileStream* stream)>& onStreamOpened) {
    const auto stream = GetFileStream(localPath, fileMode, access);
    onStreamOpened(stream.get());
    if (stream) stream->Flush();
}

void FileStorage::SaveFile(const fs::path& localPath, std::string_view data) {
    Save(localPath, data, false);
}
void FileStorage::SaveFileToDisk(const fs::path& localPath, std::string_view data) {
    Save(localPath, data, true);
}

std::string FileStorage::LoadFile(const fs::path& localPath) {
    std::exception_ptr failure;
    std::optional<std::string> data = LoadFile(localPath, failure);
    if (data) return *std::move(data);
    LogFailure(failure);
    std::rethrow_exception(failure);
}

std::optional<std::string> FileStorage::LoadFile(const fs::path& localPath,
                                                 std::exception_ptr& readException) {
    try {
        return Read(Resolve(localPath));
    } catch (...) {
        readException = std::current_exception();
        return std::nullopt;
    }
}

std::vector<std::string> FileStorage::GetAllFilesInDirectory(const fs::path& localDirectoryPath,
                                                             bool recursive) {
    const fs::path folder = Resolve(localDirectoryPath);
    std::vector<fs::path> files;
    try {
        if (!IsDirectory(folder)) return {};
        recursive ? CollectFiles<fs::recursive_directory_iterator>(folder, _unfinished, files)
                  : CollectFiles<fs::directory_iterator>(folder, _unfinished, files);
    } catch (...) {
        LogFailure(std::current_exception());
        return {};
    }
    std::vector<std::string> paths;
    for (const fs::path& file : files)
        paths.push_back(IsBelow(file, _persistentDataPath) ? file.lexically_relative(_persistentDataPath)
                                                           : file);
    return paths;
}

bool FileStorage::FileExists(const fs::path& localPath) {
    return IsFile(Resolve(localPath));
}

bool FileStorage::DirectoryExists(const fs::path& localPath) {
    return IsDirectory(Resolve(localPath));
}

std::string FileStorage::GetAbsolutePath(const fs::path& localPath) {
    return Resolve(localPath);
}

bool FileStorage::RemoveFile(const fs::path& localPath) {
    return Attempt([&] {
        const fs::path path = ResolveForChange(localPath);
        return IsFile(path) && fs::remove(path);
    });
}

bool FileStorage::MoveFile(const fs::path& source, const fs::path& destination, bool overwrite) {
    return Attempt([&] {
        const fs::path from = ResolveForChange(source);
        const fs::path to = ResolveForChange(destination);
        if (!IsFile(from) || (!overwrite && IsFile(to))) return false;
        fs::create_directories(to.parent_path());
        fs::rename(from, to);
        return true;
    });
}

bool FileStorage::CopyFile(const fs::path& source, const fs::path& destination, bool overwrite) {
    return Attempt([&] {
        const fs::path from = Resolve(source);
        const fs::path to = ResolveForChange(destination);
        if (!IsFile(from) || (!overwrite && IsFile(to))) return false;
        Replace(to, Read(from), false);
        return true;
    });
}

bool FileStorage::RemoveDirectory(const fs::path& localPath, bool recursive) {
    const fs::path path = ResolveForChange(localPath);
    if (!IsDirectory(path)) return false;
    return recursive ? fs::remove_all(path) > 0 : fs::remove(path);
}

fs::path FileStorage::Resolve(const fs::path& localPath) const {
    return localPath.empty() ? _persistentDataPath : _persistentDataPath / localPath;
}

fs::path FileStorage::ResolveForChange(const fs::path& localPath) const {
    fs::path path = Resolve(localPath).lexically_normal();
    if (IsBelow(path, _persistentDataPath)) return path;
    throw std::invalid_argument("path not inside the data folder: '" + localPath.string() + "'");
}

void FileStorage::Save(const fs::path& localPath, std::string_view data, bool isSynced) const {
    try {
        Replace(ResolveForChange(localPath), data, isSynced);
    } catch (...) {
        LogFailure(std::current_exception());
        throw;
    }
}

void FileStorage::Replace(const fs::path& path, std::string_view data, bool isSynced) const {
    std::string error;
    if (!engine::WriteFile(path, data, &error, {.unfinishedFolder = _unfinished, .isSynced = isSynced}))
        throw std::runtime_error(error);
}

/// Deletes incomplete files, which remain if the app is killed while writing. Keeps those of the last hour,
/// which another process may still be writing.
void FileStorage::SweepUnfinished() const {
    std::error_code ignored;
    const auto oldest = fs::file_time_type::clock::now() - std::chrono::hours(1);
    for (const fs::directory_entry& entry : fs::directory_iterator(_unfinished, ignored))
        if (entry.last_write_time(ignored) < oldest) fs::remove(entry.path(), ignored);
}

bool FileStorage::Attempt(const std::function<bool()>& action) const {
    try {
        return action();
    } catch (...) {
        LogFailure(std::current_exception());
        return false;
    }
}

void FileStorage::LogFailure(const std::exception_ptr& failure) const {
    if (_logger) _logger->Exception(failure);
}

}  // namespace framework
