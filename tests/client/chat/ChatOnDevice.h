/*
 * Opens the chat from the home screen and sends text through its input field, on top of a device
 * fixture that gets the guest player and the server's response style. `Say` needs an open chat.
 */
#pragma once

#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {

/// The fixture for tests of the chat. `Open` marks the chat's tips as seen.
class ChatOnDevice : public GameOnDevice {
protected:
    using ResponseStyle = server::GameServer::ResponseStyle;

    /// The guild master.
    static constexpr std::int64_t MIRA = 1002;

    explicit ChatOnDevice(std::int64_t guest = WREN, ResponseStyle style = ResponseStyle::AllInReply)
        : GameOnDevice({.seed = 3, .files = DELIVERY_FOLDER "/server", .guest = guest},
                       static_cast<std::uint32_t>(style)) {}

    void Open() {
        // Home is entered just when no main panel is shown, so a test can open the chat again
        // after going back.
        if (!PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main)) EnterHome();
        GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
        GameServices::LocalData()->seenGuildMasterPinMessageTips.Set(true);
        driver->Tap("ChatNotifier");
        Until([this] { return driver->Sees("Chat/Say/Text"); });
        driver->Wait(0.5f);
    }
    void Say(const std::string& text) {
        driver->Tap("Say/Text");
        driver->Type(text);
        driver->Tap("Say/Send");
    }
};

}  // namespace client
