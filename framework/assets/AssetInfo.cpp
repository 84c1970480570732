/*
 * Derives what the loaders need to know from file names alone: the type, the hash, whether the
 * path is acceptable, and the name that is left without its decorations. No function here accesses
 * the file itself.
 */
#include "framework/assets/AssetInfo.h"

#include <filesystem>
#include <regex>

#include "engine/render/BundleFile.h"
#include "framework/core/Format.h"

namespace framework {

std::string AssetInfo::Type() const {
    const std::size_t dot = fileName.rfind('.');
    // A dot counts only in the last part of the path: "v1.2/icon" has no extension.
    const bool hasExtension = dot != std::string::npos && fileName.find('/', dot) == std::string::npos;
    std::string type = hasExtension ? fileName.substr(dot + 1) : "";
    for (char& c : type)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return type;
}

bool AssetInfo::IsBundle() const {
    return Type() == engine::BUNDLE_EXTENSION;
}

std::string AssetInfo::ToText() const {
    return SafeFormat("{0}:{1}\n{2}:{3}\n{4}:{5}", "ID", id, "FileName", fileName, "Type", Type());
}

namespace AssetNameRules {
namespace {

const std::regex HASH("_([a-f0-9]{32})");
const std::regex KIND("^(i|a|null)_");
const std::regex LONG_VERSION(R"(^\d+\.\d+\.\d+\.\d+_)");
const std::regex VERSION(R"(^\d+\.\d+\.\d+_)");

}  // namespace

std::string GetHash(std::string_view fileName) {
    std::match_results<std::string_view::const_iterator> match;
    return std::regex_search(fileName.begin(), fileName.end(), match, HASH) ? match[1].str() : "";
}

bool IsSafe(std::string_view fileName) {
    // Backslashes are refused because only some platforms treat them as separators, so the check
    // of the parts below could miss them.
    if (fileName.empty() || fileName.find('\\') != fileName.npos || fileName.find('\0') != fileName.npos)
        return false;
    const std::filesystem::path path(fileName);
    // Whole parts are compared: "a/../b.png" is refused, but "a..b.png" is accepted. A name that
    // ends in a slash has no file name and is refused too.
    return !path.is_absolute() && path.has_filename() &&
           std::ranges::none_of(path, [](const auto& part) { return part == ".." || part == "."; });
}

std::string RemoveHashAndBundleSuffix(std::string_view fileName) {
    std::string name(fileName);
    const std::string suffix = "." + std::string(engine::BUNDLE_EXTENSION);
    for (std::size_t at = 0; (at = name.find(suffix, at)) != std::string::npos;)
        name.erase(at, suffix.size());
    return std::regex_replace(name, HASH, "");
}

std::string GetAssetBundleName(std::string_view fileName) {
    std::string name = RemoveHashAndBundleSuffix(fileName);
    // The order matters, since each pattern matches only at the start: "i_1.2.3_shop" becomes
    // "1.2.3_shop" and then "shop", but "1.2.3_i_shop" ends as "i_shop".
    for (const std::regex* const prefix : {&KIND, &LONG_VERSION, &VERSION})
        name = std::regex_replace(name, *prefix, "");
    return name;
}

}  // namespace AssetNameRules
}  // namespace framework
