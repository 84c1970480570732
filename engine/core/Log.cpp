/*
 * Turns log calls into messages and hands them to the standard error stream and to listeners, on
 * the thread that logged. Dispatch calls listeners from a copy of the list and without holding the
 * lock, so a listener may itself log, or add and remove listeners. Each running call is recorded
 * between Enter and Leave, which lets RemoveListener wait for the calls on other threads. One
 * shared state holds the list, the running calls and the settings.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstdio>
#include <memory>
#include <mutex>
#include <thread>
#include <typeinfo>
#include <vector>

#include "engine/core/Ref.h"

namespace engine::log {
namespace {

struct Subscription {
    int id;
    bool mainThread;
    // Shared, so that a copied list keeps the function alive if it is removed during its own call.
    std::shared_ptr<const Listener> listener;
};

/// A running call of a listener.
struct Call {
    int id;
    std::thread::id thread;

    bool operator==(const Call&) const = default;
};

struct State {
    // Guards the subscriptions, the calls and `lastId`. The atomic members are read without it.
    std::mutex mutex;
    std::vector<Subscription> subscriptions;
    std::vector<Call> calls;
    std::condition_variable callEnded;
    int lastId = 0;
    std::atomic<bool> echo{true};
    std::atomic<std::thread::id> mainThread{};
};

/// Never destroyed: threads that outlive the program's static objects may still log.
State& GetState() {
    static State& state = *new State;
    return state;
}

const char* Label(LogKind kind) {
    switch (kind) {
        case LogKind::Error:
            return "error";
        case LogKind::Assert:
            return "assert";
        case LogKind::Warning:
            return "warning";
        case LogKind::Log:
            return "info";
        case LogKind::Exception:
            return "exception";
    }
    return "?";
}

int Subscribe(bool mainThread, Listener listener) {
    State& state = GetState();
    const std::lock_guard lock(state.mutex);
    state.subscriptions.push_back(
        {++state.lastId, mainThread, std::make_shared<const Listener>(std::move(listener))});
    return state.lastId;
}

void Echo(const Message& message) {
    const std::string context = message.context.empty() ? "" : " [" + message.context + "]";
    std::fprintf(stderr, "%s: %s%s\n", Label(message.kind), message.text.c_str(), context.c_str());
}

/// Registers a call that is about to begin. Returns false if the listener has been removed meanwhile.
bool Enter(const Call& call) {
    State& state = GetState();
    const std::lock_guard lock(state.mutex);
    if (std::ranges::find(state.subscriptions, call.id, &Subscription::id) == state.subscriptions.end())
        return false;
    state.calls.push_back(call);
    return true;
}

void Leave(const Call* call) {
    State& state = GetState();
    const std::lock_guard lock(state.mutex);
    // Nested calls of a listener on one thread have equal entries, so it doesn't matter which one
    // is erased.
    state.calls.erase(std::ranges::find(state.calls, *call));
    state.callEnded.notify_all();
}

void Dispatch(const Message& message) {
    State& state = GetState();
    if (state.echo) Echo(message);
    std::vector<Subscription> subscriptions;
    {
        const std::lock_guard lock(state.mutex);
        subscriptions = state.subscriptions;
    }
    const bool onMain = IsMainThread();
    for (const Subscription& s : subscriptions) {
        const Call call{s.id, std::this_thread::get_id()};
        // The listener may have been removed since the list was copied, so Enter looks again under
        // the lock.
        if (s.mainThread != onMain || !Enter(call)) continue;
        // Calls Leave even if the listener throws; otherwise RemoveListener on another thread
        // would wait for this call for ever.
        const std::unique_ptr<const Call, decltype(&Leave)> end(&call, Leave);
        (*s.listener)(message);
    }
}

}  // namespace

void Write(LogKind kind, std::string_view text, const Object* context) {
    Dispatch({kind, std::string(text), context ? context->Path() : "",
              kind == LogKind::Log ? CallStack() : CallStack::Capture()});
}

void Info(std::string_view text, const Object* context) {
    Write(LogKind::Log, text, context);
}
void Warning(std::string_view text, const Object* context) {
    Write(LogKind::Warning, text, context);
}
void Error(std::string_view text, const Object* context) {
    Write(LogKind::Error, text, context);
}

void Exception(const std::exception_ptr& failure, std::string_view during, const Object* context) {
    std::string place(during);
    // With `during` as "Update" and a path of "Menu.Play", this gives "Update at Menu.Play".
    if (context) place += " at " + context->Path();
    Dispatch({LogKind::Exception, Describe(failure), std::move(place), FindStack(failure)});
}

// `failure` must not be null, because there would be nothing to rethrow. Catching by reference
// keeps the exception's real type, which `typeid` then names.
std::string Describe(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& e) {
        return TypeName(typeid(e)) + ": " + e.what();
    } catch (...) {
        return "an unknown exception";
    }
}

CallStack FindStack(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const MissingObject& e) {
        return e.Stack();
    } catch (...) {
        // Other exceptions don't record where they were thrown.
    }
    return CallStack::Capture();
}

int AddMainThreadListener(Listener listener) {
    return Subscribe(true, std::move(listener));
}
int AddOtherThreadsListener(Listener listener) {
    return Subscribe(false, std::move(listener));
}

// Erasing comes first, so that Enter lets no new call begin during the wait. Calls on this thread
// are left out, since a listener that removes itself would otherwise wait for its own end. The
// caller must not hold a lock that the listener needs to finish.
void RemoveListener(int id) {
    State& state = GetState();
    std::unique_lock lock(state.mutex);
    std::erase_if(state.subscriptions, [id](const Subscription& s) { return s.id == id; });
    const auto isElsewhere = [id](const Call& call) {
        return call.id == id && call.thread != std::this_thread::get_id();
    };
    state.callEnded.wait(lock, [&] { return std::ranges::none_of(state.calls, isElsewhere); });
}

void SetEcho(bool on) {
    GetState().echo = on;
}

void SetMainThread() {
    GetState().mainThread = std::this_thread::get_id();
}

bool IsMainThread() {
    const std::thread::id main = GetState().mainThread;
    return main == std::thread::id() || main == std::this_thread::get_id();
}

}  // namespace engine::log
