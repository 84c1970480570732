/*
 * Reads the list of packaged files once, in the constructor, and then searches it in order by id
 * or file name. If reading throws a `DataError`, it is logged and the list stays empty, so the
 * lookups find nothing. `FindFile` doesn't use the list but asks the package itself.
 */
#include "framework/assets/StreamingAssets.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "framework/assets/AssetsConfig.h"

namespace framework {
namespace {

// Gives 0 if the key is missing or has no usable integer, so that such a record is still kept.
template <class T>
T Number(const engine::Json& record, std::string_view key) {
    const engine::Json* const value = record.Find(key);
    return value ? value->AsInteger<T>().value_or(0) : 0;
}

}  // namespace

StreamingAssets::StreamingAssets(const engine::Resources& package) : _package(package) {
    std::optional<engine::Json> list;
    try {
        list = package.ReadJson(AssetsConfig::INCLUDED_BUNDLES_TEXT_ASSET);
    } catch (const engine::DataError& failure) {
        engine::log::Error(failure.what());
    }
    if (!list) return;
    for (const engine::Json& record : list->Items()) {
        const engine::Json* const name = record.Find("FileName");
        // Without a name the file can't be found in the package, so the record is skipped.
        if (!name || !name->AsText()) continue;
        _list.push_back({.id = Number<std::uint64_t>(record, "Id"),
                         .quality = Number<std::int32_t>(record, "Quality"),
                         .fileName = std::string(*name->AsText())});
    }
}

const StreamingAssetInfo* StreamingAssets::GetStreamingAssetInfo(std::uint64_t id) const {
    const auto found = std::ranges::find(_list, id, &StreamingAssetInfo::id);
    // The pointer stays valid as long as this object stays in place, since the list doesn't change
    // after construction.
    return found == _list.end() ? nullptr : &*found;
}

bool StreamingAssets::HasExactAsset(std::string_view fileName) const {
    return std::ranges::find(_list, fileName, &StreamingAssetInfo::fileName) != _list.end();
}

std::optional<std::filesystem::path> StreamingAssets::FindFile(std::string_view fileName) const {
    return _package.FindFile(std::string(AssetsConfig::STREAMING_ASSETS_DIR) + "/" + std::string(fileName),
                             {""});
}

}  // namespace framework
