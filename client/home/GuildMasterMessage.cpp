/*
 * Turns the guild's pin into a home message under one fixed key. Once the battles have loaded,
 * each refresh either removes that key or passes a newly built config for it.
 */
#include "client/home/GuildMasterMessage.h"

#include "client/core/GuildBattle.h"
#include "client/core/GuildLookup.h"
#include "client/core/Localization.h"
#include "client/core/MessageFormatter.h"

namespace client {
namespace {

constexpr const char* PINNED_KEY = "guild_master_message";

}  // namespace

void GuildMasterMessage::Describe(engine::Descriptor<GuildMasterMessage>& d) {
    d.RequiredFields<&GuildMasterMessage::_homeMessage>();
}

void GuildMasterMessage::Refresh() {
    // Until then, a message from an earlier refresh stays as it is.
    if (!AreGuildBattlesLoaded()) return;
    const auto guild = FindMyGuildWithPin();
    if (!guild) return _homeMessage->RemoveKey(PINNED_KEY);

    const std::string message = Localization::ReplaceServerTags(ValueOf(guild->pinMessage).value_or(""));
    HomeMessageConfig config;
    config.msg = MessageFormatter::FormatMessage(message, guild->id);
    config.priority = 1;
    config.endTimestamp = ValueOf(guild->pinExpiredTs);
    config.showSeasonPassBanner = true;
    config.showHomeIcons = true;
    config.showGuildMaster = true;
    // If the player is the guild master, the player's own hero speaks the message.
    config.flipCloudIfGm = true;
    _homeMessage->AddOrUpdate(PINNED_KEY, std::make_shared<HomeMessageConfig>(std::move(config)));
}

}  // namespace client
