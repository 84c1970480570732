/*
 * Finds the JSON files below each content folder and loads them one by one, purely for the errors
 * this brings up. The loaded assets themselves are dropped.
 */
#include "engine/data/ContentCheck.h"

#include <exception>
#include <set>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"

namespace engine {

namespace {

/// Returns the paths of all JSON files to check, sorted, so that the order is the same on every machine.
std::set<std::string> FindContent(const std::filesystem::path& folder) {
    std::set<std::string> found;
    std::error_code ignored;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder, ignored)) {
        const std::filesystem::path path = file.path().lexically_relative(folder);
        // A file directly in the folder has a one-part path, which equals its own first part. For
        // "ui/shop.json" the first part is "ui".
        const std::filesystem::path& top = *path.begin();
        if (path.extension() != ".json" || path == top || top == "art" || top == "bundles" || top == "data")
            continue;
        // Assets are looked up without extension and with forward slashes, as in "ui/shop".
        found.insert(std::filesystem::path(path).replace_extension().generic_string());
    }
    return found;
}

void Check(const std::string& path, Resources& resources) {
    const auto json = resources.ReadJson(path);
    const Json* const asset = json->Find("asset");
    if (!asset) {
        // A file without an "asset" field is loaded as a template.
        resources.Find(path, AssetKindOf<Template>());
    } else if (const AssetKind* const kind =
                   resources.Types().FindAsset(asset->AsText() ? *asset->AsText() : "")) {
        resources.Find(path, *kind);
    } else {
        throw DataError(asset->Place() + ": unknown kind of asset");
    }
}

}  // namespace

void CheckContent(Resources& resources) {
    for (const std::filesystem::path& folder : resources.Folders()) {
        for (const std::string& path : FindContent(folder)) {
            // The `try` is inside the loop so that a file that fails is logged and the next ones
            // are still checked.
            try {
                Check(path, resources);
            } catch (const std::exception& failure) {
                log::Error(failure.what());
            }
        }
    }
}

}  // namespace engine
