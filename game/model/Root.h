#pragma once

#include <string>

#include "framework/databinding/Array.h"
#include "framework/databinding/Primitive.h"
#include "framework/databinding/Root.h"

namespace game::model {

class AssetsTimestamp;
class BattleLog;
class BattleMove;
class BossEventRewards;
class BossEventStreaks;
class BossEvents;
class Chat;
class CheckName;
class ChestResult;
class Console;
class DailyLoginRewards;
class DeepLinkEnergy;
class DeepLinkStatus;
class Error;
class FacebookFriends;
class FacebookFriendsRewards;
class ForceInit;
class FriendCodeStatus;
class GiftSelect;
class Gifts;
class GraphicFiles;
class GuildApplicationList;
class GuildApplicationStatus;
class GuildInvitationList;
class GuildInvitationStatus;
class GuildRecommendationStatus;
class GuildSearchResult;
class Guilds;
class GuildsHistory;
class GuildsLeft;
class LeaguePreview;
class LeagueRanking;
class LeagueStats;
class LevelUpRewards;
class Login;
class MaintenanceOn;
class MaintenanceUpcoming;
class NewGuildInvitation;
class Offers;
class OnlinePlayers;
class PaymentStatus;
class Player;
class PlayerRankingRewards;
class PlayersHistory;
class PlayersInfo;
class PlayersSeasonRanking;
class ReqId;
class Season;
class SeasonRankingPosition;
class ServerTimestamp;
class SetPlatformId;
class Setup;
class ShopPromotions;
class ShopRewards;
class SkinsInventory;
class StaticBossEvents;
class StaticChests;
class StaticClientStrings;
class StaticDataTimestamp;
class StaticGameSettings;
class StaticLeagueRewards;
class StaticSeasonPass;
class StaticSeasons;
class StaticShops;
class StaticSkins;
class TranslatedChat;
class TutorialSave;
class VersionLatest;
class VersionRequired;

/// The root of the state tree, which holds the data from the server. An update has the same structure, but
/// usually contains only some of the data. The events for one update are raised in the order of the fields.
class Root : public framework::NodeOf<Root, framework::Root> {
public:
    static void Describe(framework::NodeTable& table);

    /// Call this before a reload. Entries that the server no longer sends, such as expired gifts, can then be
    /// removed.
    void MarkDeletableDataToClear();
    /// Whether the latest update contained this child of the root. Code that needs to see every update calls
    /// this in the root's `afterUpdateEvent`. Listeners of the `EventsHub` are called only once for all
    /// updates of a frame, when only the latest update can be recognised.
    template <class TNode>
    bool IsInLatestUpdate(const std::shared_ptr<TNode>& node) const {
        return node && node->UpdateNumber() == UpdateNumber();
    }
    /// Returns 0 if the server has never sent its time.
    std::int64_t GetServerTime() const;

    std::shared_ptr<Error> error;
    std::shared_ptr<ReqId> reqId;
    std::shared_ptr<Chat> chat;
    std::shared_ptr<Login> login;
    std::shared_ptr<SkinsInventory> skinsInventory;
    std::shared_ptr<Offers> offers;
    std::shared_ptr<Player> player;
    std::shared_ptr<BattleLog> battleLog;
    std::shared_ptr<ServerTimestamp> serverTimestamp;
    std::shared_ptr<Setup> setup;
    std::shared_ptr<Console> console;
    std::shared_ptr<BattleMove> battleMove;
    std::shared_ptr<Guilds> guilds;
    std::shared_ptr<PlayersInfo> playersInfo;
    std::shared_ptr<Gifts> gifts;
    std::shared_ptr<StaticSkins> staticSkins;
    std::shared_ptr<GiftSelect> giftSelect;
    std::shared_ptr<CheckName> checkName;
    std::shared_ptr<LeaguePreview> leaguePreview;
    std::shared_ptr<GuildSearchResult> guildSearchResult;
    std::shared_ptr<PlayersHistory> playersHistory;
    std::shared_ptr<AssetsTimestamp> assetsTimestamp;
    std::shared_ptr<GraphicFiles> graphicFiles;
    std::shared_ptr<StaticChests> staticChests;
    std::shared_ptr<ChestResult> chestResult;
    std::shared_ptr<StaticSeasonPass> staticSeasonPass;
    std::shared_ptr<LeagueRanking> leagueRanking;
    std::shared_ptr<LeagueStats> leagueStats;
    std::shared_ptr<SeasonRankingPosition> seasonRankingPosition;
    std::shared_ptr<LevelUpRewards> levelUpRewards;
    std::shared_ptr<PaymentStatus> paymentStatus;
    std::shared_ptr<ShopRewards> shopRewards;
    std::shared_ptr<StaticShops> staticShops;
    std::shared_ptr<GuildsHistory> guildsHistory;
    std::shared_ptr<FacebookFriends> facebookFriends;
    std::shared_ptr<SetPlatformId> setPlatformId;
    std::shared_ptr<ShopPromotions> shopPromotions;
    std::shared_ptr<StaticGameSettings> staticGameSettings;
    std::shared_ptr<VersionRequired> versionRequired;
    std::shared_ptr<VersionLatest> versionLatest;
    std::shared_ptr<MaintenanceOn> maintenanceOn;
    std::shared_ptr<MaintenanceUpcoming> maintenanceUpcoming;
    std::shared_ptr<Season> season;
    std::shared_ptr<PlayersSeasonRanking> playersSeasonRanking;
    std::shared_ptr<FriendCodeStatus> friendCodeStatus;
    std::shared_ptr<GuildInvitationList> guildInvitationList;
    std::shared_ptr<NewGuildInvitation> newGuildInvitation;
    std::shared_ptr<GuildInvitationStatus> guildInvitationStatus;
    std::shared_ptr<GuildsLeft> guildsLeft;
    std::shared_ptr<FacebookFriendsRewards> facebookFriendsRewards;
    std::shared_ptr<OnlinePlayers> onlinePlayers;
    std::shared_ptr<TutorialSave> tutorialSave;
    std::shared_ptr<PlayerRankingRewards> playerRankingRewards;
    std::shared_ptr<DailyLoginRewards> dailyLoginRewards;
    std::shared_ptr<framework::Array<framework::Text>> appsflyerIds;
    std::shared_ptr<DeepLinkStatus> deepLinkStatus;
    std::shared_ptr<DeepLinkEnergy> deepLinkEnergy;
    std::shared_ptr<StaticClientStrings> staticClientStrings;
    std::shared_ptr<StaticLeagueRewards> staticLeagueRewards;
    std::shared_ptr<StaticSeasons> staticSeasons;
    std::shared_ptr<ForceInit> forceInit;
    std::shared_ptr<StaticDataTimestamp> staticDataTimestamp;
    std::shared_ptr<GuildRecommendationStatus> guildRecommendationStatus;
    std::shared_ptr<BossEventRewards> bossEventRewards;
    std::shared_ptr<BossEventStreaks> bossEventStreaks;
    std::shared_ptr<StaticBossEvents> staticBossEvents;
    std::shared_ptr<BossEvents> bossEvents;
    std::shared_ptr<TranslatedChat> translatedChat;
    std::shared_ptr<GuildApplicationStatus> guildApplicationStatus;
    std::shared_ptr<GuildApplicationList> guildApplicationList;
    framework::Leaf<std::int32_t> applicationSent;
    framework::Leaf<std::int32_t> invitationExists;

protected:
    void OnUpdate() override;
};

}  // namespace game::model
