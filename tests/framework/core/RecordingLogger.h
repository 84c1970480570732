#pragma once

#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "framework/core/LoggerWrapper.h"

namespace framework {

/// Records the text of everything that is logged, or "exception" for exceptions, with additional lines before
/// their message. Read `lines` only while no other thread logs.
class RecordingLogger : public ILogger {
public:
    using Lines = std::vector<std::string>;

    void Info(std::string_view text, const engine::Object*) override { Add(text); }
    void Warning(std::string_view text, const engine::Object*, const Lines& info) override {
        Add(text, info);
    }
    void Error(std::string_view text, const engine::Object*, const Lines& info) override { Add(text, info); }
    void Exception(const std::exception_ptr&, const engine::Object*, const Lines& info) override {
        Add("exception", info);
    }
    std::unique_ptr<ILogger> GetWrapper(std::string_view name) override {
        return std::make_unique<LoggerWrapper>(*this, name);
    }

    Lines lines;

private:
    void Add(std::string_view text, const Lines& info = {}) {
        const std::lock_guard lock(_sync);
        lines.insert(lines.end(), info.begin(), info.end());
        lines.emplace_back(text);
    }

    std::mutex _sync;
};

}  // namespace framework
