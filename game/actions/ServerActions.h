#pragma once

#include <string>

#include "game/actions/Actions.h"

namespace game {

/// Requests that concern the server itself rather than the player.
class ServerActions final : public Actions {
public:
    using Actions::Actions;
    /// An action that is run before the login. It has to call `proceed` when it is done.
    using BeforeLogin = std::function<void(Callback proceed)>;
    /// `help` is the server's description of its commands. It may be missing.
    using CommandsHandler = std::function<void(const framework::Text& help)>;

    /// The first half of `GameActions::Start`: downloads the static data, such as all skins and chests,
    /// unless the state tree already contains the latest version, and runs the actions from `AddBeforeLogin`.
    /// Doesn't call `onFinished` if the server refuses the download, or if no data arrives and no player is
    /// logged in yet.
    void DownloadStaticData(Callback onFinished);
    /// Adds an action that each start runs between downloading the static data and the login, after the
    /// actions that were added earlier.
    void AddBeforeLogin(BeforeLogin action);
    void DownloadGraphics(std::string_view version, std::string_view platform, std::int32_t quality,
                          ResultCallback onFinished);

    /// Sets the function that receives the server's commands. Without one, they aren't requested.
    void SetCommandsHandler(CommandsHandler handler) { _onCommands = std::move(handler); }
    /// Requests the server's commands for the developer console, unless the developer tools are turned off or
    /// the server has already responded to such a request.
    void GetServerCommands();
    void ExecuteServerCommand(std::string_view command, ResultCallback onFinish);

    /// Both return nothing if the address isn't known.
    framework::Text GetServerUrl() const;
    framework::Text GetGraphicsServerUrl() const;

    /// Asks the server whether the known maintenance is still in progress, and restarts the game if it isn't.
    /// Does nothing while the server counts as down.
    void CheckForMaintenance();
    void CheckLatestVersion(ResultCallback onFinish);
    /// Sends a request that does nothing, just to receive the latest changes.
    void VoidMessage();
    void SendAppsFlyerData(std::string_view appsflyerId, ResultCallback onFinish);

private:
    /// Runs the actions from `AddBeforeLogin`. Empty if there are none.
    BeforeLogin _beforeUserLogs;
    CommandsHandler _onCommands;
    bool _areCommandsAdded = false;
};

}  // namespace game
