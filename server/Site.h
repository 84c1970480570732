#pragma once

#include <boost/beast/http.hpp>

#include "server/World.h"

namespace server {

using HttpRequest = boost::beast::http::request<boost::beast::http::string_body>;
using HttpResponse = boost::beast::http::response<boost::beast::http::string_body>;

/// What the server offers over HTTP: files for the game, pictures of players, a place to send reports to, and
/// the caller's country, which is always the United Kingdom.
class Site {
public:
    explicit Site(World& world) : _world(world) {}

    HttpResponse Answer(const HttpRequest& request);
    /// Returns a request as `GameServer::Requests` lists it: with a task such as "GET /check", the body, and
    /// in "form" the fields of a form. Files are listed by their file names.
    static Json Describe(const HttpRequest& request);

private:
    HttpResponse SendAsset(const std::string& name) const;
    HttpResponse SendAvatar(std::int64_t player) const;
    HttpResponse TakeAvatar(const HttpRequest& request);
    static HttpResponse SendCountry(const HttpRequest& request);

    World& _world;
    std::map<std::int64_t, std::string> _avatars;
};

}  // namespace server
