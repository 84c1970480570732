#pragma once

#include <string>
#include <string_view>

#include "framework/core/Json.h"

namespace game {

/// Whom a request is for; also the beginning of its task.
enum class RequestGroup { None, Logged, Unlogged };

/// One request to the game server with its envelope: built, queued and sent once. The catalogue in Requests.h
/// makes them. Everything but what `Add` brings later is fixed when it is built, the login token too.
class NetworkMessage {
public:
    NetworkMessage(RequestGroup group, std::string_view name, bool isBlocking);

    /// The server repeats it in its reply. Counted from 1 over the whole run.
    int Id() const { return _id; }
    /// Whether the player has to wait for the reply.
    bool IsBlocking() const { return _isBlocking; }
    /// Group and name, such as logged/player/openchest.
    const std::string& GetFullMessageName() const { return _fullName; }

    /// A null value is left out; one under a known key takes the old one's place. Damaged text is repaired,
    /// so that it can't spoil the request.
    void Add(std::string_view key, framework::Json value);

    /// The same whenever the same player asks the same.
    std::string Content() const;
    /// What goes over the wire: one JSON object in one line. Holds secrets: mask it before it is logged.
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
