#include "framework/services/social/GraphResponses.h"

#include <stdexcept>

#include "engine/data/Json.h"
#include "framework/core/StringExtensions.h"

namespace framework {
namespace {

/// Ignores case, since the social network doesn't always write its keys in the same way.
const engine::Json* FindMember(const engine::Json& object, std::string_view name) {
    for (const auto& [key, value] : object.Members())
        if (StringExtensions::EqualsIgnoringCase(key, name)) return &value;
    return nullptr;
}

/// Masks the access token: responses can contain links that include it.
std::string Masked(std::string text, std::string_view secret) {
    constexpr std::string_view MASK = "***";
    if (secret.empty()) return text;
    for (std::size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += MASK.size())
        text.replace(at, secret.size(), MASK);
    return text;
}

void LogAnswer(ILogger& logger, const platform::SocialAnswer& answer, const std::string& text) {
    if (!answer.error.empty()) return logger.Warning("Error Response: " + answer.error);
    if (answer.isCancelled) return logger.Info("Cancelled Response: " + text);
    if (answer.text.empty() && !answer.picture) return logger.Info("Empty Response");
    logger.Info("Success Response: " + text);
}

}  // namespace

std::optional<FriendsGraphData> FacebookFriendsParser::Parse(const platform::SocialAnswer& answer) const {
    if (answer.text.empty()) return std::nullopt;
    const engine::Json root = engine::Json::Parse(answer.text);
    const engine::Json* const friends = FindMember(root, "data");
    if (!friends || !friends->Is(engine::Json::Kind::List))
        throw std::runtime_error("the response has no list of friends");
    FriendsGraphData result;
    for (const engine::Json& one : friends->Items()) {
        const engine::Json* const id = FindMember(one, "id");
        if (id && id->AsText()) result.data.push_back({*id->AsText()});
    }
    return result;
}

void ResponseLogger::LogBasicData(ILogger& logger, const platform::SocialAnswer& answer,
                                  std::string_view secret) {
    LogAnswer(logger, answer, Masked(answer.text, secret));
}

void ResponseLogger::LogLogin(ILogger& logger, const platform::SocialAnswer& answer) {
    LogAnswer(logger, answer, "");
}

void ResponseLogger::LogParsingFailure(ILogger& logger, const std::exception& failure,
                                       const platform::SocialAnswer& answer, std::string_view secret) {
    logger.Warning("cannot parse graph result", {failure.what(), Masked(answer.text, secret)});
}

}  // namespace framework
