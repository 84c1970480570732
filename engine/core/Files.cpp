/*
 * Reads whole files into memory and replaces files without leaving a half-written one at the final
 * path. Writing goes to a temporary file, which is closed, synced on request and only then renamed
 * over the target. Failures travel as error codes until the public functions turn them into text.
 */
#include "engine/core/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <fstream>
#include <system_error>

namespace engine {
namespace {

void Explain(std::string* error, const std::filesystem::path& path, const std::error_code& why) {
    if (error) *error = path.string() + ": " + why.message();
}

// An error code of 0 would count as success in the callers, so EIO is used when a failure has left
// `errno` at 0.
std::error_code LastError() {
    return {errno ? errno : EIO, std::generic_category()};
}

class OpenFile {
public:
    explicit OpenFile(const std::filesystem::path& path) : number(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {}
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

    const int number;
};

/// Reads a whole file. Gets the size from the open file, because another file may replace it at this path
/// meanwhile.
std::error_code ReadAll(const std::filesystem::path& path, std::string& bytes) {
    const OpenFile file(path);
    struct stat status;
    if (file.number < 0 || fstat(file.number, &status) != 0) return LastError();
    if (S_ISDIR(status.st_mode)) return std::make_error_code(std::errc::is_a_directory);
    bytes.resize(static_cast<std::size_t>(status.st_size));
    // One read may return fewer bytes than asked for: of 10 bytes, a first count of 6 leaves 4 to
    // read at offset 6. A count of 0 means that the file has become shorter.
    for (std::size_t done = 0; done < bytes.size();) {
        const ssize_t count = read(file.number, bytes.data() + done, bytes.size() - done);
        if (count < 0) return LastError();
        if (count == 0) return std::make_error_code(std::errc::io_error);
        done += static_cast<std::size_t>(count);
    }
    return {};
}

/// Returns a path for a temporary file that no other writer uses, in this program or in another one.
std::filesystem::path TemporaryPath(const std::filesystem::path& path, const std::filesystem::path& folder) {
    static std::atomic<unsigned> counter = 0;
    // For example, "save.dat" in process 42 becomes "save.dat.42.1.tmp" at the first call.
    const std::string name =
        path.filename().string() + '.' + std::to_string(getpid()) + '.' + std::to_string(++counter) + ".tmp";
    return (folder.empty() ? path.parent_path() : folder) / name;
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path, std::string* error) {
    std::string bytes;
    if (const std::error_code why = ReadAll(path, bytes)) {
        Explain(error, path, why);
        return std::nullopt;
    }
    return bytes;
}

bool WriteFile(const std::filesystem::path& path, std::string_view bytes, std::string* error,
               const WriteOptions& options) {
    std::error_code why;
    const std::filesystem::path aside = TemporaryPath(path, options.unfinishedFolder);
    for (const std::filesystem::path& file : {path, aside})
        if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), why);

    // A failing stream needn't set `errno`, so an older value must not pass for the reason.
    errno = 0;
    std::ofstream file(aside, std::ios::binary | std::ios::trunc);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    // The sync comes before the rename, or a power cut could leave the final name on a file
    // without its data.
    if (file && (!options.isSynced || SyncToDisk(aside))) {
        std::filesystem::rename(aside, path, why);
    } else {
        why = LastError();
    }
    if (!why) {
        // If syncing the folder fails, a power cut may bring back the previous file, but never an incomplete
        // one.
        if (options.isSynced) SyncToDisk(path.has_parent_path() ? path.parent_path() : ".");
        return true;
    }
    Explain(error, path, why);
    std::error_code ignored;
    std::filesystem::remove(aside, ignored);
    return false;
}

bool SyncToDisk(const std::filesystem::path& path) {
    // Opening for reading is enough and also works for folders. fsync covers data that another
    // descriptor has written.
    const OpenFile file(path);
    return file.number >= 0 && fsync(file.number) == 0;
}

}  // namespace engine
