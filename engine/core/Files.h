#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Reads a whole file. On failure, returns nothing and sets `error` to "path: reason".
std::optional<std::string> ReadFile(const std::filesystem::path& path, std::string* error = nullptr);

struct WriteOptions {
    /// The folder for the temporary file, which must be on the same disk as the final file. If empty, the
    /// final file's folder is used.
    std::filesystem::path unfinishedFolder;
    /// Whether to wait until the data is physically on the disk, which can take longer than a frame.
    bool isSynced = false;
};

/// Writes a temporary file and renames it, so that the file at `path` is always either the old or the
/// complete new one. After a power cut, this is certain only with `isSynced`. Creates missing folders. On
/// failure, returns false and sets `error`.
bool WriteFile(const std::filesystem::path& path, std::string_view bytes, std::string* error = nullptr,
               const WriteOptions& options = {});

/// Waits until a file's contents, or a folder's list of files, are physically on the disk. On failure,
/// returns false and sets `errno`.
bool SyncToDisk(const std::filesystem::path& path);

}  // namespace engine
