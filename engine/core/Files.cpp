#include "engine/core/Files.h"

#include <atomic>
#include <cerrno>
#include <fstream>
#include <system_error>

namespace engine {
namespace {

void Explain(std::string* error, const std::filesystem::path& path, const std::error_code& why) {
    if (error) *error = path.string() + ": " + why.message();
}

std::error_code LastError() {
    return {errno ? errno : EIO, std::generic_category()};
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path, std::string* error) {
    std::error_code why;
    const auto size = std::filesystem::file_size(path, why);
    if (why) {
        Explain(error, path, why);
        return std::nullopt;
    }
    errno = 0;
    std::string bytes(size, '\0');
    std::ifstream file(path, std::ios::binary);
    if (!file.read(bytes.data(), static_cast<std::streamsize>(size))) {
        Explain(error, path, LastError());
        return std::nullopt;
    }
    return bytes;
}

bool WriteFile(const std::filesystem::path& path, std::string_view bytes, std::string* error) {
    static std::atomic<unsigned> counter = 0;
    std::error_code why;
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), why);

    std::filesystem::path aside = path;
    aside += '.';
    aside += std::to_string(++counter);
    aside += ".tmp";
    errno = 0;
    std::ofstream file(aside, std::ios::binary | std::ios::trunc);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (file) {
        std::filesystem::rename(aside, path, why);
    } else {
        why = LastError();
    }
    if (!why) return true;

    Explain(error, path, why);
    std::error_code ignored;
    std::filesystem::remove(aside, ignored);
    return false;
}

}  // namespace engine
