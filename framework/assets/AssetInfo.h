#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

/// Where an asset's file came from. `Remote` includes files that were downloaded in an earlier run. `Stream`
/// means that the file came with the app, and `Cache` that the picture was still in memory. `Local` isn't
/// used.
enum class AssetSource : std::int32_t { Unknown = 0, Local = 1, Remote = 2, Cache = 3, Stream = 4 };

/// The id of an asset and the file that contains it. If the name is empty, there is no file.
struct AssetInfo {
    bool operator==(const AssetInfo&) const = default;

    /// Returns the file's extension in lower case and without the dot, such as "png" or "bundle".
    std::string Type() const;
    bool IsBundle() const;
    bool HasFile() const { return id != 0 && !fileName.empty(); }
    /// For the log.
    std::string ToText() const;

    std::uint64_t id = 0;
    /// A relative path, the same on the server and on the device.
    std::string fileName;
};

/// Finds the files for the asset ids in the game's data.
class IFileIdToAssetConverter {
public:
    virtual ~IFileIdToAssetConverter() = default;

    virtual std::optional<AssetInfo> Convert(std::uint64_t fileId) const = 0;
    /// Finds a file by its short name in the server's list of files.
    virtual std::optional<AssetInfo> Convert(std::string_view shortName) const = 0;
};

/// Functions that check the names of files, which come from the server, and read the information in them.
namespace AssetNameRules {

/// Returns the MD5 of the content from the file name: 32 lower-case hex digits after an underscore. Empty if
/// there is none.
std::string GetHash(std::string_view fileName);

/// Whether the name is a relative path that stays inside its folder.
bool IsSafe(std::string_view fileName);

std::string RemoveHashAndBundleSuffix(std::string_view fileName);
/// Removes the hash, the suffix, and the prefixes for the kind ("i_", "a_" or "null_") and the version (such
/// as "1.2.3_"). If the result contains "__", the part after the last "__" names the object to load from the
/// bundle.
std::string GetAssetBundleName(std::string_view fileName);

}  // namespace AssetNameRules
}  // namespace framework
