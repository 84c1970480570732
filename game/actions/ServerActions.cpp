/*
 * Brings the static data up to date during the start, runs the actions that have to precede the
 * login, and sends requests about the server's files, commands, version and maintenance. The start
 * is a chain of callbacks: a request that does nothing refreshes the timestamp, the timestamp
 * decides whether to download, and the added actions run before `onFinished`. Actions therefore
 * have to be added before the chain reaches them, and the commands handler has to be set before
 * the commands are requested.
 */
#include "game/actions/ServerActions.h"

#include <algorithm>

#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/actions/Game.h"
#include "game/model/ControlNodes.h"
#include "game/network/NetworkSettings.h"
#include "game/network/Requests.h"

namespace game {

namespace {

/// Returns the number of the latest update that contained static data. The server may send only the parts
/// that have changed.
std::int32_t LastStaticData(const model::Root& data) {
    // The table of fields is built once, on the first call, and then shared by all later ones.
    static const auto TABLE = framework::NodeTable::Of<model::Root>();
    std::int32_t last = 0;
    for (const framework::NodeTable::Field& field : TABLE.Fields()) {
        const framework::Bridge* const node =
            field.key.starts_with("static_") ? field.type->getNode(field.In(data)) : nullptr;
        // With parts last updated by numbers 4 and 7, the result is 7. If an answer with number 9
        // replaces just one part, it becomes 9, so a partial download is noticed too. Without any
        // static data it is 0.
        last = std::max(last, node ? node->UpdateNumber() : 0);
    }
    return last;
}

}  // namespace

void ServerActions::DownloadStaticData(Callback onFinished) {
    const auto proceed = [this, onFinished] {
        if (_beforeUserLogs)
            _beforeUserLogs(onFinished);
        else
            Call(onFinished);
    };
    // Whether the request succeeded is ignored, as only the timestamp counts. If there is none,
    // the data are downloaded.
    const auto renew = [this, proceed](bool) {
        const auto& timestamp = Data().staticDataTimestamp;
        if (timestamp && !timestamp->IsUpdateRequired()) {
            LogInfo("static data download: skipping, data is up to date");
            return proceed();
        }
        LogInfo("static data download: need update");
        const auto updateNumber = [&data = Data()] { return LastStaticData(data); };
        const bool isKnown = _game.NetworkClient().IsPlayerLoggedIn();
        // `former` is read here, before the request is sent. If it were read in the callback, it
        // would already include the new data and no arrival could be detected.
        const auto finish = [=, this, former = updateNumber()](bool success) {
            if (!success) {
                LogError("downloading static data failed");
                return _game.FailStart();
            }
            const bool hasArrived = updateNumber() != former;
            // The server has accepted the request, but no data came in time. Without a logged-in
            // player the game starts over, and `proceed` isn't called.
            if (!hasArrived && !isKnown) return _game.Restart();
            // If nothing has arrived, the timestamp stays unmarked, so this attempt doesn't pass
            // for a finished download.
            if (hasArrived && Data().staticDataTimestamp) Data().staticDataTimestamp->MarkDownloaded();
            proceed();
        };
        // If a player is logged in, the game can continue with the old static data. Otherwise there may be
        // none, and the game can't start without it.
        const float seconds = isKnown ? 1 : 10;
        Send(Requests::GetStaticDataMessage(), _gameplay.WithUpdate(updateNumber, finish, seconds));
    };
    Send(Requests::NoopMessage(), _gameplay.With(&model::Root::staticDataTimestamp, renew));
}

void ServerActions::AddBeforeLogin(BeforeLogin action) {
    if (!_beforeUserLogs) {
        _beforeUserLogs = std::move(action);
        return;
    }
    // Wraps the existing chain instead of keeping a list. After adding A, B and C, the outer
    // function runs the pair of A and B, whose `proceed` runs C, whose `proceed` continues the
    // start. An action that doesn't call `proceed` therefore holds up all later ones and the
    // login.
    _beforeUserLogs = [first = std::move(_beforeUserLogs), action = std::move(action)](Callback proceed) {
        first([action, proceed = std::move(proceed)] { action(proceed); });
    };
}

void ServerActions::DownloadGraphics(std::string_view version, std::string_view platform,
                                     std::int32_t quality, ResultCallback onFinished) {
    Send(Requests::GetFilesInfoMessage(version, platform, quality),
         _gameplay.With(&model::Root::graphicFiles, std::move(onFinished)));
}

void ServerActions::GetServerCommands() {
    if (_areCommandsAdded || !_onCommands || !framework::Services::Core()->DevTools().Enabled()) return;
    const auto add = [this](bool) {
        const auto& console = Data().console;
        // The handler has to get the response before it is cleared in the next step. It is also
        // called without a response, with nothing as its argument.
        _onCommands(console ? console->response : std::nullopt);
        if (console) console->ClearResponse();
        _areCommandsAdded = true;
    };
    Send(Requests::PlayerConsoleMessage("help"), _gameplay.With(&model::Root::console, add));
}

void ServerActions::ExecuteServerCommand(std::string_view command, ResultCallback onFinish) {
    Send(Requests::PlayerConsoleMessage(command), _gameplay.With(&model::Root::console, std::move(onFinish)));
}

framework::Text ServerActions::GetServerUrl() const {
    return _game.NetworkClient().NetworkSettings().GetHttpUrl();
}

framework::Text ServerActions::GetGraphicsServerUrl() const {
    return _game.NetworkClient().NetworkSettings().GetGraphicsUrl();
}

void ServerActions::CheckForMaintenance() {
    const auto maintenance = Data().maintenanceOn;
    if (maintenance && maintenance->isServerDown) return;
    // Cleared before asking, so that a value from an earlier answer isn't taken for the new one.
    // The callback then treats a value above 0 as maintenance in progress.
    if (maintenance) maintenance->Clear();
    const auto restart = [this, maintenance](bool) {
        if (framework::ValueOf(maintenance) > 0) return LogInfo("maintenance still in progress");
        _game.Restart();
    };
    Send(Requests::CheckForMaintenanceMessage(), _gameplay.With(&model::Root::maintenanceOn, restart));
}

void ServerActions::CheckLatestVersion(ResultCallback onFinish) {
    Send(Requests::CheckLatestVersion(), _gameplay.With(&model::Root::versionLatest, std::move(onFinish)));
}

void ServerActions::VoidMessage() {
    Send(Requests::PlayerVoidMessage());
}

void ServerActions::SendAppsFlyerData(std::string_view appsflyerId, ResultCallback onFinish) {
    Send(Requests::PlayerSendAppsFlyerDataMessage(appsflyerId), std::move(onFinish));
}

}  // namespace game
