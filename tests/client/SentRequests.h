#pragma once

#include "server/GameServer.h"

namespace client {

/// What the game has asked of the server by this name, the oldest first. Requests over HTTP are called
/// "POST /path".
inline std::vector<server::Json> SentRequests(const server::GameServer& server, std::string_view task) {
    std::vector<server::Json> requests = server.Requests();
    std::erase_if(requests, [task](const server::Json& request) {
        return server::Text(server::At(request, {"task"})) != task;
    });
    return requests;
}

/// Agrees to the latest such request, which the server has been silent about, and says no more.
inline void SendStatus(server::GameServer& server, std::string_view task) {
    const server::Json request = SentRequests(server, task).back();
    server.SendRaw(server::Json::Object({{"req_id", server::At(request, {"req_id"})}}).Write());
}

}  // namespace client
