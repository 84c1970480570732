/*
 * Turns captured events and errors from the engine's log into JSON files, one folder for each run,
 * and posts them one at a time. `Add` queues an event under `_sync`; a worker thread filters it,
 * writes the file and asks the main thread to call `SendNext`. Sending looks only at the disk, so
 * events left by earlier runs go the same way as new ones. An event's file is deleted only after a
 * successful response. The session file says "crashed" from the start until `Close` rewrites it,
 * so a run that dies in between keeps that status.
 */
#include "platform/crashes/HostCrashReporter.h"

#include <algorithm>
#include <chrono>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "platform/http/IHttp.h"

namespace platform {
namespace fs = std::filesystem;
using engine::Json;

namespace {

constexpr std::string_view EVENT_EXTENSION = ".json";
constexpr std::string_view SESSION = "session.json";

std::string_view NameOf(std::optional<CrashEvent::Level> level) {
    constexpr std::string_view NAMES[] = {"debug", "info", "warning", "error", "fatal"};
    return level ? NAMES[static_cast<int>(*level)] : "";
}

Json ToJson(const std::map<std::string, std::string>& texts) {
    Json json = Json::Object();
    for (const auto& [name, text] : texts) json.Set(name, text);
    return json;
}

// Sorts by path, since directory iteration has no defined order. The order is that of text, so
// 10.json comes before 2.json. A folder that can't be opened gives an empty list.
std::vector<fs::path> List(const fs::path& folder) {
    std::error_code ignored;
    std::vector<fs::path> entries;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        entries.push_back(entry.path());
    std::ranges::sort(entries);
    return entries;
}

// Names the folder of a run. The number grows with time, so a sorted list has the oldest run first
// unless the clock was set back.
std::string Now() {
    return std::to_string(std::chrono::system_clock::now().time_since_epoch().count());
}

}  // namespace

HostCrashReporter::HostCrashReporter(engine::Engine& engine) : _engine(engine) {
    _engine.Provide<ICrashReporter>(*this);
}

HostCrashReporter::~HostCrashReporter() {
    _engine.Withdraw<ICrashReporter>();
    // Joins the thread, which uses the members and so must end before they are destroyed.
    Close();
}

void HostCrashReporter::Start(CrashReporterOptions options) {
    // A joinable thread means that the reporter is already running.
    if (_thread.joinable()) return;
    _options = std::move(options);
    _run = _options.folder / "crashes" / Now();
    for (const auto& [name, bytes] : _options.attachments) engine::WriteFile(_run / name, bytes);
    // The run counts as a crash unless `Close` changes this.
    WriteSession("crashed");
    {
        // This must happen before the thread starts: `Work` returns at once if it finds the
        // reporter closed and the queue empty.
        const std::lock_guard lock(_sync);
        _isOpen = true;
    }
    _thread = std::thread(&HostCrashReporter::Work, this);
    const auto listen = [this](const engine::log::Message& message) { OnEngineMessage(message); };
    _mainThreadListener = engine::log::AddMainThreadListener(listen);
    _otherThreadsListener = engine::log::AddOtherThreadsListener(listen);
    // Sends what earlier runs have left, including their session files.
    SendNext();
}

void HostCrashReporter::Capture(CrashEvent event) {
    Add({std::move(event), engine::CallStack::Capture()});
}

void HostCrashReporter::Close() {
    if (!_thread.joinable()) return;
    engine::log::RemoveListener(_otherThreadsListener);
    engine::log::RemoveListener(_mainThreadListener);
    {
        // From here on `Add` drops events, while `Work` still saves those in the queue before it
        // returns.
        const std::lock_guard lock(_sync);
        _isOpen = false;
    }
    _changed.notify_all();
    _thread.join();
    // Written after the join, so a run that dies while saving its last events still counts as
    // crashed.
    WriteSession("exited");
}

void HostCrashReporter::OnEngineMessage(const engine::log::Message& message) {
    using engine::LogKind;
    if (message.kind == LogKind::Log || message.kind == LogKind::Warning) return;
    const bool isException = message.kind == LogKind::Exception;
    CrashEvent event;
    event.level = isException ? CrashEvent::Level::Fatal : CrashEvent::Level::Error;
    event.message = message.text;
    // "IOError: disk full" gives "IOError". Without ": ", `find` returns npos and the whole text
    // becomes the type.
    event.exceptionType = isException ? message.text.substr(0, message.text.find(": ")) : LOGGED_ERROR;
    Add({std::move(event), message.stack});
}

void HostCrashReporter::Add(Captured captured) {
    const std::lock_guard lock(_sync);
    if (!_isOpen) return;
    _queue.push_back(std::move(captured));
    _changed.notify_all();
}

void HostCrashReporter::Work() {
    std::unique_lock lock(_sync);
    while (true) {
        _changed.wait(lock, [this] { return !_isOpen || !_queue.empty(); });
        // After the wait, an empty queue can only mean that the reporter was closed.
        if (_queue.empty()) return;
        Captured next = std::move(_queue.front());
        _queue.pop_front();
        // Saving without the lock keeps `Capture` from waiting for the disk, and lets `beforeSend`
        // capture events without a deadlock.
        lock.unlock();
        FilterAndSave(std::move(next));
        lock.lock();
    }
}

void HostCrashReporter::FilterAndSave(Captured captured) {
    CrashEvent& event = captured.event;
    if (_options.beforeSend && !_options.beforeSend(event)) return;
    const Json json = Json::Object({{"type", "event"},
                                    {"level", NameOf(event.level)},
                                    {"message", event.message},
                                    {"exception", event.exceptionType},
                                    {"fingerprint", event.fingerprint},
                                    {"user", event.userId},
                                    {"release", event.release},
                                    {"environment", event.environment},
                                    {"server", event.serverName},
                                    {"stack", captured.stack.ToText()},
                                    {"tags", ToJson(event.tags)},
                                    {"extra", ToJson(event.extra)}});
    // Only the worker thread counts, and only after the filter, so dropped events use no number:
    // the first saved event is 1.json.
    engine::WriteFile(_run / (std::to_string(++_eventCount) + std::string(EVENT_EXTENSION)), json.Write());
    _engine.Post([weak = std::weak_ptr(_self)] {
        if (const auto self = weak.lock()) (*self)->SendNext();
    });
}

void HostCrashReporter::WriteSession(std::string_view status) const {
    engine::WriteFile(_run / SESSION, Json::Object({{"type", "session"}, {"status", status}}).Write());
}

void HostCrashReporter::SendNext() {
    // A call during a request can be ignored, since a successful response calls this again and
    // searches the disk anew.
    if (_isSending || _options.address.empty() || !_engine.Find<IHttp>()) return;
    if (const fs::path event = ChooseEvent(); !event.empty()) Post(event);
}

// Returns the first event of the oldest run, or an empty path if there is nothing to send. An
// older run's folder is deleted once it has no events left: with 1.json, session.json and log.txt,
// that is in the search after two successful posts. This run's folder stays, as its attachments
// are still needed.
fs::path HostCrashReporter::ChooseEvent() const {
    for (const fs::path& run : List(_run.parent_path())) {
        for (const fs::path& file : List(run)) {
            // Don't send the session file of this run yet: its result isn't known.
            const bool isOpen = run == _run && file.filename() == SESSION;
            if (file.extension() == EVENT_EXTENSION && !isOpen) return file;
        }
        std::error_code ignored;
        if (run != _run) fs::remove_all(run, ignored);
    }
    return {};
}

void HostCrashReporter::Post(const fs::path& event) {
    std::vector<HttpField> form{
        {.name = "event", .value = engine::ReadFile(event).value_or(""), .fileName = {}}};
    // Attachments come from the event's own folder, so an event of an earlier run is sent with the
    // files of that run.
    for (const fs::path& file : List(event.parent_path())) {
        if (file.extension() == EVENT_EXTENSION) continue;
        form.push_back(
            {.name = "files", .value = engine::ReadFile(file).value_or(""), .fileName = file.filename()});
    }
    _isSending = true;
    _engine.Get<IHttp>().Send({.url = _options.address, .headers = {}, .form = std::move(form)},
                              [weak = std::weak_ptr(_self), event](const HttpResult& result) {
                                  const auto self = weak.lock();
                                  if (!self) return;
                                  (*self)->_isSending = false;
                                  // If sending fails, the event is sent again when there is a new one, or in
                                  // the next run.
                                  std::error_code ignored;
                                  // Continues only if the file is really gone. Otherwise
                                  // `ChooseEvent` would pick it again and the same event would be
                                  // posted endlessly.
                                  if (result.IsOk() && fs::remove(event, ignored)) (*self)->SendNext();
                              });
}

}  // namespace platform
