/*
 * Keeps a list of the pictures that clients may download, each with an id, a quality and a short
 * name derived from its path. Every scan rebuilds the list from the disk and drops files without a
 * known id or quality. The constructor and List scan, while Find only searches the latest result,
 * so a new file can't be found before the next List.
 */
#include "server/PictureFolder.h"

#include <algorithm>

#include "server/SampleWorld.h"

namespace server {

namespace {

constexpr std::size_t HASH_LENGTH = 32;

/// Returns "chest_fishing_crate" for "i_chest_fishing_crate_<hash>.png".
std::string ShortName(const std::filesystem::path& file) {
    std::string name = file.stem().string();
    const std::size_t hash = name.rfind('_');
    // Only a last part of exactly 32 characters counts as a hash, so "i_chest_gold.png" keeps its
    // "gold".
    if (hash != std::string::npos && name.size() - hash - 1 == HASH_LENGTH) name.erase(hash);
    for (const std::string_view prefix : {"i_", "a_", "null_"}) {
        if (name.starts_with(prefix)) return name.substr(prefix.size());
    }
    return name;
}

/// Returns the quality after which one of the file's folders is named; 0 if there is none.
std::int64_t QualityOf(const std::filesystem::path& file) {
    // Starts at the innermost folder, so a file in "100/old/50" has quality 50.
    for (std::filesystem::path folder = file.parent_path(); folder.has_filename();
         folder = folder.parent_path()) {
        const std::string name = folder.filename().string();
        if (name == "100" || name == "75" || name == "50") return Number(Json(name));
    }
    return 0;
}

}  // namespace

PictureFolder::PictureFolder(std::filesystem::path folder)
    : _folder(std::move(folder)), _ids(SamplePart("pictures", 0)) {
    Scan();
}

Json PictureFolder::List(std::int64_t quality) {
    Scan();
    Json list = Json::List();
    for (const File& file : _files) {
        if (file.quality != quality) continue;
        list.Add(Json::List({file.id, quality, file.path.filename().string(), file.shortName}));
    }
    return list;
}

std::filesystem::path PictureFolder::Find(const std::string& name) const {
    const auto found =
        std::ranges::find_if(_files, [&](const File& file) { return file.path.filename() == name; });
    return found == _files.end() ? std::filesystem::path() : found->path;
}

void PictureFolder::Scan() {
    _files.clear();
    std::error_code error;
    // With the error code, a missing folder yields no files instead of an exception.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_folder, error)) {
        if (!entry.is_regular_file(error)) continue;
        std::string shortName = ShortName(entry.path());
        // The name of a bundle may end with "__" and the object to load from it, which the ids leave out.
        const Json* id = _ids.Find(shortName);
        // "chest__icon" is looked up again as "chest". Without "__" this repeats the same failed
        // search.
        if (!id) id = _ids.Find(shortName.substr(0, shortName.rfind("__")));
        // The path is made relative so that folders above the root can't set the quality.
        const std::int64_t quality = QualityOf(entry.path().lexically_relative(_folder));
        if (id && quality != 0) _files.push_back({entry.path(), Number(*id), quality, std::move(shortName)});
    }
    // Directories are read in no fixed order. Sorting keeps the list stable, and Find's choice
    // between equal file names too.
    std::ranges::sort(_files, {}, &File::path);
}

}  // namespace server
