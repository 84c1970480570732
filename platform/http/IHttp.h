#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace platform {

enum class HttpProblem {
    None,
    /// No answer, or not all of it.
    Network,
    /// The server answered that it can't or won't.
    Status,
    /// The answer is larger than the request allows.
    Size,
};

struct HttpResult {
    bool IsOk() const { return problem == HttpProblem::None; }

    HttpProblem problem = HttpProblem::None;
    /// 0 when no answer came.
    int status = 0;
    /// The server may also explain a refusal here.
    std::string body;
    /// For the log: what went wrong, without anything secret.
    std::string error;
};

/// A field of a form; with a file name it travels as a file.
struct HttpField {
    std::string name;
    std::string value;
    std::string fileName;
};

struct HttpLogin {
    std::string user;
    std::string password;
};

struct HttpRequest {
    /// http or https.
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers;
    /// Goes along as basic authentication.
    std::optional<HttpLogin> login = std::nullopt;
    /// Makes it a POST, with these fields as a multipart form or, without any, with no body.
    std::optional<std::vector<HttpField>> form;
    /// How long nothing may come or go; a slow line has all the time that it needs.
    std::chrono::milliseconds timeout = std::chrono::seconds(10);
    /// Further tries where another one may help: after a lost connection or from a busy server.
    int retries = 0;
    std::chrono::milliseconds retryDelay = std::chrono::seconds(1);
    /// Before each of them, with what happened and its number, from 1 on.
    std::function<void(const HttpResult& failed, int retry)> onRetry;
    std::size_t maxSize = std::size_t{64} << 20;
    /// Each try leaves a line in the log.
    bool isLogged = false;
};

/// Asks web servers; used on the main thread, where the answers arrive too. Destroying it drops what is
/// under way.
class IHttp {
public:
    using Id = std::uint64_t;
    using Handler = std::function<void(HttpResult result)>;

    virtual ~IHttp() = default;

    /// The handler is called once, later, unless the request is cancelled.
    virtual Id Send(HttpRequest request, Handler onFinish) = 0;
    virtual void Cancel(Id id) = 0;
};

}  // namespace platform
