#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The bytes of a whole file. On failure answers nothing and says "path: why" in `error`.
std::optional<std::string> ReadFile(const std::filesystem::path& path, std::string* error = nullptr);

struct WriteOptions {
    /// Where the file stands while it is incomplete, on the same disk. Beside its final place by default.
    std::filesystem::path unfinishedFolder;
    /// Returns only when the disk has it, which takes longer than a frame.
    bool isSynced = false;
};

/// Writes aside and renames, so that the file is either as it was or complete. Makes missing folders.
bool WriteFile(const std::filesystem::path& path, std::string_view bytes, std::string* error = nullptr,
               const WriteOptions& options = {});

/// Waits until the disk has what a file holds, or which files a folder holds. False, with `errno`, on
/// failure.
bool SyncToDisk(const std::filesystem::path& path);

}  // namespace engine
