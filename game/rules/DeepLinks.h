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

/// Collects the links that the app was opened with, and has them sent to the server when the player is logged
/// in and neither a tutorial nor maintenance is in progress. Each link is only sent once per run of the app,
/// unless its response is lost.
class DeepLinks final : public framework::ICustomService {
public:
    /// `send` makes the request. It has to call `TakeLinksString`, and then `Clear` when the response has
    /// arrived.
    DeepLinks(const model::Root& data, std::function<void()> send) : _data(data), _send(std::move(send)) {}

    void Add(std::string_view source, std::string_view link);
    /// Pass false whenever the player is no longer logged in. After the next login, links without a response
    /// are sent again.
    void SetLoggedIn(bool loggedIn);
    /// Does nothing during maintenance or a tutorial, or if the player isn't logged in.
    void SendDeepLinks();

    /// The number of links that still have to be sent.
    std::size_t LinksCount() const { return _linksToSend.size(); }

    /// Returns the links that still have to be sent, joined with ";", and marks them as being sent. Returns
    /// nothing if there are none, or if an earlier request is pending.
    std::optional<std::string> TakeLinksString();
    /// Marks the links of the request as sent, whatever the response was. Then sends those that were added in
    /// the meantime.
    void Clear();

private:
    const model::Root& _data;
    const std::function<void()> _send;
    std::vector<std::string> _sentLinks;
    std::vector<std::string> _linksBeingSent;
    std::vector<std::string> _linksToSend;
    bool _loggedIn = false;
};

}  // namespace game
