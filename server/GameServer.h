#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "server/World.h"

namespace server {

/// The stand-in game server on a thread of its own, listening on this machine only. Every method may be
/// called from any thread and has taken effect when it returns.
class GameServer {
public:
    struct Options {
        World::Settings world;
        /// 0: any free one.
        std::uint16_t port = 0;
        /// How often one of the townsfolk does something; 0: never by themselves.
        std::chrono::milliseconds pace{0};
    };
    /// What becomes of a request instead of a prompt answer.
    struct Reaction {
        std::chrono::milliseconds delay{0};
        /// The request is carried out, but nobody hears of it.
        bool isSilent = false;
        /// The connection ends instead.
        bool isHangingUp = false;
        /// The request is refused with this text.
        std::string error;
        /// Goes into the reply as well, such as {"forceinit": 1}.
        Json more = Json::Object();
        int times = 1;
    };

    GameServer();
    explicit GameServer(Options options);
    ~GameServer();

    std::string WebSocketUrl() const;
    /// Ends in "/".
    std::string HttpUrl() const;
    std::uint16_t Port() const;

    /// Holds for the next requests with this task ("logged/battle/move"), or for any with an empty one.
    void React(const std::string& task, Reaction reaction);
    /// Answers upgrades with this HTTP status; 0 accepts them again.
    void RefuseUpgrades(unsigned status);
    /// Ends all connections, with or without a closing handshake; the next ones are welcome.
    void HangUp(bool isPolite = false);
    /// Nothing listens any more, until ComeBack.
    void GoDown();
    void ComeBack();
    /// Sends these bytes to everybody as they are.
    void SendRaw(const std::string& frame, bool isText = true);

    /// The requests so far, as they came; of very many the latest. An HTTP request has the task "GET /path".
    std::vector<Json> Requests() const;
    std::vector<std::string> Tasks() const;
    void ForgetRequests();

    /// Looks into the world or changes it; who is connected hears of it at once.
    void With(const std::function<void(World&)>& action);

private:
    class Service;
    std::unique_ptr<Service> _service;
};

}  // namespace server
