#include "platform/social/HostAccounts.h"

#include <cstdlib>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/JsonFields.h"

namespace platform {
namespace {

SocialProfile ReadProfile(const engine::Json& json) {
    SocialProfile profile{.userId = TextOf(json, "id"),
                          .name = TextOf(json, "name"),
                          .email = TextOf(json, "email"),
                          .pictureAddress = TextOf(json, "picture"),
                          .friendIds = {}};
    if (const engine::Json* const friends = json.Find("friends"))
        for (const engine::Json& one : friends->Items())
            if (const std::string* const id = one.AsText()) profile.friendIds.push_back(*id);
    return profile;
}

}  // namespace

HostAccounts HostAccounts::OfThisComputer() {
    const char* const file = std::getenv("TARNWICK_ACCOUNTS");
    if (!file || !*file) return {};
    std::string problem;
    try {
        if (const auto text = engine::ReadFile(file, &problem)) return Parse(*text, file);
    } catch (const engine::DataError& error) {
        problem = error.what();
    }
    engine::log::Warning("can't read the accounts of this computer's user: " + problem);
    return {};
}

HostAccounts HostAccounts::Parse(std::string_view json, std::string_view file) {
    const engine::Json root = engine::Json::Parse(json, file);
    HostAccounts accounts{.social = std::nullopt, .games = TextOf(root, "games")};
    if (const engine::Json* const social = root.Find("social")) accounts.social = ReadProfile(*social);
    return accounts;
}

}  // namespace platform
