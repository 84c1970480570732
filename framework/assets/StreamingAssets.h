#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Resources.h"

namespace framework {

struct StreamingAssetInfo {
    std::uint64_t id = 0;
    std::int32_t quality = 0;
    std::string fileName;
};

/// The asset files that come with the app, read from the list in its package.
class StreamingAssets {
public:
    explicit StreamingAssets(const engine::Resources& package);

    const std::vector<StreamingAssetInfo>& List() const { return _list; }
    /// Returns the file for this id, whatever its quality. Null if there is none.
    const StreamingAssetInfo* GetStreamingAssetInfo(std::uint64_t id) const;
    bool HasExactAsset(std::string_view fileName) const;

    /// Returns the path of the file in the package, or nothing if it is missing.
    std::optional<std::filesystem::path> FindFile(std::string_view fileName) const;

private:
    const engine::Resources& _package;
    std::vector<StreamingAssetInfo> _list;
};

}  // namespace framework
