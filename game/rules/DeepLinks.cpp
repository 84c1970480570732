/*
 * Moves each link through three lists: waiting, being sent and sent. `Add` and `SetLoggedIn` lead
 * to `SendDeepLinks`, which calls `_send` if its conditions hold. That callback takes the waiting
 * links with `TakeLinksString` and later calls `Clear`, which starts the next round if links have
 * been added since.
 */
#include "game/rules/DeepLinks.h"

#include <algorithm>
#include <iterator>

#include "framework/core/FindService.h"
#include "framework/core/ITutorialStatus.h"
#include "framework/core/Logger.h"
#include "framework/core/StringExtensions.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace game {
namespace {

void MoveAll(std::vector<std::string>& from, std::vector<std::string>& to) {
    std::ranges::move(from, std::back_inserter(to));
    from.clear();
}

}  // namespace

void DeepLinks::Add(std::string_view source, std::string_view link) {
    const auto isIn = [&](const auto& links) { return std::ranges::find(links, link) != links.end(); };
    // A link is compared with all three lists, so one that is waiting, pending or already sent
    // isn't queued twice.
    if (link.empty() || isIn(_sentLinks) || isIn(_linksBeingSent) || isIn(_linksToSend)) return;
    _linksToSend.emplace_back(link);
    if (framework::Services::Initialized())
        framework::Services::Log()->Info("added deep link (from " + std::string(source) +
                                         "): " + std::string(link));
    SendDeepLinks();
}

void DeepLinks::SetLoggedIn(bool loggedIn) {
    // A request that was sent before this login was lost with its connection.
    if (loggedIn && !_loggedIn) MoveAll(_linksBeingSent, _linksToSend);
    // Has to be set before the call below, which returns early while `_loggedIn` is false.
    _loggedIn = loggedIn;
    if (loggedIn) SendDeepLinks();
}

void DeepLinks::SendDeepLinks() {
    if (!_loggedIn || ValueOf(_data.maintenanceOn) > 0) return;
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    // Without a tutorial service nothing is sent. The links stay queued until a later call.
    if (tutorials && !tutorials->IsAnyTutorialActive()) _send();
}

std::optional<std::string> DeepLinks::TakeLinksString() {
    if (_linksToSend.empty() || !_linksBeingSent.empty()) return std::nullopt;
    MoveAll(_linksToSend, _linksBeingSent);
    return framework::StringExtensions::Join(_linksBeingSent, ";");
}

void DeepLinks::Clear() {
    MoveAll(_linksBeingSent, _sentLinks);
    // `SendDeepLinks` doesn't check for waiting links itself, so without this test `_send` would
    // be called with nothing to send.
    if (!_linksToSend.empty()) SendDeepLinks();
}

}  // namespace game
