#pragma once

#include <boost/beast/http.hpp>

#include "server/World.h"

namespace server {

using HttpRequest = boost::beast::http::request<boost::beast::http::string_body>;
using HttpResponse = boost::beast::http::response<boost::beast::http::string_body>;

/// What the town offers over HTTP: pictures of the game and of players, a desk for reports, and the country
/// of whoever asks.
class Site {
public:
    explicit Site(World& world) : _world(world) {}

    HttpResponse Answer(const HttpRequest& request);
    /// A request as it is remembered: its task is "GET /path", and a form lies in "form" field by field.
    /// Files are fields with the names of the files.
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
