#pragma once

#include <memory>
#include <unordered_map>

#include "platform/PostToMainThread.h"
#include "platform/http/IHttp.h"

namespace platform {

/// Requests over libcurl. All of them share one thread, which starts with the first. Certificates are those
/// of the system, or of the file that SSL_CERT_FILE names.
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
    static void TellOfRetry(const Calls& calls, Id id, const HttpResult& failed, int retry);

    const PostToMainThread _post;
    /// Answers that are still queued when this ends find it gone.
    const std::shared_ptr<Calls> _calls = std::make_shared<Calls>();
    Id _lastId = 0;
    std::unique_ptr<Worker> _worker;
};

}  // namespace platform
