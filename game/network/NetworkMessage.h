#pragma once

#include <string>
#include <string_view>

#include "framework/core/Json.h"

namespace game {

/// Whether a request contains the player's token. Also decides the prefix of its name, such as "logged/".
enum class RequestGroup { None, Logged, Unlogged };

/// A single request to the game server, with the values that every request needs, such as its id. Created by
/// the functions in Requests.h and sent once. Values are fixed when it is created, including the login token;
/// only `Add` changes them later.
class NetworkMessage {
public:
    NetworkMessage(RequestGroup group, std::string_view name, bool isBlocking);

    /// The server repeats this id in its response. Counted from 1 in each run.
    int Id() const { return _id; }
    /// Whether the player has to wait for the reply.
    bool IsBlocking() const { return _isBlocking; }
    /// The name with the prefix of its group, such as "logged/player/openchest".
    const std::string& GetFullMessageName() const { return _fullName; }

    /// Ignores null values, and replaces an earlier value with the same key. Invalid UTF-8 in strings is
    /// replaced with "|", because it could spoil the whole request.
    void Add(std::string_view key, framework::Json value);

    /// Identifies what is requested: returns the same string for all requests with the same values from the
    /// same player.
    std::string Content() const;
    /// The request as it is sent: a JSON object in one line. It may contain secrets, so mask it before
    /// logging it.
    std::string ToText() const;

private:
    void AddToken(std::string_view name);
    void AddTutorialParams(std::string_view name);

    const int _id;
    const bool _isBlocking;
    const std::string _fullName;
    framework::Json _data = framework::Json::Object();
};

}  // namespace game
