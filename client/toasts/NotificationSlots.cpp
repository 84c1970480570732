/*
 * Fills in the toasts, one component for each kind. The manager picks the slot, and the base
 * class's Setup then calls SetupGift or SetupBattle, depending on which config it holds. These
 * methods only set labels, pictures and switches; movement, timing and the final callback stay in
 * the base class. They run again for each toast, as the slots are reused, so each one sets all of
 * its changing contents.
 */
#include "client/toasts/NotificationSlots.h"

#include "client/core/GameServices.h"
#include "client/core/GuildLookup.h"
#include "client/core/MessageFormatter.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/RomanNumerals.h"
#include "framework/core/StringUtils.h"
#include "framework/ui/TimeFormatter.h"
#include "game/model/Gift.h"
#include "game/model/GuildMembers.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

namespace StringUtils = framework::StringUtils;
using game::model::Root;

std::string SenderOf(const game::model::Gift& gift) {
    return MessageFormatter::FormatName(FindPerson(ValueOf(gift.senderId)).name);
}

}  // namespace

void GiftLocalNotification::Describe(engine::Descriptor<GiftLocalNotification>& d) {
    d.Base<LocalNotificationSlot>();
    d.RequiredFields<&GiftLocalNotification::_label, &GiftLocalNotification::_type>();
}

void GiftLocalNotification::SetupGift(const game::model::Gift& gift) {
    _label->SetText(SenderOf(gift), StringUtils::FormatBigNumberWithSymbols(ValueOf(gift.amount)));
    _type->SetState(ValueOf(gift.type));
}

void GoldLocalNotificationSlot::Describe(engine::Descriptor<GoldLocalNotificationSlot>& d) {
    d.Base<LocalNotificationSlot>();
    d.RequiredFields<&GoldLocalNotificationSlot::_label, &GoldLocalNotificationSlot::_heroAvatar>();
}

void GoldLocalNotificationSlot::SetupGift(const game::model::Gift& gift) {
    // The manager uses this slot only for amounts above 0, so the minus sign turns the gift's
    // amount into a loss: 1500 is formatted as -1500.
    _label->SetText(SenderOf(gift), StringUtils::FormatBigNumberWithSymbols(-ValueOf(gift.amount)));
    _heroAvatar->Setup(ValueOf(gift.senderId), "", AvatarEmotion::Happy);
}

void GoldProtectionLocalNotificationSlot::Describe(
    engine::Descriptor<GoldProtectionLocalNotificationSlot>& d) {
    d.Base<LocalNotificationSlot>();
    d.RequiredFields<&GoldProtectionLocalNotificationSlot::_label>();
}

// Leaves the gift aside, as the label tells how long the protection still lasts, which is in the
// player's own data.
void GoldProtectionLocalNotificationSlot::SetupGift(const game::model::Gift& /*gift*/) {
    const std::int64_t end = GameServices::Data(&Root::player, &game::model::Player::xpSaveTimestamp);
    // With an end of 1000 and a current time of 940, 60 seconds are left. At 1005 the result is 0
    // instead of -5.
    const std::int64_t seconds = std::max<std::int64_t>(0, end - GameServices::GetCurrentTimestamp());
    _label->SetText(
        framework::TimeFormatter::FormatToHumanReadable(seconds, 2, GameServices::Localization()));
}

void ShieldLocalNotificationSlot::Describe(engine::Descriptor<ShieldLocalNotificationSlot>& d) {
    d.Base<LocalNotificationSlot>();
}

void BattleLocalNotificationSlot::Describe(engine::Descriptor<BattleLocalNotificationSlot>& d) {
    d.Base<LocalNotificationSlot>();
    d.RequiredFields<&BattleLocalNotificationSlot::_label, &BattleLocalNotificationSlot::_guildName,
                     &BattleLocalNotificationSlot::_flag, &BattleLocalNotificationSlot::_score1,
                     &BattleLocalNotificationSlot::_score2, &BattleLocalNotificationSlot::_wonSwitch>();
}

void BattleLocalNotificationSlot::SetupBattle(const NotificationSlotBattleConfig& config) {
    // This is the guild that has won the line, while the scores keep the player's guild first. If
    // the opponents win a line and the battle then stands at 3 to 5, their name and flag appear
    // with 3 as the first score.
    const auto guild = FindGuild(config.guildId);
    // Lines are counted from 1, so the fourth one appears as IV.
    _label->SetText(framework::RomanNumerals::ToRoman(static_cast<std::uint32_t>(config.outpost)));
    _guildName->SetText(NameOf(guild.get()));
    _flag->Setup(guild.get());
    _score1->SetText(std::to_string(config.score1));
    _score2->SetText(std::to_string(config.score2));
    _wonSwitch->SetState(config.won);
}

}  // namespace client
