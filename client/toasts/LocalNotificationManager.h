#pragma once

#include <deque>
#include <optional>

#include "client/core/PanelsManager.h"
#include "client/toasts/LocalNotificationSlot.h"
#include "framework/core/Listens.h"

namespace game::model {
class BattleLog;
class Gifts;
class Guilds;
class ServerTimestamp;
}  // namespace game::model

namespace client {

/// Shows toasts about what has happened elsewhere, one after another: gifts, attacks on the player, and lines
/// won in the guild's battle. If a level-up changes the player's place among the guild's members, also shows
/// the new place.
class LocalNotificationManager final
    : public engine::Component,
      public framework::Listens<game::model::Gifts, game::model::BattleLog, game::model::Guilds,
                                game::model::ServerTimestamp> {
public:
    static void Describe(engine::Descriptor<LocalNotificationManager>& d);

    /// Does nothing for gifts that get no toast.
    void QueueNextNotification(std::shared_ptr<const game::model::Gift> gift);
    void QueueBattleNotification(const NotificationSlotBattleConfig& battle);

    void OnEvent(const game::model::Gifts& gifts) override;
    void OnEvent(const game::model::BattleLog&) override { UpdateBattle(); }
    void OnEvent(const game::model::Guilds&) override { UpdateGuildRankingPosition(false); }
    void OnEvent(const game::model::ServerTimestamp& time) override;

private:
    struct NotificationConfig {
        engine::Ref<LocalNotificationSlot> slot;
        NotificationSlotConfig config;
    };

    void Awake() override;
    void OnPanelClosed(const PanelsManager::Panel& panel);

    /// Null for gifts that get no toast.
    LocalNotificationSlot* SlotFor(const game::model::Gift& gift) const;
    void Queue(LocalNotificationSlot& slot, const NotificationSlotConfig& config);
    /// Removes the oldest waiting gift if it's more than a minute old. After an absence, many toasts may be
    /// due at once.
    void DropLateGift();
    void ShowNext();
    /// Whether the toast is still correct. It may have waited for a long time, for example while the app was
    /// paused.
    bool IsStillTrue(const NotificationSlotConfig& config) const;
    void OnSlotFinished();

    void UpdateBattle();
    void UpdateGuildRankingPosition(bool showNotification);
    static void ShowGuildRankingPositionChangedNotification(int oldPosition, int newPosition);

    engine::Ref<PanelsManager> _panelsManager;
    engine::Ref<LocalNotificationSlot> _shieldSlot;
    engine::Ref<LocalNotificationSlot> _goldSlot;
    engine::Ref<LocalNotificationSlot> _goldProtectionSlot;
    engine::Ref<LocalNotificationSlot> _giftSlot;
    engine::Ref<LocalNotificationSlot> _battleSlot;

    std::deque<NotificationConfig> _queue;
    engine::Ref<LocalNotificationSlot> _current;

    /// Only gifts that are newer than this get a toast.
    std::optional<std::int64_t> _lastSeenTimestamp;

    std::optional<std::int64_t> _battleId;
    std::int64_t _score1 = 0;
    std::int64_t _score2 = 0;

    std::optional<std::int64_t> _guildId;
    /// The player's place among the guild's members, counted from 1; 0 until it's known.
    int _playerPosition = 0;
    std::int32_t _playerLevel = 0;
};

}  // namespace client
