#include "platform/push/HostPush.h"

#include <sstream>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/RandomId.h"

namespace platform {
namespace {

void Keep(const std::filesystem::path& file, const std::string& text) {
    std::string error;
    if (!engine::WriteFile(file, text, &error)) engine::log::Warning("push messaging: " + error);
}

}  // namespace

HostPush::HostPush(engine::Engine& engine, std::filesystem::path folder)
    : _tokenFile(folder / "push_token"),
      _linksFile(folder / "push_links"),
      _engine(engine),
      _thread([this] { Work(); }) {
    _engine.Provide<IPushMessaging>(*this);
}

HostPush::~HostPush() {
    _engine.Withdraw<IPushMessaging>();
    {
        const std::lock_guard lock(_sync);
        _isEnding = true;
    }
    _hasWork.notify_one();
    _thread.join();
}

void HostPush::CheckAndFixDependencies(std::function<void(PushStatus)> onFinish) {
    Do([this, onFinish = std::move(onFinish)] {
        if (!_isSilent) onFinish(_status);
    });
}

void HostPush::EnableTokenRegistration() {
    Do([this] {
        _wantsToken = true;
        TellToken();
    });
}

void HostPush::SetOnTokenReceived(TextHandler handler) {
    Do([this, handler = std::move(handler)]() mutable {
        _onToken = std::move(handler);
        TellToken();
    });
}

void HostPush::SetOnDynamicLinkReceived(TextHandler handler) {
    Do([this, handler = std::move(handler)]() mutable {
        _onLink = std::move(handler);
        TellLinks();
    });
}

void HostPush::SetStatus(PushStatus status) {
    Do([this, status] { _status = status; });
}

void HostPush::SetSilent(bool isSilent) {
    Do([this, isSilent] { _isSilent = isSilent; });
}

void HostPush::RenewToken() {
    Do([this] {
        Keep(_tokenFile, MakeRandomId());
        TellToken();
    });
}

void HostPush::ReceiveLink(std::string link) {
    Do([this, link = std::move(link)] {
        Keep(_linksFile, engine::ReadFile(_linksFile).value_or("") + link + "\n");
        TellLinks();
    });
}

void HostPush::Do(std::function<void()> work) {
    {
        const std::lock_guard lock(_sync);
        _work.push_back(std::move(work));
    }
    _hasWork.notify_one();
}

void HostPush::Work() {
    for (;;) {
        std::unique_lock lock(_sync);
        _hasWork.wait(lock, [this] { return _isEnding || !_work.empty(); });
        if (_isEnding) return;
        const auto work = std::move(_work.front());
        _work.pop_front();
        lock.unlock();
        try {
            work();
        } catch (...) {
            engine::log::Exception(std::current_exception(), "Push messaging");
        }
    }
}

void HostPush::TellToken() {
    if (!_wantsToken || !_onToken || _isSilent || _status != PushStatus::Available) return;
    if (!std::filesystem::exists(_tokenFile)) Keep(_tokenFile, MakeRandomId());
    if (const auto token = engine::ReadFile(_tokenFile)) _onToken(*token);
}

void HostPush::TellLinks() {
    if (!_onLink || _isSilent) return;
    std::istringstream links(engine::ReadFile(_linksFile).value_or(""));
    std::filesystem::remove(_linksFile);
    for (std::string link; std::getline(links, link);) _onLink(link);
}

}  // namespace platform
