#pragma once

#include "client/core/PanelsManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {

/// A game that can open the chat, of a player who knows their way around there.
class ChatOnDevice : public GameOnDevice {
protected:
    using Habit = server::GameServer::Habit;

    /// The master of the guild.
    static constexpr std::int64_t MIRA = 1002;

    explicit ChatOnDevice(std::int64_t guest = WREN, Habit habit = Habit::AllInReply)
        : GameOnDevice({.seed = 3, .files = DELIVERY_FOLDER "/server", .guest = guest},
                       static_cast<std::uint32_t>(habit)) {}

    void Open() {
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
