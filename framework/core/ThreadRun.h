/*
 * Carries signals between a piece of work and other threads: the work waits and marks its network
 * pauses, while others resume or cancel it. Cancellation and the network flag can be read without
 * the lock; `_sync` guards the resume flag and the debug text.
 */
#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>

#include "framework/core/IThreadRun.h"
#include "framework/core/ThreadActivity.h"

namespace framework {

/// A piece of work on a pooled thread. The object can be kept after the work is done, and then no longer
/// affects the thread.
class ThreadRun final : public IThreadRun {
public:
    explicit ThreadRun(std::shared_ptr<ThreadActivity> activity) : _activity(std::move(activity)) {}

    bool Wait(std::string_view debugInfo) override;
    bool Wait(int milliseconds, std::string_view debugInfo) override;
    void Resume(std::string_view debugInfo) override;
    void Shutdown() override;
    bool IsShutdown() const override { return _cancellation.stop_requested(); }
    std::stop_token CancellationToken() const override { return _cancellation.get_token(); }
    void NetworkRequestWait() override;
    void NetworkRequestResume() override;
    bool IsWaitingForNetwork() const override { return _isWaitingForNetwork; }
    std::string LastDebugInfo() const override;

private:
    // Without a limit, waits until Resume or Shutdown. Returns false only if a shutdown was
    // requested.
    bool Sleep(std::string debugInfo, std::optional<std::chrono::milliseconds> limit);
    void SetDebugInfo(std::string debugInfo);

    // Shared with the thread object, so a run that is kept longer can still use it.
    const std::shared_ptr<ThreadActivity> _activity;
    std::stop_source _cancellation;
    std::atomic<bool> _isWaitingForNetwork{false};
    mutable std::mutex _sync;
    std::condition_variable _resumed;
    bool _isResumed = false;
    std::string _lastDebugInfo = "ThreadRun constructor";
};

}  // namespace framework
