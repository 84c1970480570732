#pragma once

#include "client/banners/GuildLabels.h"
#include "client/heroes/HeroAvatar.h"
#include "client/toasts/LocalNotificationSlot.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

/// One component for each kind of toast.
namespace client {

/// Announces a gift that somebody has sent to the player.
class GiftLocalNotification final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GiftLocalNotification>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
    /// The state is the `GiftType`.
    engine::Ref<framework::MultiSwitch> _type;
};

/// Announces that somebody has taken experience from the player.
class GoldLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GoldLocalNotificationSlot>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
    /// The player who has taken it, with a happy face.
    engine::Ref<HeroAvatar> _heroAvatar;
};

/// Announces that somebody has tried to take experience from the player while it's protected.
class GoldProtectionLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GoldProtectionLocalNotificationSlot>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
};

/// Announces that a shield has been lost. The text is always the same.
class ShieldLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<ShieldLocalNotificationSlot>& d);
};

/// Announces which guild has won a line of the guild's battle.
class BattleLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<BattleLocalNotificationSlot>& d);

private:
    void SetupBattle(const NotificationSlotBattleConfig& config) override;

    engine::Ref<framework::TextSetter> _label;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<GuildCountryFlag> _flag;
    engine::Ref<engine::Label> _score1;
    engine::Ref<engine::Label> _score2;
    engine::Ref<framework::MultiSwitch> _wonSwitch;
};

}  // namespace client
