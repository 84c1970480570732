#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

/// Where an asset came from.
enum class AssetSource : std::int32_t { Unknown = 0, Local = 1, Remote = 2, Cache = 3, Stream = 4 };

/// The file behind an asset's id. Without a name there is none.
struct AssetInfo {
    bool operator==(const AssetInfo&) const = default;

    /// The lower-case extension without dots, "png" or "bundle".
    std::string Type() const;
    bool IsBundle() const;
    bool HasFile() const { return id != 0 && !fileName.empty(); }
    /// For the log.
    std::string ToText() const;

    std::uint64_t id = 0;
    /// The same on the server and on the device.
    std::string fileName;
};

/// Knows the files behind the ids that the game's data carry.
class IFileIdToAssetConverter {
public:
    virtual ~IFileIdToAssetConverter() = default;

    virtual std::optional<AssetInfo> Convert(std::uint64_t fileId) const = 0;
    /// By the file's short name.
    virtual std::optional<AssetInfo> Convert(std::string_view shortName) const = 0;
};

/// What the names of files say. The server chooses them.
namespace AssetNameRules {

/// The MD5 of the content, which stands behind an underscore as 32 lower-case digits. Empty without one.
std::string GetHash(std::string_view fileName);

/// Whether the name stays below the folder that it is put into.
bool IsSafe(std::string_view fileName);

std::string RemoveHashAndBundleSuffix(std::string_view fileName);
/// Without its kind ("i_", "a_", "null_") and its version ("1.2.3_") as well. What follows the last "__" is
/// the object to take out of the bundle.
std::string GetAssetBundleName(std::string_view fileName);

}  // namespace AssetNameRules
}  // namespace framework
