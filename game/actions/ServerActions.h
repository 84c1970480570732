#pragma once

#include <string>

#include "game/actions/Actions.h"

namespace game {

/// What concerns the server itself rather than the player.
class ServerActions final : public Actions {
public:
    using Actions::Actions;
    /// Has to call what it is given when it is done.
    using BeforeLogin = std::function<void(Callback proceed)>;
    /// Takes the server's description of its commands, which may be missing.
    using CommandsHandler = std::function<void(const framework::Text& help)>;

    /// The first half of `GameActions::Start`. Calls back only when the data are current.
    void DownloadStaticData(Callback onFinished);
    /// Runs from now on between the static data and the login, after what runs there already.
    void AddBeforeUserLogs(BeforeLogin action);
    void DownloadGraphics(std::string_view version, std::string_view platform, std::int32_t quality,
                          ResultCallback onFinished);

    /// Where the server's commands go; without it they aren't asked for.
    void SetCommandsHandler(CommandsHandler handler) { _onCommands = std::move(handler); }
    /// For developers, once in each run.
    void GetServerCommands();
    void ExecuteServerCommand(std::string_view command, ResultCallback onFinish);

    /// Both are missing as long as they aren't known.
    framework::Text GetServerUrl() const;
    framework::Text GetGraphicsServerUrl() const;

    /// Restarts the game when the maintenance is over.
    void CheckForMaintenance();
    void CheckLatestVersion(ResultCallback onFinish);
    /// Only brings what is new.
    void VoidMessage();
    void SendAppsFlyerData(std::string_view appsflyerId, ResultCallback onFinish);

private:
    BeforeLogin _beforeUserLogs;
    CommandsHandler _onCommands;
    bool _areCommandsAdded = false;
};

}  // namespace game
