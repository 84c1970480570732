#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/core/ILogger.h"
#include "platform/social/ISocialNetwork.h"

namespace framework {

/// The player's friends, as the social network returns them.
struct FriendsGraphData {
    struct FriendData {
        std::string id;
    };
    std::vector<FriendData> data;
};

/// Converts a response of the social network to a result. May throw if the response isn't valid.
template <class T>
class IGraphParser {
public:
    virtual ~IGraphParser() = default;
    virtual T Parse(const platform::SocialResponse& response) const = 0;
};

/// Returns nothing for an empty response.
class FacebookFriendsParser final : public IGraphParser<std::optional<FriendsGraphData>> {
public:
    std::optional<FriendsGraphData> Parse(const platform::SocialResponse& response) const override;
};

class RawParser final : public IGraphParser<bool> {
public:
    bool Parse(const platform::SocialResponse& response) const override { return !response.text.empty(); }
};

class TextureParser final : public IGraphParser<std::shared_ptr<const engine::Pixels>> {
public:
    std::shared_ptr<const engine::Pixels> Parse(const platform::SocialResponse& response) const override {
        return response.picture;
    }
};

namespace ResponseLogger {

/// Logs the outcome of a response and its text or error message, with "***" in place of the secret.
void LogBasicData(ILogger& logger, const platform::SocialResponse& response, std::string_view secret);
/// Doesn't log the text, since the response to a login contains secrets.
void LogLogin(ILogger& logger, const platform::SocialResponse& response);
void LogParsingFailure(ILogger& logger, const std::exception& failure,
                       const platform::SocialResponse& response, std::string_view secret);

}  // namespace ResponseLogger

/// Handles the response to a query: logs it, and passes the parser's result to `onResult`, or a default value
/// if there is none.
template <class T>
class GraphResponseHandler {
public:
    GraphResponseHandler(ILogger& logger, std::shared_ptr<const IGraphParser<T>> parser,
                         std::function<void(T)> onResult)
        : _logger(logger), _parser(std::move(parser)), _onResult(std::move(onResult)) {}

    void OnResponse(const platform::SocialResponse& response, std::string_view secret) const {
        ResponseLogger::LogBasicData(_logger, response, secret);
        T result{};
        try {
            result = _parser->Parse(response);
        } catch (const std::exception& failure) {
            ResponseLogger::LogParsingFailure(_logger, failure, response, secret);
        }
        _onResult(std::move(result));
    }
    void Fail() const { _onResult(T{}); }

private:
    ILogger& _logger;
    std::shared_ptr<const IGraphParser<T>> _parser;
    std::function<void(T)> _onResult;
};

}  // namespace framework
