#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The bytes of a whole file. On failure answers nothing and says "path: why" in `error`.
std::optional<std::string> ReadFile(const std::filesystem::path& path, std::string* error = nullptr);

/// Writes aside and renames, so that the file is either as it was or complete. Makes missing folders.
bool WriteFile(const std::filesystem::path& path, std::string_view bytes, std::string* error = nullptr);

}  // namespace engine
