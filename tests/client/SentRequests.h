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

}  // namespace client
