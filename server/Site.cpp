/*
 * Turns each HTTP request into one response, chosen by path in `Answer`. Uploads go through
 * `Form`, which splits a multipart body into a JSON object; `Describe` uses the same parser to
 * list requests. Pictures that players send are kept in `_avatars`, and `SendAvatar` looks there
 * before it turns to the portraits on disk. An upload also changes the player in the world, so
 * that other clients learn of the new picture.
 */
#include "server/Site.h"

#include <algorithm>

#include "engine/core/Files.h"

namespace server {

namespace http = boost::beast::http;

namespace {

// The 11 is Beast's notation for HTTP/1.1. No Content-Length is set here.
HttpResponse Reply(http::status status, std::string body = {}, std::string_view type = "text/plain") {
    HttpResponse response(status, 11);
    response.set(http::field::content_type, type);
    response.body() = std::move(body);
    return response;
}

// Cuts off the query: "/check?access_key=1" becomes "/check". Without a question mark, `find`
// returns npos and the whole target stays.
std::string PathOf(const HttpRequest& request) {
    return request.target().substr(0, request.target().find('?'));
}

/// Returns the value of name="..." in the header of a form's part.
std::string Attribute(std::string_view header, const std::string& name) {
    // The leading "; " matters: without it, a search for name=" would also match the end of
    // filename=".
    const std::string begin = "; " + name + "=\"";
    const std::size_t found = header.find(begin);
    if (found == std::string::npos) return {};
    header.remove_prefix(found + begin.size());
    return std::string(header.substr(0, header.find('"')));
}

/// Returns the fields of a multipart form; null for any other body.
Json Form(const HttpRequest& request) {
    constexpr std::string_view BOUNDARY = "boundary=";
    const std::string_view type = request[http::field::content_type];
    const std::size_t found = type.find(BOUNDARY);
    if (!type.starts_with("multipart/form-data") || found == std::string::npos) return {};
    // Everything after "boundary=" is taken, so it has to be the header's last parameter. The line
    // break belongs to the delimiter and therefore not to the value before it. The body gets one
    // in front, so that its first delimiter matches too.
    const std::string boundary = "\r\n--" + std::string(type.substr(found + BOUNDARY.size()));
    const std::string body = "\r\n" + request.body();
    Json form = Json::Object();
    std::size_t part = body.find(boundary);
    while (part != std::string::npos) {
        const std::size_t header = part + boundary.size();
        const std::size_t value = body.find("\r\n\r\n", header);
        part = body.find(boundary, header);
        // No delimiter follows the closing one, so the loop ends here. A last part that was cut
        // off is dropped in the same way.
        if (value == std::string::npos || part == std::string::npos) break;
        const std::string_view text = std::string_view(body).substr(header, value - header);
        const std::string fileName = Attribute(text, "filename");
        form.Set(fileName.empty() ? Attribute(text, "name") : fileName,
                 body.substr(value + 4, part - value - 4));
    }
    return form;
}

// Checks only that the fields are present and names the first missing one. Files are looked up by
// file name, as in "log_data.zip".
HttpResponse TakeReport(const HttpRequest& request, std::initializer_list<std::string_view> fields) {
    const Json form = Form(request);
    for (const std::string_view field : fields) {
        if (!form.Find(field))
            return Reply(http::status::bad_request, "missing field: " + std::string(field));
    }
    return Reply(http::status::ok);
}

}  // namespace

Json Site::Describe(const HttpRequest& request) {
    const std::string task = std::string(request.method_string()) + " " + PathOf(request);
    return Json::Object({{"task", task}, {"body", request.body()}, {"form", Form(request)}});
}

HttpResponse Site::Answer(const HttpRequest& request) {
    const std::string path = PathOf(request);
    // Folders are ignored: "/assets/a/b.png" asks for "b.png".
    const std::string name = path.substr(path.rfind('/') + 1);
    const bool isPost = request.method() == http::verb::post;
    if (path.starts_with("/assets/")) return SendAsset(name);
    if (path.starts_with("/avatars/")) return SendAvatar(Number(Json(name)));
    if (path == "/api/uploadavatar/" && isPost) return TakeAvatar(request);
    if (path == "/unity/logerror/" && isPost) return TakeReport(request, {"player_id", "crc", "message"});
    if (path == "/unity/createjira/" && isPost) {
        return TakeReport(request, {"reporter", "title", "description", "log_data.zip"});
    }
    if (path == "/check") return SendCountry(request);
    return Reply(http::status::not_found);
}

HttpResponse Site::SendAsset(const std::string& name) const {
    const std::filesystem::path path = _world.Files().Find(name);
    // An unknown name and a file that can't be read both end as "not found".
    const auto bytes = path.empty() ? std::nullopt : engine::ReadFile(path);
    if (!bytes) return Reply(http::status::not_found);
    return Reply(http::status::ok, *bytes,
                 path.extension() == ".png" ? "image/png" : "application/octet-stream");
}

HttpResponse Site::SendAvatar(std::int64_t player) const {
    // `_avatars` exists only in memory, so after a restart the portrait from the disk is sent
    // again.
    if (const auto sent = _avatars.find(player); sent != _avatars.end()) {
        return Reply(http::status::ok, sent->second, "image/png");
    }
    const auto portrait = engine::ReadFile(PORTRAITS_FOLDER "/" + std::to_string(player) + ".png");
    return portrait ? Reply(http::status::ok, *portrait, "image/png") : Reply(http::status::not_found);
}

HttpResponse Site::TakeAvatar(const HttpRequest& request) {
    if (!request[http::field::authorization].starts_with("Basic ")) return Reply(http::status::unauthorized);
    const Json form = Form(request);
    // The token decides whose picture this is. `FindPlayer` may fall back to the guest or create a
    // newcomer, so null is rarer than an unknown token.
    Player* player = _world.FindPlayer(Text(At(form, {"token"})));
    if (!player) return Reply(http::status::forbidden);
    // Besides the token, this form contains only one file, which is listed under its file name.
    const auto file =
        std::ranges::find_if(form.Members(), [](const auto& field) { return field.name != "token"; });
    if (file == form.Members().end()) return Reply(http::status::bad_request);
    // The order counts: the picture is in place before clients hear of it, and `ShowMember` copies
    // "av" from the player's data, so it has to follow the change.
    _avatars[player->id] = Text(file->value);
    _world.Change(*player, Nested({"player", "av"}, _world.Now()));
    _world.ShowMember(*player);
    return Reply(http::status::ok);
}

// Without a key the status is still 200; only the body reports the failure.
HttpResponse Site::SendCountry(const HttpRequest& request) {
    const bool hasKey = request.target().find("access_key=") != std::string_view::npos;
    return Reply(http::status::ok, hasKey ? R"({"country_code": "GB"})" : R"({"success": false})",
                 "application/json");
}

}  // namespace server
