#pragma once

#include <filesystem>
#include <vector>

#include "server/Documents.h"

namespace server {

/// The files that clients may download. They may lie anywhere below a folder that is named after their
/// quality ("100", "75", "50"). Each file name contains the MD5 of the content, as in
/// "i_chest_fishing_crate_9e107d9d372bb6826bd81d3542a419d6.png". Files whose short name
/// ("chest_fishing_crate") isn't in `world/pictures.json` are left out.
class PictureFolder {
public:
    /// With an empty path there are no files.
    explicit PictureFolder(std::filesystem::path folder);

    /// Scans the folder again and returns its files of this quality, in the form of "files_list".
    Json List(std::int64_t quality);
    /// Returns the path of a file that the latest scan found; empty for any other name.
    std::filesystem::path Find(const std::string& name) const;

private:
    struct File {
        std::filesystem::path path;
        std::int64_t id = 0;
        std::int64_t quality = 0;
        std::string shortName;
    };

    void Scan();

    std::filesystem::path _folder;
    Json _ids;
    std::vector<File> _files;
};

}  // namespace server
