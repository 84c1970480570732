#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/core/ILogger.h"
#include "platform/social/ISocialNetwork.h"

namespace framework {

/// What the social network says of friends.
struct FriendsGraphData {
    struct FriendData {
        std::string id;
    };
    std::vector<FriendData> data;
};

/// Makes something of an answer. What is wrong with the answer is thrown.
template <class T>
class IGraphParser {
public:
    virtual ~IGraphParser() = default;
    virtual T Parse(const platform::SocialAnswer& answer) const = 0;
};

/// Nothing for an empty answer.
class FacebookFriendsParser final : public IGraphParser<std::optional<FriendsGraphData>> {
public:
    std::optional<FriendsGraphData> Parse(const platform::SocialAnswer& answer) const override;
};

/// Whether anything came at all.
class RawParser final : public IGraphParser<bool> {
public:
    bool Parse(const platform::SocialAnswer& answer) const override { return !answer.text.empty(); }
};

class TextureParser final : public IGraphParser<std::shared_ptr<const engine::Pixels>> {
public:
    std::shared_ptr<const engine::Pixels> Parse(const platform::SocialAnswer& answer) const override {
        return answer.picture;
    }
};

namespace ResponseLogger {

/// How it went and the text that came, in which "***" stands for the secret.
void LogBasicData(ILogger& logger, const platform::SocialAnswer& answer, std::string_view secret);
/// Without the text, which is all secrets.
void LogLogin(ILogger& logger, const platform::SocialAnswer& answer);
void LogParsingFailure(ILogger& logger, const std::exception& failure, const platform::SocialAnswer& answer,
                       std::string_view secret);

}  // namespace ResponseLogger

/// Takes the answer to a query: logs it, and hands on what the parser makes of it, or a default value.
template <class T>
class GraphResponseHandler {
public:
    GraphResponseHandler(ILogger& logger, std::shared_ptr<const IGraphParser<T>> parser,
                         std::function<void(T)> onResult)
        : _logger(logger), _parser(std::move(parser)), _onResult(std::move(onResult)) {}

    void OnAnswer(const platform::SocialAnswer& answer, std::string_view secret) const {
        ResponseLogger::LogBasicData(_logger, answer, secret);
        T result{};
        try {
            result = _parser->Parse(answer);
        } catch (const std::exception& failure) {
            ResponseLogger::LogParsingFailure(_logger, failure, answer, secret);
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
