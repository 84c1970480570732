#include "client/toasts/LocalNotificationManager.h"

#include <algorithm>
#include <ranges>

#include "client/core/BattleLookup.h"
#include "client/core/GuildLookup.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PeopleLookup.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/ControlNodes.h"
#include "game/model/Gifts.h"
#include "game/model/GuildMembers.h"
#include "game/model/Guilds.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Gift;
using game::model::Player;
using game::model::Root;

/// How many gifts of one update are announced, and how many toasts may follow one another before late gifts
/// are left out. More would get in the way, and the mailbox has these gifts, too.
constexpr std::size_t MOST_IN_A_ROW = 3;

/// Returns the player's place among the guild's members by level, counted from 1, or 0 if the guild's data
/// doesn't contain the player. Uses the player's own level where possible, as it may be newer than the one in
/// the guild's data.
int FindPosition(const game::model::Guild& guild, const Player& player) {
    if (!guild.members) return 0;
    const std::int64_t myId = ValueOf(player.id);
    const auto level = [&](const std::shared_ptr<game::model::GuildMember>& member) {
        const auto& known = member->id == myId && player.level ? player.level : member->level;
        return known ? known->Value() : INT32_MIN;
    };
    auto members = guild.members->GetMembers();
    std::ranges::stable_sort(members, std::greater(), level);
    const auto me = std::ranges::find(members, myId, [](const auto& member) { return member->id; });
    return me == members.end() ? 0 : static_cast<int>(me - members.begin()) + 1;
}

/// Whether a tutorial is running that the toast would disturb. Tutorials create gifts of their own on the
/// client, and only these are announced meanwhile.
bool DisturbsTutorial(const NotificationSlotConfig& config) {
    const auto* const news = std::get_if<NotificationSlotGiftConfig>(&config);
    return GameServices::IsAnyTutorialActive() && (!news || news->gift->id > 0);
}

}  // namespace

void LocalNotificationManager::Describe(engine::Descriptor<LocalNotificationManager>& d) {
    d.Fields<&LocalNotificationManager::_panelsManager>();
    d.RequiredFields<&LocalNotificationManager::_shieldSlot, &LocalNotificationManager::_goldSlot,
                     &LocalNotificationManager::_goldProtectionSlot, &LocalNotificationManager::_giftSlot,
                     &LocalNotificationManager::_battleSlot>();
}

void LocalNotificationManager::Awake() {
    Listen(this);
    if (_panelsManager)
        _panelsManager->PanelClosedEvent().Subscribe<&LocalNotificationManager::OnPanelClosed>(this);
    UpdateBattle();
    UpdateGuildRankingPosition(false);
}

void LocalNotificationManager::OnPanelClosed(const PanelsManager::Panel& panel) {
    if (panel.Type() == PanelType::Loading) ShowNext();
    if (panel.Type() == PanelType::LevelUp) UpdateGuildRankingPosition(true);
}

void LocalNotificationManager::OnEvent(const game::model::ServerTimestamp& time) {
    if (!_lastSeenTimestamp) _lastSeenTimestamp = time.GetCurrentTimestamp();
}

void LocalNotificationManager::OnEvent(const game::model::Gifts& gifts) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    if (!_lastSeenTimestamp) {
        _lastSeenTimestamp = now;
        return;
    }
    auto news = gifts.GetNewGifts(*_lastSeenTimestamp);
    std::erase_if(news, [this](const auto& gift) { return !SlotFor(*gift); });
    for (const auto& gift : news | std::views::take(MOST_IN_A_ROW)) QueueNextNotification(gift);
    const auto newest = gifts.GetNewestGift();
    _lastSeenTimestamp = newest ? newest->timestamp : std::max(*_lastSeenTimestamp, now);
}

void LocalNotificationManager::QueueNextNotification(std::shared_ptr<const Gift> gift) {
    if (!gift) return;
    if (LocalNotificationSlot* const slot = SlotFor(*gift))
        Queue(*slot, NotificationSlotGiftConfig{std::move(gift)});
}

LocalNotificationSlot* LocalNotificationManager::SlotFor(const Gift& gift) const {
    const bool hasAmount = ValueOf(gift.amount) > 0;
    switch (gift.GetGroup()) {
        case Gift::Group::Normal:
            return hasAmount ? _giftSlot.Get() : nullptr;
        case Gift::Group::XpLost:
            return hasAmount ? _goldSlot.Get() : nullptr;
        case Gift::Group::ShieldLost:
            return _shieldSlot.Get();
        case Gift::Group::XpProtect: {
            const std::int64_t end = GameServices::Data(&Root::player, &Player::xpSaveTimestamp);
            return GameServices::GetCurrentTimestamp() < end ? _goldProtectionSlot.Get() : nullptr;
        }
        default:
            return nullptr;
    }
}

void LocalNotificationManager::QueueBattleNotification(const NotificationSlotBattleConfig& battle) {
    Queue(*_battleSlot, battle);
}

void LocalNotificationManager::Queue(LocalNotificationSlot& slot, const NotificationSlotConfig& config) {
    if (DisturbsTutorial(config)) return;
    _queue.push_back({&slot, config});
    if (_queue.size() + (_current ? 1 : 0) > MOST_IN_A_ROW) DropLateGift();
    ShowNext();
}

void LocalNotificationManager::DropLateGift() {
    constexpr std::int64_t LATE_SECONDS = 60;
    const auto time = [](const NotificationConfig& waiting) {
        const auto* const news = std::get_if<NotificationSlotGiftConfig>(&waiting.config);
        return news ? news->gift->timestamp : INT64_MAX;
    };
    const auto oldest = std::ranges::min_element(_queue, {}, time);
    if (time(*oldest) < GameServices::GetCurrentTimestamp() - LATE_SECONDS) _queue.erase(oldest);
}

void LocalNotificationManager::ShowNext() {
    // Leave out toasts that were queued before the tutorial began, for example during the login.
    while (!_queue.empty() && DisturbsTutorial(_queue.front().config)) _queue.pop_front();
    if (_queue.empty() || _current) return;
    // Wait until the loading screen has closed.
    if (_panelsManager && _panelsManager->IsOpen(PanelType::Loading)) return;
    const NotificationConfig next = std::move(_queue.front());
    _queue.pop_front();
    if (!IsStillTrue(next.config)) return ShowNext();
    _current = next.slot;
    _current->Setup(next.config, framework::Bind<&LocalNotificationManager::OnSlotFinished>(this));
    _current->Show();
}

bool LocalNotificationManager::IsStillTrue(const NotificationSlotConfig& config) const {
    if (const auto* const line = std::get_if<NotificationSlotBattleConfig>(&config)) {
        const auto battle = FindCurrentBattle(MyGuildId());
        return battle && battle->id == line->battleId;
    }
    const auto* const news = std::get_if<NotificationSlotGiftConfig>(&config);
    // A gift without an id has been removed from the state tree, usually because the player has collected it.
    return !news || (news->gift->id != 0 && SlotFor(*news->gift));
}

void LocalNotificationManager::OnSlotFinished() {
    _current = nullptr;
    ShowNext();
}

void LocalNotificationManager::UpdateBattle() {
    const std::int64_t myGuild = MyGuildId();
    const auto battle = FindCurrentBattle(myGuild);
    if (!battle) {
        _battleId.reset();
        return;
    }
    const auto* const actions = battle->GetActions<game::model::BattleActions>();
    const auto [score1, score2] = actions ? actions->GetResult(myGuild) : game::model::TeamScores();
    bool won = score1 > _score1;
    const bool haveOthersWon = score2 > _score2;
    if (_battleId == battle->id && (won || haveOthersWon)) {
        const auto& rules = battle->Actions();
        const std::int32_t finishedLines = ValueOf(battle->finishedLinesCount);
        if (won && haveOthersWon) {
            // Both guilds have won lines since the last update. The toast names the line that ended last.
            const auto last = rules.GetLineScore(myGuild, finishedLines - 1);
            won = last.team1 >= last.team2;
        }
        QueueBattleNotification(
            {.battleId = battle->id,
             .guildId = won ? rules.GetGuild1(myGuild, true) : rules.GetGuild2(myGuild, true),
             .outpost = finishedLines,
             .score1 = score1,
             .score2 = score2,
             .won = won});
    }
    _battleId = battle->id;
    _score1 = score1;
    _score2 = score2;
}

void LocalNotificationManager::UpdateGuildRankingPosition(bool showNotification) {
    const auto* const player = GameServices::Data(&Root::player);
    const auto guild = player ? FindGuild(ValueOf(player->guildId)) : nullptr;
    if (!guild) return;
    const bool isSameGuild = _guildId == guild->id;
    const std::int32_t level = ValueOf(player->level);
    // Wait until the player has closed the level-up popup. The guild's data may contain the new level before
    // that.
    if (isSameGuild && level > _playerLevel && !showNotification) return;

    const int position = FindPosition(*guild, *player);
    // After a login, the members may arrive later. Until then there is nothing to compare with.
    if (position == 0) return;
    if (isSameGuild && showNotification && position != _playerPosition)
        ShowGuildRankingPositionChangedNotification(_playerPosition, position);
    _guildId = guild->id;
    _playerPosition = position;
    _playerLevel = level;
}

void LocalNotificationManager::ShowGuildRankingPositionChangedNotification(int oldPosition, int newPosition) {
    if (GameServices::IsAnyTutorialActive()) return;
    if (auto* const move = GameServices::Writable(&Root::battleMove))
        move->changedGuildRankingPosition = true;
    PanelsManager::Show(PanelType::GuildRankingPositionChangedPanel,
                        GuildRankingPositionChangedPanelConfig{oldPosition, newPosition});
}

}  // namespace client
