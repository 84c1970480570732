#pragma once

#include <memory>
#include <unordered_map>

#include "platform/PostToMainThread.h"
#include "platform/http/IHttp.h"

namespace platform {

/// Sends HTTP requests with libcurl. All requests share one thread, which is started by the first one. Trusts
/// the system's certificates. The file that the environment variable SSL_CERT_FILE names replaces the
/// system's certificate file, but certificates in the system's folder stay trusted.
class CurlHttp final : public IHttp {
public:
    explicit CurlHttp(PostToMainThread post);
    ~CurlHttp() override;

    Id Send(HttpRequest request, Handler onFinish) override;
    void Cancel(Id id) override;

private:
    class Worker;
    struct Call {
        Handler onFinish;
        std::function<void(const HttpResult& failed, int retry)> onRetry;
    };
    using Calls = std::unordered_map<Id, Call>;

    static void Finish(Calls& calls, Id id, HttpResult result);
    static void NotifyRetry(const Calls& calls, Id id, const HttpResult& failed, int retry);

    const PostToMainThread _post;
    /// The pending requests. Shared, so that responses that are still queued can check whether this object
    /// still exists.
    const std::shared_ptr<Calls> _calls = std::make_shared<Calls>();
    Id _lastId = 0;
    std::unique_ptr<Worker> _worker;
};

}  // namespace platform
