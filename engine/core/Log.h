#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/CallStack.h"

namespace engine {

class Object;

/// The values are part of what listeners store and compare.
enum class LogKind { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

/// The engine's own message channel. It works from the first line of the program to its last, on any thread.
namespace log {

struct Message {
    LogKind kind;
    std::string text;
    /// What was being done and the path of the object it is about: apart, so that a fault keeps its text
    /// wherever it strikes. May be empty.
    std::string context;
    /// Where it was raised or, if the failure knows, thrown; only for warnings and worse.
    CallStack stack;
};

using Listener = std::function<void(const Message&)>;

void Write(LogKind kind, std::string_view text, const Object* context = nullptr);
void Info(std::string_view text, const Object* context = nullptr);
void Warning(std::string_view text, const Object* context = nullptr);
void Error(std::string_view text, const Object* context = nullptr);
/// Reports a caught failure with the text that says what was being done.
void Exception(const std::exception_ptr& failure, std::string_view during, const Object* context = nullptr);

/// The text of a caught failure.
std::string Describe(const std::exception_ptr& failure);
/// The calls that led to a caught failure; for one that doesn't know them, those that led here.
CallStack FindStack(const std::exception_ptr& failure);

/// Messages raised on the main thread reach the first kind of listener, those of every other thread the
/// second: who subscribes to both sees each message once. Answers a number to unsubscribe with.
int AddMainThreadListener(Listener listener);
int AddOtherThreadsListener(Listener listener);
/// Waits for other threads that are in the listener: what it uses may be destroyed afterwards.
void RemoveListener(int id);

/// Whether messages also go to the standard error stream; on from the start.
void SetEcho(bool on);

/// Names the calling thread the main one. Until then every thread counts as the main one.
void SetMainThread();
bool IsMainThread();

}  // namespace log
}  // namespace engine
