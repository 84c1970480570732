#pragma once

#include "client/banners/GuildLabels.h"
#include "client/heroes/HeroAvatar.h"
#include "client/toasts/LocalNotificationSlot.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

/// The kinds of toasts.
namespace client {

/// Somebody has sent the player something.
class GiftLocalNotification final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GiftLocalNotification>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
    /// Its states are those of `GiftType`.
    engine::Ref<framework::MultiSwitch> _type;
};

/// Somebody has taken experience from the player.
class GoldLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GoldLocalNotificationSlot>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
    /// Who is happy about it.
    engine::Ref<HeroAvatar> _heroAvatar;
};

/// Somebody has tried to, while the player's experience is safe.
class GoldProtectionLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<GoldProtectionLocalNotificationSlot>& d);

private:
    void SetupGift(const game::model::Gift& gift) override;

    engine::Ref<framework::TextSetter> _label;
};

/// A shield has been lost, which always says the same.
class ShieldLocalNotificationSlot final : public LocalNotificationSlot {
public:
    static void Describe(engine::Descriptor<ShieldLocalNotificationSlot>& d);
};

/// A line of the guild's battle is decided.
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
