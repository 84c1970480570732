#include "client/chat/GuildChatPanel.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "game/localdata/LocalDataManager.h"

namespace client {
namespace {

void Open(int tab) {
    GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
    PanelsManager::Show(PanelType::GuildChat);
    WhenReady<GuildChatPanel>(PanelType::GuildChat, [tab](auto& chat) { chat.ShowChatTab(tab); });
}

/// Empties the chats with the enemy guilds by assigning their messages to another guild.
void HideEnemyMessages() {
    std::string changes;
    const auto channels = ChatChannel::OfTabs(GameServices::GetCurrentTimestamp());
    for (const ChatChannel& channel : {channels[1], channels[2]})
        for (const auto& entry : channel.Messages())
            changes += (changes.empty() ? "\"_" : ", \"_") + std::to_string(entry->TimestampNano()) +
                       R"(": {"g2": -1})";
    SimulateUpdate(R"({"chat": {)" + changes + "}}");
}

/// Opens the search for a guild member and enters `name`, even if it is empty, because the panel keeps the
/// last search.
void Search(const char* name) {
    PanelsManager::Show(PanelType::ChatSearchGuildMember);
    WhenReady<GamePanel>(PanelType::ChatSearchGuildMember, [name](const GamePanel& panel) {
        panel.Owner().GetInChildren<engine::InputField>()->SetText(name);
    });
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::GuildChat, "", [] { Open(0); }},
    {PanelType::GuildChat, "enemies", [] { Open(1); }},
    {PanelType::ChatSearchGuildMember, "", [] { Search(""); }},
    {PanelType::ChatSearchGuildMember, "nobody", [] { Search("Quentin"); }},
    {PanelType::GuildChat, "empty",
     [] {
         HideEnemyMessages();
         Open(1);
     }},
};

}  // namespace

std::span<const PanelPicture> ChatPictures() {
    return PICTURES;
}

}  // namespace client
