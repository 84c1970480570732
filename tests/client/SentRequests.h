#pragma once

#include "server/GameServer.h"

namespace client {

/// Returns the requests with this name that the server has received, oldest first. HTTP requests have names
/// such as "POST /path".
inline std::vector<server::Json> SentRequests(const server::GameServer& server, std::string_view task) {
    std::vector<server::Json> requests = server.Requests();
    std::erase_if(requests, [task](const server::Json& request) {
        return server::Text(server::At(request, {"task"})) != task;
    });
    return requests;
}

/// Confirms the latest request with this name, without sending any data. Call this if the server has carried
/// out the request without responding.
inline void SendStatus(server::GameServer& server, std::string_view task) {
    const server::Json request = SentRequests(server, task).back();
    server.SendRaw(server::Json::Object({{"req_id", server::At(request, {"req_id"})}}).Write());
}

}  // namespace client
