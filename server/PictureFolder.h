#pragma once

#include <filesystem>
#include <vector>

#include "server/Documents.h"

namespace server {

/// The files that clients may download. The folder may be sorted in any way; files lie below a folder named
/// by their quality ("100", "50"), and each has the MD5 of its content in its name, as
/// "i_chest_fishing_crate_9e107d9d372bb6826bd81d3542a419d6.png". What `world/pictures.json` doesn't know by
/// the name between is left out.
class PictureFolder {
public:
    /// An empty path offers nothing.
    explicit PictureFolder(std::filesystem::path folder);

    /// What "files_list" holds for this quality. Looks at the folder anew.
    Json List(std::int64_t quality);
    /// Empty for a name that was never listed.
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
