#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/core/CallStack.h"
#include "platform/crashes/ICrashReporter.h"

namespace engine {
class Engine;
namespace log {
struct Message;
}
}  // namespace engine

namespace platform {

/// Saves events as files, with one folder for each run. Posts them over HTTP when it starts and whenever
/// there is a new event. Registered with the engine as `ICrashReporter` while it exists.
class HostCrashReporter final : public ICrashReporter {
public:
    explicit HostCrashReporter(engine::Engine& engine);
    ~HostCrashReporter() override;
    HostCrashReporter(const HostCrashReporter&) = delete;
    HostCrashReporter& operator=(const HostCrashReporter&) = delete;

    void Start(CrashReporterOptions options) override;
    void Capture(CrashEvent event) override;
    void Close() override;

private:
    struct Captured {
        CrashEvent event;
        engine::CallStack stack;
    };

    void OnEngineMessage(const engine::log::Message& message);
    void Add(Captured captured);
    void Work();
    void FilterAndSave(Captured captured);
    void WriteSession(std::string_view status) const;
    /// This function and the ones below must be called on the main thread.
    void SendNext();
    std::filesystem::path ChooseEvent() const;
    void Post(const std::filesystem::path& event);

    engine::Engine& _engine;
    CrashReporterOptions _options;
    std::filesystem::path _run;
    int _mainThreadListener = 0;
    int _otherThreadsListener = 0;
    int _eventCount = 0;
    bool _isSending = false;

    std::mutex _sync;
    std::condition_variable _changed;
    std::deque<Captured> _queue;
    /// True between `Start` and `Close`; otherwise events are dropped.
    bool _isOpen = false;
    std::thread _thread;
    /// Expires with this object, so that later HTTP responses and posted calls are ignored.
    std::shared_ptr<HostCrashReporter*> _self = std::make_shared<HostCrashReporter*>(this);
};

}  // namespace platform
