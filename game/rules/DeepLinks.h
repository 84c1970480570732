#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/core/ICustomService.h"

namespace game {

namespace model {
class Root;
}

/// Collects the links that the app was opened with, and lets them be sent to the server when the moment is
/// right. Each goes out once per run.
class DeepLinks final : public framework::ICustomService {
public:
    /// `send` makes the request: it takes the links and clears them when the answer has come.
    DeepLinks(const model::Root& data, std::function<void()> send) : _data(data), _send(std::move(send)) {}

    void Add(std::string_view source, std::string_view link);
    /// To be set back whenever the game leaves this state: links without an answer go out again with the next
    /// login.
    void SetLoggedIn(bool loggedIn);
    /// Waits while there is maintenance, a tutorial or nobody logged in.
    void SendDeepLinks();

    /// Those that wait to be sent.
    std::size_t LinksCount() const { return _linksToSend.size(); }

    /// For the request: all that wait, joined with ";". Nothing when none does, or as long as an earlier
    /// request is unanswered.
    std::optional<std::string> TakeLinksString();
    /// The taken links are done with, whatever the answer was. Those that came meanwhile go out now.
    void Clear();

private:
    const model::Root& _data;
    const std::function<void()> _send;
    std::vector<std::string> _sentLinks;
    std::vector<std::string> _linksUnderway;
    std::vector<std::string> _linksToSend;
    bool _loggedIn = false;
};

}  // namespace game
