/*
 * Accepts delayed calls from the main thread or others and has a coroutine runner make them, which
 * `Initialize` must supply first.
 */
#pragma once

#include "framework/core/ICallDelayer.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/IDispatcher.h"
#include "framework/core/ILogger.h"
#include "framework/core/IMainThreadChecker.h"

namespace framework {

class CallDelayer final : public ICallDelayer {
public:
    CallDelayer(const IMainThreadChecker& mainThreadChecker, IDispatcher& dispatcher, ILogger& logger)
        : _mainThreadChecker(mainThreadChecker), _dispatcher(dispatcher), _logger(logger) {}

    /// Sets the component that makes the calls. Without one, delayed calls are dropped.
    void Initialize(const engine::Ref<ICoroutineRunner>& coroutineRunner) {
        _coroutineRunner = coroutineRunner;
    }

    bool TryToDelayCall(int delayInMilliseconds, std::function<void()> actionToCall) override;
    bool TryToDelayCallFrames(int frames, std::function<void()> actionToCall) override;

private:
    // Both public methods end here. It is a template because waits in seconds and in frames are
    // different types, and its body is in the .cpp file, so it can be instantiated only there.
    template <class Condition>
    bool TryToStart(Condition wait, std::function<void()> actionToCall);
    bool Refuse(std::string_view reason);

    // The three references aren't owned; their objects must outlive the delayer.
    const IMainThreadChecker& _mainThreadChecker;
    IDispatcher& _dispatcher;
    ILogger& _logger;
    // Empty until `Initialize`. `TryToStart` reads it only on the main thread.
    engine::Ref<ICoroutineRunner> _coroutineRunner;
};

}  // namespace framework
