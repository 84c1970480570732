/*
 * Parses the friends list and writes responses to the log. `GraphResponseHandler` calls
 * `LogBasicData` first, then the parser, and `LogParsingFailure` if that throws, so a response is
 * logged even if it can't be read. Query texts are masked before `LogResponse` gets them, while it
 * masks the error message itself.
 */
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

/// Masks the access token: responses and error messages can contain links that include it.
std::string Masked(std::string text, std::string_view secret) {
    constexpr std::string_view MASK = "***";
    // An empty secret would match at every position, and the loop would insert masks without end.
    if (secret.empty()) return text;
    // The search goes on behind the mask, so a secret that is itself part of the mask can't match
    // again. With the secret abc, t=abc&x becomes t=***&x and the search resumes at index 5.
    for (std::size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += MASK.size())
        text.replace(at, secret.size(), MASK);
    return text;
}

void LogResponse(ILogger& logger, const platform::SocialResponse& response, const std::string& text,
                 std::string_view secret) {
    // An error wins over a cancellation, and both win over any text.
    if (!response.error.empty()) return logger.Warning("Error Response: " + Masked(response.error, secret));
    if (response.isCancelled) return logger.Info("Cancelled Response: " + text);
    if (response.text.empty() && !response.picture) return logger.Info("Empty Response");
    logger.Info("Success Response: " + text);
}

}  // namespace

std::optional<FriendsGraphData> FacebookFriendsParser::Parse(const platform::SocialResponse& response) const {
    if (response.text.empty()) return std::nullopt;
    const engine::Json root = engine::Json::Parse(response.text);
    const engine::Json* const friends = FindMember(root, "data");
    // A list without friends is a valid result, but a missing list throws, so that the handler can
    // log it.
    if (!friends || !friends->Is(engine::Json::Kind::List))
        throw std::runtime_error("the response has no list of friends");
    FriendsGraphData result;
    for (const engine::Json& one : friends->Items()) {
        const engine::Json* const id = FindMember(one, "id");
        // Entries without a text ID are skipped: if one entry has the ID "7" and another has only
        // a name, the result holds just "7".
        if (id && id->AsText()) result.data.push_back({*id->AsText()});
    }
    return result;
}

void ResponseLogger::LogBasicData(ILogger& logger, const platform::SocialResponse& response,
                                  std::string_view secret) {
    LogResponse(logger, response, Masked(response.text, secret), secret);
}

void ResponseLogger::LogLogin(ILogger& logger, const platform::SocialResponse& response) {
    LogResponse(logger, response, "", "");
}

void ResponseLogger::LogParsingFailure(ILogger& logger, const std::exception& failure,
                                       const platform::SocialResponse& response, std::string_view secret) {
    logger.Warning("cannot parse graph result", {failure.what(), Masked(response.text, secret)});
}

}  // namespace framework
