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
    /// There was no complete response, or a download was redirected to an address that can't be used.
    Network,
    /// The server responded with a status other than 2xx.
    Status,
    /// The response is larger than the request allows.
    Size,
};

struct HttpResult {
    bool IsOk() const { return problem == HttpProblem::None; }

    HttpProblem problem = HttpProblem::None;
    /// The HTTP status; 0 if there was no response.
    int status = 0;
    /// The content of the response; empty if it is incomplete or too large. With an error status, it may
    /// explain the error.
    std::string body;
    /// A description of the problem for the log, without secrets.
    std::string error;
};

/// A field of a form. If it has a file name, it is sent as a file.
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
    /// Sent as basic authentication.
    std::optional<HttpLogin> login = std::nullopt;
    /// If set, the request is a POST with these fields as a multipart form, or with an empty body if there
    /// are no fields.
    std::optional<std::vector<HttpField>> form;
    /// The longest time without any data in either direction. The whole transfer may take longer.
    std::chrono::milliseconds timeout = std::chrono::seconds(10);
    /// The maximum number of further attempts after problems that may be temporary, such as a lost connection
    /// or a busy server.
    int retries = 0;
    std::chrono::milliseconds retryDelay = std::chrono::seconds(1);
    /// Called when an attempt has failed and will be repeated, with the failed result and the number of the
    /// retry, counted from 1.
    std::function<void(const HttpResult& failed, int retry)> onRetry;
    std::size_t maxSize = std::size_t{64} << 20;
    /// Whether to write a line to the log for each attempt.
    bool isLogged = false;
};

/// Sends requests to web servers. Use it on the main thread, where the handlers are called, too. Destroying
/// it cancels all pending requests.
class IHttp {
public:
    using Id = std::uint64_t;
    using Handler = std::function<void(HttpResult result)>;

    virtual ~IHttp() = default;

    /// Calls the handler once, after this function has returned. It isn't called if the request is cancelled.
    virtual Id Send(HttpRequest request, Handler onFinish) = 0;
    virtual void Cancel(Id id) = 0;
};

}  // namespace platform
