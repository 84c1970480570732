#pragma once

#include <chrono>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "server/World.h"

namespace server {

/// The stand-in game server. It runs on its own thread and accepts connections only from this machine. Call
/// its methods from any other thread, but not from an action passed to `With`, which runs on the server's
/// thread. Each method returns once that thread has carried it out.
class GameServer {
public:
    /// How the server divides or shortens what it sends. An error is always a single update.
    enum class ResponseStyle {
        AllInReply,
        /// Sends the data first, and the `req_id` a moment later.
        DataFirst,
        /// Sends the `req_id` first, and the data a moment later.
        StatusFirst,
        /// Sends each key of the data as a separate update, and then the `req_id`. If the player reaches a
        /// new level, the data stays together, so that the client can tell whether a roll has brought the
        /// level.
        KeyByKey,
        /// Like `AllInReply`, but the response to a login leaves out data that the client can also request
        /// separately, such as the guilds and the chat.
        BriefLogin,
        /// Like `AllInReply`, but updates that aren't responses contain only those values of players, guilds
        /// and battles that the client doesn't know yet.
        BriefUpdates,
    };
    struct Options {
        World::Settings world;
        /// 0 for any free port.
        std::uint16_t port = 0;
        ResponseStyle responseStyle = ResponseStyle::AllInReply;
    };
    /// How the server handles a request differently from usual.
    struct ResponseOverride {
        std::chrono::milliseconds delay{0};
        /// The response waits until `RespondNormally` is called.
        bool isHeld = false;
        /// The request is carried out but gets no response.
        bool isSilent = false;
        /// The request is carried out, but the response contains only its `req_id` and `more`, unless it is
        /// an error.
        bool isBare = false;
        /// The connection is closed. The request is carried out only if `isSilent` is also set.
        bool isHangingUp = false;
        /// If this isn't empty, the request is refused with this text.
        std::string error;
        /// Merged into the response, such as {"forceinit": 1}.
        Json more = Json::Object();
        /// The first matching request to which this applies, counted from 1.
        int from = 1;
        int times = 1;
    };
    static constexpr int ALWAYS = std::numeric_limits<int>::max();

    /// A fault in the response to an HTTP request.
    struct HttpFault {
        /// If this isn't 0, the response consists of this status, and the request isn't carried out.
        unsigned status = 0;
        std::chrono::milliseconds delay{0};
        /// The request has to wait until `RespondNormally` is called.
        bool isHeld = false;
        /// Only half of the response's body is sent, and then the connection is closed.
        bool isCutOff = false;
        /// Only half of the response's body is sent, but the connection stays open.
        bool isStalling = false;
        /// The response has the right length, but one byte is wrong.
        bool isDamaged = false;
        int from = 1;
        int times = ALWAYS;
    };

    GameServer();
    explicit GameServer(Options options);
    ~GameServer();

    std::string WebSocketUrl() const;
    /// Ends in "/".
    std::string HttpUrl() const;
    std::uint16_t Port() const;

    /// Changes the responses to the next requests with this task, such as "logged/battle/move", or with any
    /// task if `task` is empty.
    void OverrideResponse(const std::string& task, ResponseOverride response);
    /// Applies a fault to requests whose path begins with `path`, such as "/assets/", or "/" for all. If
    /// several faults match, the one that was added first applies.
    void FailHttp(const std::string& path, HttpFault fault);
    /// Removes all overrides and faults, and lets held requests continue.
    void RespondNormally();
    /// Refuses new WebSocket connections with this HTTP status; 0 accepts them again.
    void RefuseUpgrades(unsigned status);
    /// Ends all WebSocket connections, with a closing handshake if `isPolite`. Clients can connect again at
    /// once.
    void HangUp(bool isPolite = false);
    /// Ends all connections and accepts no new ones until `ComeBack`.
    void GoDown();
    /// Behaves like a network that loses all data: connections stay open, and clients can open new ones, but
    /// nothing arrives on either side. `ComeBack` ends these connections. What was sent in the meantime is
    /// lost.
    void FallSilent();
    void ComeBack();
    /// Sends this frame to all WebSocket clients without changing it.
    void SendRaw(const std::string& frame, bool isText = true);

    /// The requests so far, oldest first. If there are very many, only the latest are kept. An HTTP request
    /// has a task such as "GET /check". If it sent a form, "form" contains the fields; files are listed by
    /// their file names.
    std::vector<Json> Requests() const;
    std::vector<std::string> Tasks() const;
    void ForgetRequests();

    /// Whether a client may have received only the first of the two parts of a response.
    bool HasUnfinishedResponse() const;

    /// Reads or changes the world. Connected players get the resulting updates at once.
    void With(const std::function<void(World&)>& action);

private:
    class Service;
    std::unique_ptr<Service> _service;
};

}  // namespace server

template <>
struct engine::EnumNames<server::GameServer::ResponseStyle> {
    using ResponseStyle = server::GameServer::ResponseStyle;
    static constexpr std::pair<std::string_view, ResponseStyle> VALUES[] = {
        {"AllInReply", ResponseStyle::AllInReply},   {"DataFirst", ResponseStyle::DataFirst},
        {"StatusFirst", ResponseStyle::StatusFirst}, {"KeyByKey", ResponseStyle::KeyByKey},
        {"BriefLogin", ResponseStyle::BriefLogin},   {"BriefUpdates", ResponseStyle::BriefUpdates}};
};
