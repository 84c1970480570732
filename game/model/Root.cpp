/*
 * Connects the server's top-level keys to the state tree and handles what concerns several of its
 * children at once. Before a reload, `MarkDeletableDataToClear` marks existing entries, so that
 * those missing from the new data can be removed. After an update, `OnUpdate` uses the update
 * numbers to find out whether a roll and a level-up arrived together, and tells both nodes.
 * Children are null until they have been received, so the methods check them before use.
 */
#include "game/model/Root.h"

#include <algorithm>

#include "framework/core/FindService.h"
#include "framework/core/ITutorialStatus.h"
#include "game/model/BattleLog.h"
#include "game/model/BattleMove.h"
#include "game/model/BossEvents.h"
#include "game/model/Chat.h"
#include "game/model/Chests.h"
#include "game/model/ControlNodes.h"
#include "game/model/FacebookFriends.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/Invitations.h"
#include "game/model/League.h"
#include "game/model/Offers.h"
#include "game/model/OnlinePlayers.h"
#include "game/model/Player.h"
#include "game/model/PlayersInfo.h"
#include "game/model/Rewards.h"
#include "game/model/Season.h"
#include "game/model/SeasonPass.h"
#include "game/model/Shop.h"
#include "game/model/Skins.h"

namespace game::model {

// The entries stand in the same order as the fields in the class, which is the order in which an
// update's events are raised. Put a new child at the same place in both lists, and choose that
// place by which events have to come before it. Keys and field names often differ: "onids" fills
// `onlinePlayers`, and "application_id" fills `guildApplicationStatus`. To trace a response, start
// from the key here.
void Root::Describe(framework::NodeTable& table) {
    table.Add("error", &Root::error);
    table.Add("req_id", &Root::reqId);
    table.Add("chat", &Root::chat);
    table.Add("login", &Root::login);
    table.Add("player_skins", &Root::skinsInventory);
    table.Add("offers", &Root::offers);
    table.Add("player", &Root::player);
    table.Add("battle_log", &Root::battleLog);
    table.Add("ts", &Root::serverTimestamp);
    table.Add("setup", &Root::setup);
    table.Add("console", &Root::console);
    table.Add("move", &Root::battleMove);
    table.Add("guilds", &Root::guilds);
    table.Add("pinfo", &Root::playersInfo);
    table.Add("gifts", &Root::gifts);
    table.Add("static_skins", &Root::staticSkins);
    table.Add("giftselect", &Root::giftSelect);
    table.Add("checkname", &Root::checkName);
    table.Add("league_preview", &Root::leaguePreview);
    table.Add("guild_search_ids", &Root::guildSearchResult);
    table.Add("player_history", &Root::playersHistory);
    table.Add("assets_ts", &Root::assetsTimestamp);
    table.Add("files_list", &Root::graphicFiles);
    table.Add("static_chests", &Root::staticChests);
    table.Add("chest_result", &Root::chestResult);
    table.Add("static_seasonpasses", &Root::staticSeasonPass);
    table.Add("league_ranking", &Root::leagueRanking);
    table.Add("league_stats", &Root::leagueStats);
    table.Add("season_rank_pos", &Root::seasonRankingPosition);
    // Stands after "move", so if an update contains both, the event for the roll is raised before
    // the one for the level-up.
    table.Add("levelup_rewards", &Root::levelUpRewards);
    table.Add("payment_status", &Root::paymentStatus);
    table.Add("shop_rewards", &Root::shopRewards);
    table.Add("static_shops", &Root::staticShops);
    table.Add("guild_history", &Root::guildsHistory);
    table.Add("player2facebook", &Root::facebookFriends);
    table.Add("set_platform_id", &Root::setPlatformId);
    table.Add("shop_promo", &Root::shopPromotions);
    table.Add("static_gamesettings", &Root::staticGameSettings);
    table.Add("version_required", &Root::versionRequired);
    table.Add("version_latest", &Root::versionLatest);
    table.Add("maintenance_on", &Root::maintenanceOn);
    table.Add("maintenance_upcomming", &Root::maintenanceUpcoming);
    table.Add("season", &Root::season);
    table.Add("players_season_ranking", &Root::playersSeasonRanking);
    table.Add("friend_code_status", &Root::friendCodeStatus);
    table.Add("invitation_list", &Root::guildInvitationList);
    table.Add("new_invitation", &Root::newGuildInvitation);
    table.Add("invitation_status", &Root::guildInvitationStatus);
    table.Add("guilds_left", &Root::guildsLeft);
    table.Add("static_facebookfriendsreward", &Root::facebookFriendsRewards);
    table.Add("onids", &Root::onlinePlayers);
    table.Add("tutorial", &Root::tutorialSave);
    table.Add("static_playerrankingrewards", &Root::playerRankingRewards);
    table.Add("static_dailyloginrewards", &Root::dailyLoginRewards);
    table.Add("appsflyer_ids", &Root::appsflyerIds);
    table.Add("deeplink_status", &Root::deepLinkStatus);
    table.Add("deep_energy", &Root::deepLinkEnergy);
    table.Add("static_clientstrings", &Root::staticClientStrings);
    table.Add("static_leaguerewards", &Root::staticLeagueRewards);
    table.Add("static_seasons", &Root::staticSeasons);
    table.Add("forceinit", &Root::forceInit);
    table.Add("staticdata_ts", &Root::staticDataTimestamp);
    table.Add("showjoinpopup", &Root::guildRecommendationStatus);
    table.Add("static_bosseventrewards", &Root::bossEventRewards);
    table.Add("boss_event_streak", &Root::bossEventStreaks);
    table.Add("static_bossevents", &Root::staticBossEvents);
    table.Add("boss_events", &Root::bossEvents);
    table.Add("translated_chat", &Root::translatedChat);
    table.Add("application_id", &Root::guildApplicationStatus);
    table.Add("guild_applications", &Root::guildApplicationList);
    table.Add("application_sent", &Root::applicationSent);
    table.Add("invitation_exists", &Root::invitationExists);
}

void Root::MarkDeletableDataToClear() {
    // Only the members are marked here, not the guilds themselves.
    if (guilds) guilds->MarkAllGuildMembersDirty();
    // The battle log is marked at two levels: the fighters of its battles and its own entries.
    if (battleLog) {
        battleLog->MarkAllBattleFightersDirty();
        battleLog->BeginMentions();
    }
    // This and the steps above come before the tutorial check on purpose: they also have to happen
    // during a tutorial. Only gifts and chat are exempt then.
    if (guildApplicationList) guildApplicationList->BeginMentions();
    // Keep a tutorial's own gifts and messages: no response would bring them back.
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    // Without a tutorial service, gifts and chat are marked as usual.
    if (tutorials && tutorials->IsAnyTutorialActive()) return;
    if (gifts) gifts->BeginMentions();
    if (chat) chat->BeginMentions();
}

std::int64_t Root::GetServerTime() const {
    // Asks the timestamp node on each call, so callers should call this again instead of keeping
    // an old result.
    return serverTimestamp ? serverTimestamp->GetCurrentTimestamp() : 0;
}

void Root::OnUpdate() {
    // A node stays in the tree after its update, so a null check alone would also find an old
    // roll. Comparing update numbers finds only a new one. The result is false for null, which
    // makes the accesses below valid.
    const bool hasMove = IsInLatestUpdate(battleMove);
    const bool hasLevelUp = IsInLatestUpdate(levelUpRewards);
    // Each flag is written whenever its node arrives, also with false, so no value is left over
    // from an earlier update. For example, if update 7 contains a roll and a level-up, both flags
    // become true. If update 8 contains only a roll, `wasLevelUp` becomes false, while the
    // level-up from update 7 keeps its `wasBattleMove`.
    if (hasMove) battleMove->wasLevelUp = hasLevelUp;
    if (hasLevelUp) levelUpRewards->wasBattleMove = hasMove;
}

}  // namespace game::model
