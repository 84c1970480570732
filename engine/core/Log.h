#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/CallStack.h"

namespace engine {

class Object;

enum class LogKind { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

/// The engine's own log. It can be used on any thread, from the program's start to its very end.
namespace log {

struct Message {
    LogKind kind;
    std::string text;
    /// The path of the object concerned, if any. For an exception, this begins with what was being done.
    /// Separate from `text`, so that the same error has the same text for every object.
    std::string context;
    /// Where the message was logged. For an exception that has recorded its call stack, where it was thrown.
    /// Only set for warnings and worse.
    CallStack stack;
};

using Listener = std::function<void(const Message&)>;

void Write(LogKind kind, std::string_view text, const Object* context = nullptr);
void Info(std::string_view text, const Object* context = nullptr);
void Warning(std::string_view text, const Object* context = nullptr);
void Error(std::string_view text, const Object* context = nullptr);
/// Logs a caught exception. `during` says what was being done.
void Exception(const std::exception_ptr& failure, std::string_view during, const Object* context = nullptr);

/// Returns the type and message of a caught exception.
std::string Describe(const std::exception_ptr& failure);
/// Returns the call stack from which a caught exception was thrown or, if it didn't record that, the current
/// one.
CallStack FindStack(const std::exception_ptr& failure);

/// The first function adds a listener for messages from the main thread, the second for those from all other
/// threads. A listener added with both gets each message once. Both return an id for `RemoveListener`.
int AddMainThreadListener(Listener listener);
int AddOtherThreadsListener(Listener listener);
/// Removes a listener and waits until no other thread is running it, so that the objects it uses may be
/// destroyed afterwards.
void RemoveListener(int id);

/// Sets whether messages are also written to the standard error stream. On by default.
void SetEcho(bool on);

/// Marks the calling thread as the main thread. Until this is called, every thread counts as the main one.
void SetMainThread();
bool IsMainThread();

}  // namespace log
}  // namespace engine
