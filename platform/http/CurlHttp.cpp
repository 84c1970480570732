/*
 * Runs HTTP requests on one worker thread with a curl multi handle and hands the results to the
 * main thread. `Send` keeps the callbacks in `_calls` and queues the request; the worker makes a
 * `Try` for each attempt and repeats temporary failures itself. Its loop takes over changes,
 * starts or times out attempts, waits for the network or a wake-up, and finishes what is done.
 * `_sync` guards what both threads touch, while `_transfers` belongs to the worker. Callbacks are
 * looked up by id on the main thread, so results that arrive after `Cancel` find none.
 */
#include "platform/http/CurlHttp.h"

#include <curl/curl.h>
#include <signal.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <list>
#include <mutex>
#include <thread>

#include "engine/core/Log.h"

namespace platform {
namespace {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

constexpr long MAX_REDIRECTS = 5;
// Limits a single wait in `Run`, also when there are no transfers. New requests don't have to wait
// for it, since `Order` wakes the thread.
constexpr milliseconds LONGEST_SLEEP = std::chrono::seconds(10);

// Statuses after which the same request may succeed later. Others, such as 404, are final.
bool IsTemporary(int status) {
    constexpr std::array TEMPORARY = {408, 429, 500, 502, 503, 504};
    return std::ranges::find(TEMPORARY, status) != TEMPORARY.end();
}

// Lists the exceptions: a code that isn't named here, such as a timeout, counts as temporary.
bool IsTemporary(CURLcode code) {
    constexpr std::array PERMANENT = {CURLE_UNSUPPORTED_PROTOCOL, CURLE_URL_MALFORMAT,
                                      CURLE_PEER_FAILED_VERIFICATION, CURLE_SSL_CACERT_BADFILE,
                                      CURLE_TOO_MANY_REDIRECTS};
    return std::ranges::find(PERMANENT, code) == PERMANENT.end();
}

/// Removes the login, the query and the fragment, since they may contain secrets.
std::string WithoutSecrets(const std::string& url) {
    const std::size_t scheme = url.find("://");
    if (scheme == std::string::npos) return "invalid address";
    const std::size_t start = scheme + 3;
    const std::size_t login = url.substr(0, url.find_first_of("/?#", start)).find_last_of('@');
    const std::size_t host = login == std::string::npos ? start : login + 1;
    return url.substr(0, start) + url.substr(host, url.find_first_of("?#", host) - host);
}

// Takes the freeing function as a template argument, so the smart pointers below don't have to
// store it.
template <auto FREE>
struct Freeing {
    void operator()(auto* object) const { FREE(object); }
};
using Easy = std::unique_ptr<CURL, Freeing<curl_easy_cleanup>>;
using Form = std::unique_ptr<curl_mime, Freeing<curl_mime_free>>;
using Headers = std::unique_ptr<curl_slist, Freeing<curl_slist_free_all>>;

void AddHeader(Headers& headers, const std::string& line) {
    // `curl_slist_append` returns the head of the list, which is the old pointer unless the list
    // was empty. Without `release`, `reset` would free the list that it is about to keep. On
    // failure it returns null, and the old list stays as it was.
    if (curl_slist* const longer = curl_slist_append(headers.get(), line.c_str())) {
        (void)headers.release();
        headers.reset(longer);
    }
}

/// One attempt at a request.
class Try {
public:
    Try(CURLM* multi, const HttpRequest& request)
        : _multi(multi), _request(request), _easy(curl_easy_init()), _start(Clock::now()), _lastMove(_start) {
        // Lets `FinishDone` find the attempt that belongs to a finished curl handle.
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_ERRORBUFFER, _error);
        Set(CURLOPT_WRITEFUNCTION, &Try::OnData);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(request.timeout.count()));
        Set(CURLOPT_NOSIGNAL, 1L);
        // Otherwise a cancelled request would wait until its host name has been looked up, and block all
        // other requests.
        Set(CURLOPT_QUICK_EXIT, 1L);
        if (const char* const certificates = std::getenv("SSL_CERT_FILE")) Set(CURLOPT_CAINFO, certificates);
        SetProtocols();
        SetHeaders();
        if (request.login) SetLogin(*request.login);
        if (request.form) SetForm(*request.form);
        // Comes last, so that the handle has all its options when the multi handle takes it over.
        curl_multi_add_handle(_multi, _easy.get());
    }
    // The handle must leave the multi handle before it is cleaned up, which happens after this
    // body, when the members are destroyed.
    ~Try() { curl_multi_remove_handle(_multi, _easy.get()); }
    Try(const Try&) = delete;
    Try& operator=(const Try&) = delete;

    /// Returns when this attempt times out if no more data is transferred.
    Clock::time_point Deadline(Clock::time_point now) {
        const curl_off_t moved = Info<curl_off_t>(CURLINFO_SIZE_DOWNLOAD_T) +
                                 Info<curl_off_t>(CURLINFO_SIZE_UPLOAD_T) + Info<long>(CURLINFO_HEADER_SIZE);
        // Any change of the sum counts as movement, and the time limit starts again when it is
        // noticed. With a timeout of 10 s, an attempt without any data ends 10 s after its start;
        // data noticed after 9 s moves that to 19 s.
        if (std::exchange(_moved, moved) != moved) _lastMove = now;
        return _lastMove + _request.timeout;
    }

    HttpResult Result(CURLcode code) {
        HttpResult result;
        result.status = static_cast<int>(Info<long>(CURLINFO_RESPONSE_CODE));
        // Must be checked before `code`: `OnData` stops a response that is too large by making
        // curl fail, which would otherwise be reported as a network problem.
        if (_isTooLarge) {
            result.problem = HttpProblem::Size;
            result.error = "the response is larger than " + std::to_string(_request.maxSize) + " bytes";
        } else if (code != CURLE_OK) {
            result.problem = HttpProblem::Network;
            // The buffer holds the more detailed message, but curl doesn't fill it for every
            // error. It is also empty if `Advance` has ended the attempt.
            result.error = *_error ? _error : curl_easy_strerror(code);
        } else {
            result.body = std::move(_body);
            if (result.status < 200 || result.status > 299) {
                result.problem = HttpProblem::Status;
                result.error = "the server responded with status " + std::to_string(result.status);
            }
        }
        if (_request.isLogged) Log(result);
        return result;
    }

private:
    // `curl_easy_setopt` is variadic and converts nothing, so `value` must have exactly the type
    // that the option expects. Numbers must be long, hence `1L` and the casts.
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(_easy.get(), option, value);
    }
    // `T` must be the type that curl writes for `info`, since it gets only an address. The value
    // stays 0 if curl has none.
    template <class T>
    T Info(CURLINFO info) const {
        T value = 0;
        curl_easy_getinfo(_easy.get(), info, &value);
        return value;
    }

    /// Only downloads may be redirected, because a form can contain a login. Secure requests are never
    /// redirected to insecure addresses.
    void SetProtocols() {
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, _request.url.starts_with("https:") ? "https" : "http,https");
        Set(CURLOPT_FOLLOWLOCATION, _request.form ? 0L : 1L);
        Set(CURLOPT_MAXREDIRS, MAX_REDIRECTS);
    }
    void SetLogin(const HttpLogin& login) {
        Set(CURLOPT_HTTPAUTH, static_cast<long>(CURLAUTH_BASIC));
        Set(CURLOPT_USERNAME, login.user.c_str());
        Set(CURLOPT_PASSWORD, login.password.c_str());
    }
    void SetHeaders() {
        for (const auto& [name, value] : _request.headers) AddHeader(_headers, name + ": " + value);
        // Turns off the "Expect" header: servers that don't support it would delay the request by a second.
        if (_request.form) AddHeader(_headers, "Expect:");
        Set(CURLOPT_HTTPHEADER, _headers.get());
    }
    void SetForm(const std::vector<HttpField>& fields) {
        if (fields.empty()) {
            // Makes the request a POST with an empty body. Without any body option, curl would
            // send a GET.
            Set(CURLOPT_POSTFIELDS, "");
            return;
        }
        _form.reset(curl_mime_init(_easy.get()));
        for (const HttpField& field : fields) {
            curl_mimepart* const part = curl_mime_addpart(_form.get());
            curl_mime_name(part, field.name.c_str());
            // The size is passed along because the value may be the content of a file and contain
            // zero bytes. Curl copies the data.
            curl_mime_data(part, field.value.data(), field.value.size());
            if (!field.fileName.empty()) curl_mime_filename(part, field.fileName.c_str());
        }
        Set(CURLOPT_MIMEPOST, _form.get());
    }

    static std::size_t OnData(const char* data, std::size_t, std::size_t size, void* self) {
        Try& attempt = *static_cast<Try*>(self);
        // The body never exceeds the limit, so the subtraction can't wrap around. With a limit of
        // 100 and 90 bytes received, 10 more are accepted and 11 are refused.
        attempt._isTooLarge = size > attempt._request.maxSize - attempt._body.size();
        // Returning another number than `size` makes curl abort the transfer.
        if (attempt._isTooLarge) return 0;
        attempt._body.append(data, size);
        return size;
    }

    void Log(const HttpResult& result) const {
        const auto took = std::chrono::duration_cast<milliseconds>(Clock::now() - _start);
        engine::log::Info((_request.form ? "POST " : "GET ") + WithoutSecrets(_request.url) + ": " +
                          (result.IsOk() ? std::to_string(result.body.size()) + " bytes" : result.error) +
                          " in " + std::to_string(took.count()) + " ms");
    }

    CURLM* const _multi;
    // Belongs to the `Transfer` that owns this attempt, and must outlive it.
    const HttpRequest& _request;
    // Declared before the handle, so that it is freed after it: curl uses this list without
    // copying it.
    Headers _headers;
    const Easy _easy;
    // Declared after the handle that it belongs to, so that it is freed first.
    Form _form;
    char _error[CURL_ERROR_SIZE] = "";
    std::string _body;
    bool _isTooLarge = false;
    const Clock::time_point _start;
    Clock::time_point _lastMove;
    curl_off_t _moved = 0;
};

}  // namespace

class CurlHttp::Worker {
public:
    /// Called on the worker's thread after each attempt. `retry` is the number of the coming retry, or 0 if
    /// the request is finished.
    using Listener = std::function<void(Id id, HttpResult result, int retry)>;

    explicit Worker(Listener listener) : _listener(std::move(listener)), _thread([this] { Run(); }) {}
    // Ends pending requests without calling the listener for them. The join comes first, so the
    // thread never sees destroyed members.
    ~Worker() {
        Order([&] { _isEnding = true; });
        _thread.join();
    }

    void Send(Id id, HttpRequest request) {
        Order([&] { _sent.emplace_back(id, std::move(request)); });
    }
    void Cancel(Id id) {
        Order([&] { _cancelled.push_back(id); });
    }

private:
    struct Transfer {
        Transfer(Id i, HttpRequest r) : id(i), request(std::move(r)) {}

        const Id id;
        const HttpRequest request;
        int retry = 0;
        Clock::time_point next;
        /// Null while the request is waiting for its next attempt.
        std::unique_ptr<Try> current;
    };

    // Makes a change under the lock and wakes the worker from its poll. Before `Run` has set
    // `_multi` there is nothing to wake: the change is found by `TakeRequests` before the first
    // poll.
    template <class Change>
    void Order(Change&& change) {
        const std::lock_guard lock(_sync);
        change();
        if (_multi) curl_multi_wakeup(_multi);
    }

    void Run() {
        // Block SIGPIPE: OpenSSL triggers it by writing to a connection that the server has closed, and it
        // would end the program.
        sigset_t brokenPipe;
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

        curl_global_init(CURL_GLOBAL_DEFAULT);
        SetMulti(curl_multi_init());
        while (TakeRequests()) {
            // Rounded up, since rounding down would end the poll just before the due time and make
            // the loop spin. A due time in the past becomes 0.
            const auto sleep = std::chrono::ceil<milliseconds>(Advance() - Clock::now());
            curl_multi_poll(_multi, nullptr, 0,
                            static_cast<int>(std::clamp(sleep, milliseconds(0), LONGEST_SLEEP).count()),
                            nullptr);
            int running = 0;
            curl_multi_perform(_multi, &running);
            FinishDone();
        }
        // Attempts remove themselves from the multi handle, so they must be deleted while it
        // exists.
        _transfers.clear();
        CURLM* const multi = _multi;
        // Hides the handle from `Order` before it is cleaned up, so that no other thread can wake
        // a deleted one.
        SetMulti(nullptr);
        curl_multi_cleanup(multi);
    }

    void SetMulti(CURLM* multi) {
        const std::lock_guard lock(_sync);
        _multi = multi;
    }

    /// Adds new requests and removes cancelled ones. Returns false when the worker should end.
    bool TakeRequests() {
        const std::lock_guard lock(_sync);
        // New requests are added before the cancelled ones are removed, so a request that was sent
        // and cancelled between two rounds never starts. Splicing moves the list nodes themselves,
        // and the transfers keep their addresses, which the references in `Try` rely on.
        _transfers.splice(_transfers.end(), _sent);
        for (const Id id : _cancelled)
            _transfers.remove_if([&](const Transfer& transfer) { return transfer.id == id; });
        _cancelled.clear();
        return !_isEnding;
    }

    /// Starts the attempts that are due and ends those that have timed out. Returns when to call this again.
    Clock::time_point Advance() {
        const Clock::time_point now = Clock::now();
        Clock::time_point next = now + LONGEST_SLEEP;
        for (auto place = _transfers.begin(); place != _transfers.end();) {
            // Steps on before the transfer is handled, because `Finish` may delete it.
            Transfer& transfer = *place++;
            if (!transfer.current && transfer.next <= now)
                transfer.current = std::make_unique<Try>(_multi, transfer.request);
            const Clock::time_point due = transfer.current ? transfer.current->Deadline(now) : transfer.next;
            if (due > now) {
                next = std::min(next, due);
            } else {
                // There is always an attempt here: a waiting transfer that is due has just got
                // one, and one that isn't due has a time after `now`.
                Finish(transfer, CURLE_OPERATION_TIMEDOUT);
                // The request may have to be tried again, so call this again at once to find out when.
                next = now;
            }
        }
        return next;
    }

    void FinishDone() {
        int left = 0;
        while (const CURLMsg* const message = curl_multi_info_read(_multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Copy the result: `message` becomes invalid when the attempt is deleted.
            const CURLcode code = message->data.result;
            void* attempt = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &attempt);
            // Waiting transfers have a null attempt and so never match.
            const auto transfer = std::ranges::find_if(
                _transfers, [&](const Transfer& known) { return known.current.get() == attempt; });
            if (transfer != _transfers.end()) Finish(*transfer, code);
        }
    }

    void Finish(Transfer& transfer, CURLcode code) {
        // Reads from the curl handle, so it must come before the attempt is deleted.
        HttpResult result = transfer.current->Result(code);
        transfer.current.reset();
        const bool isTemporary =
            result.problem == HttpProblem::Network ? IsTemporary(code) : IsTemporary(result.status);
        const Id id = transfer.id;
        // With `retries` at 2 and only temporary failures, the listener gets 1, 2 and then 0 for
        // the final result.
        if (!result.IsOk() && isTemporary && transfer.retry < transfer.request.retries) {
            transfer.next = Clock::now() + transfer.request.retryDelay;
            return _listener(id, std::move(result), ++transfer.retry);
        }
        // Deletes `transfer`, which is why the id was copied. Comparing addresses finds exactly
        // this one.
        _transfers.remove_if([&](const Transfer& known) { return &known == &transfer; });
        _listener(id, std::move(result), 0);
    }

    const Listener _listener;

    std::mutex _sync;
    bool _isEnding = false;
    /// Changed only by the worker's thread.
    CURLM* _multi = nullptr;
    std::list<Transfer> _sent;
    std::vector<Id> _cancelled;

    /// Used only by the worker's thread.
    std::list<Transfer> _transfers;
    // Declared last, because the thread uses all members above.
    std::thread _thread;
};

CurlHttp::CurlHttp(PostToMainThread post) : _post(std::move(post)) {}

// Defined here because `Worker` is incomplete in the header. `_worker` is destroyed first and
// joins its thread; then `_calls` goes, and results still queued for the main thread find it
// expired.
CurlHttp::~CurlHttp() = default;

IHttp::Id CurlHttp::Send(HttpRequest request, Handler onFinish) {
    if (!_worker) {
        _worker = std::make_unique<Worker>([post = _post, calls = std::weak_ptr(_calls)](
                                               Id id, HttpResult result, int retry) {
            // Captures the map weakly instead of `this`, which may be gone when the call runs. The
            // shared result spares copying the body whenever the posted function is copied.
            post([calls, id, retry, result = std::make_shared<HttpResult>(std::move(result))] {
                const std::shared_ptr<Calls> open = calls.lock();
                if (!open) return;
                retry > 0 ? NotifyRetry(*open, id, *result, retry) : Finish(*open, id, std::move(*result));
            });
        });
    }
    const Id id = ++_lastId;
    // Takes `onRetry` out of the request, so that the worker's thread never holds or destroys the
    // caller's callback.
    _calls->emplace(id, Call{std::move(onFinish), std::exchange(request.onRetry, nullptr)});
    _worker->Send(id, std::move(request));
    return id;
}

void CurlHttp::Cancel(Id id) {
    // Ids that are unknown or already finished are ignored. A call that is found also proves that
    // `_worker` exists, since only `Send` adds calls.
    if (_calls->erase(id) > 0) _worker->Cancel(id);
}

void CurlHttp::Finish(Calls& calls, Id id, HttpResult result) {
    // Taken out of the map before the handler runs, so the handler can send or cancel requests
    // without touching its own entry. Nothing is found if the request was cancelled while its
    // result was queued.
    const auto call = calls.extract(id);
    if (call && call.mapped().onFinish) call.mapped().onFinish(std::move(result));
}

void CurlHttp::NotifyRetry(const Calls& calls, Id id, const HttpResult& failed, int retry) {
    const auto call = calls.find(id);
    if (call == calls.end() || !call->second.onRetry) return;
    // Copy the callback, since it may cancel the request and so delete the original.
    const auto onRetry = call->second.onRetry;
    onRetry(failed, retry);
}

}  // namespace platform
