#pragma once

#include "game/model/BattleMove.h"
#include "game/network/RequestType.h"

/// All requests that the client can send to the game server, grouped by their tasks.
/// `tests/game/network/RequestsTests.cpp` shows each as JSON. Call them like functions:
///
///     Send(Requests::GuildJoinMessage(guildId, invitationId));
namespace game::Requests {

/// Conversions for values that aren't sent as they are.
namespace Written {

framework::Json AsText(const framework::Json& value);
/// Leaves out 0, false and empty texts.
framework::Json UnlessEmpty(const framework::Json& value);
framework::Json UnlessNone(const framework::Json& value);
framework::Json AfterDeviceName(const framework::Json& value);

}  // namespace Written

/// Values that requests look up themselves.
namespace Device {

framework::Json Nothing(const framework::Json&);
/// In minutes, such as 330 for UTC+05:30.
framework::Json UtcOffset(const framework::Json&);
framework::Json CountryCode(const framework::Json&);
framework::Json Language(const framework::Json&);
framework::Json Id(const framework::Json&);
framework::Json Model(const framework::Json&);
/// What launched the app, "normal" or "notification"; null unless `isTold`.
framework::Json AppLaunch(const framework::Json& isTold);

}  // namespace Device

using enum RequestGroup;
using namespace Written;

inline constexpr bool BLOCKING = true;
inline constexpr bool FREE = false;

using Flag = Given<bool>;
using Int = Given<std::int32_t>;
using Long = Given<std::int64_t>;
using UInt = Given<std::uint32_t>;
using ULong = Given<std::uint64_t>;
using Text = Given<std::string_view>;
using Face = Given<model::RollSlotType>;
using Ints = Given<std::span<const std::int32_t>>;
using ULongs = Given<std::span<const std::uint64_t>>;
using Texts = Given<std::span<const std::string>>;
using OptionalInt = Given<std::optional<std::int32_t>>;
using OptionalLong = Given<std::optional<std::int64_t>>;
using OptionalText = Given<std::optional<std::string_view>>;

// clang-format off
#define REQUEST(name, ...) inline const Request name(#name, __VA_ARGS__)

REQUEST(ChatMessage, None, "chat", FREE, Text("msg", AfterDeviceName));
REQUEST(ChatMultiTestMessage, None, "chatmultitest", FREE, Text("msg"));

REQUEST(BattleGetBattleMessage, Logged, "battle/getbattle", FREE, Long("battle_id", AsText), Flag("add_observer", UnlessEmpty));
REQUEST(BattleGetBattlesInfoMessage, Logged, "battle/getbattlesinfo", FREE);
REQUEST(ClaimSkirmishEnergyMessage, Logged, "battle/claimskirmishenergy", FREE);
REQUEST(DeleteBattleObserverMessage, Logged, "battle/delobserver", FREE, Long("battle_id"));
REQUEST(BattleGetLeagueMessage, Logged, "battle/getleague", FREE);
REQUEST(BattleGetLeagueRankingMessage, Logged, "battle/getleagueranking", FREE);
REQUEST(BattleGetLeagueStatsMessage, Logged, "battle/getleaguestats", FREE);
REQUEST(BattleGetLineMessage, Logged, "battle/getline", FREE, Long("battle_id", AsText), Int("line_no", AsText));
REQUEST(BattleMoveMessage, Logged, "battle/move", FREE, Int("multiplier"), Int("line"), Long("battle_id"), Face("dev_force_move", UnlessNone), Flag("is_auto"));
REQUEST(BattleSendGiftMessage, Logged, "battle/sendgift", FREE, Int("gift_no"));
REQUEST(TrainingMoveMessage, Logged, "battle/tutorial", FREE, Int("multiplier"), Long("tutorial_no"), Int("step_no"));

REQUEST(GetBossEventPlayersProfileMessage, Logged, "bossevent/getplayers", FREE, Long("boss_event_id"));
REQUEST(BossEventMoveMessage, Logged, "bossevent/move", FREE, Int("multiplier"), Int("line"), Long("battle_id"), Face("dev_force_move", UnlessNone), Flag("is_auto"));

REQUEST(GuildAddChatMessage, Logged, "guild/addchat", FREE, Text("msg"), OptionalLong("guild2_id", UnlessEmpty), OptionalLong("boss_event_id", UnlessEmpty));
REQUEST(GuildShareChatMessage, Logged, "guild/addchat", FREE, Found("msg", Device::Nothing), Text("share_info"), Long("share_battle_id"), Long("share_guild2_id"), Int("share_line_no"), OptionalText("share_name"), OptionalInt("share_shields"));
REQUEST(GuildApplicationHandleMessage, Logged, "guild/applicationhandle", FREE, Long("application_id"), Text("action"));
REQUEST(ApplyToGuildMessage, Logged, "guild/applicationcreate", FREE, Long("guild_id"));
REQUEST(GetApplicationListMessage, Logged, "guild/applicationsget", FREE);
REQUEST(GuildDemoteDeputyMessage, Logged, "guild/demotedeputy", FREE, Long("member_id"));
REQUEST(GuildEditMessage, Logged, "guild/edit", FREE, Text("name"), Text("country"), Text("desc"), Flag("is_open"), Int("req_level"));
REQUEST(GuildGetChatMessage, Logged, "guild/getchat", FREE, OptionalInt("offset"), OptionalLong("guild2Id"), OptionalLong("boss_event_id"));
REQUEST(GetGuildHistoryMessage, Logged, "guild/gethistory", FREE, Long("id"));
REQUEST(GuildGetInfoMessage, Logged, "guild/getinfo", FREE);
REQUEST(GuildGetMembersMessage, Logged, "guild/getmembers", FREE);
REQUEST(GuildGetOtherGuildMessage, Logged, "guild/getotherguild", FREE, Long("guild_id"));
REQUEST(GuildGiveOwnerMessage, Logged, "guild/giveowner", FREE, Long("member_id"));
REQUEST(GuildJoinMessage, Logged, "guild/join", BLOCKING, Long("guild_id"), OptionalLong("invitation_id"));
REQUEST(JoinPopupStatusMessage, Logged, "guild/joinpopupstatus", FREE, Text("type"));
REQUEST(GuildLeftListMessage, Logged, "guild/leftlist", FREE);
REQUEST(GuildMakeDeputyMessage, Logged, "guild/makedeputy", FREE, Long("member_id"));
REQUEST(PinChatMessage, Logged, "guild/pinchat", FREE, ULong("msg_id", AsText), Flag("pin"));
REQUEST(GuildRemoveMemberMessage, Logged, "guild/removemember", FREE, Long("member_id"));
REQUEST(GuildSearchMessage, Logged, "guild/search", FREE, Text("query"), Text("country"), Found("utc_offset", Device::UtcOffset));
REQUEST(GuildSetBannerMessage, Logged, "guild/setbanner", FREE, Ints("banner_csv", UnlessEmpty));
REQUEST(GuildCreateMessage, Logged, "guild/takeover", BLOCKING, Text("name"), Text("country"), Text("desc"), Ints("banner_csv", UnlessEmpty), Flag("is_open"), Int("req_level"));
REQUEST(GuildTranslateChatMessage, Logged, "guild/translatechat", FREE, ULong("msg_id", AsText), OptionalLong("guild2_id", UnlessEmpty), OptionalLong("boss_event_id", UnlessEmpty));

REQUEST(OfferAddPendingMessage, Logged, "offer/addpending", BLOCKING, Text("product_id"), UInt("sub_id"));
REQUEST(OfferAndroidVerify, Logged, "offer/androidverify", FREE, Text("transaction_data"));
REQUEST(BuyFreeOfferMessage, Logged, "offer/freeverify", BLOCKING, Long("offer_id"));
REQUEST(OfferGetOffersMessage, Logged, "offer/getoffers", FREE);
REQUEST(OfferIOSVerify, Logged, "offer/iosverify", FREE, Text("transaction_data"));

REQUEST(RateGameMessage, Logged, "player/addrate", FREE, Text("email"), Text("message"), Int("stars"));
REQUEST(ChangePlayerName, Logged, "player/changename", BLOCKING, Text("name"));
REQUEST(CollectDailyRewardsMessage, Logged, "player/collectdailyreward", FREE);
REQUEST(ClaimFacebookFriendsRewardMessage, Logged, "player/collectfacebookfriendsreward", FREE, Int("no"));
REQUEST(PlayerCollectGiftMessage, Logged, "player/collectgift", BLOCKING, Long("gift_id"));
REQUEST(ClaimSeasonPassRewardsMessage, Logged, "player/collectseasonpass", FREE, Int("no_normal"), Int("no_premium"));
REQUEST(PlayerConsoleMessage, Logged, "player/console", FREE, Text("param"));
REQUEST(PlayerFacebookFriendsMessage, Logged, "player/fbfriends", FREE, Texts("facebookid_csv"));
REQUEST(PlayerGetGiftsMessage, Logged, "player/getgifts", FREE);
REQUEST(PlayerGetHistoryMessage, Logged, "player/gethistory", FREE, Long("id"));
REQUEST(PlayerGetIndividualSeasonRankingMessage, Logged, "player/getindividualseasonranking", FREE);
REQUEST(PlayerGetProfileMessage, Logged, "player/getprofile", FREE, Long("id"));
REQUEST(PlayerInitMessage, Logged, "player/init", FREE, Found("utc_offset", Device::UtcOffset), Found("country_code", Device::CountryCode), Flag("applaunch", Device::AppLaunch), Found("player_lang", Device::Language), Found("device_id", Device::Id), Found("device_model", Device::Model));
REQUEST(InviteToGuildMessage, Logged, "player/invitetoguild", FREE, Long("player_id", AsText));
REQUEST(GetInvitationListMessage, Logged, "player/invitationgetlist", FREE);
REQUEST(PlayerActivateMountMessage, Logged, "player/mountskin", FREE, ULong("skin_id"));
REQUEST(PlayerNetTest, Logged, "player/nettest", FREE);
REQUEST(OpenChestMessage, Logged, "player/openchest", BLOCKING, Long("chest_id"), Int("ntimes"), Flag("for_key"));
REQUEST(RejectInvitationToGuildMessage, Logged, "player/rejectinvitationtoguild", FREE, Long("invitation_id", AsText));
REQUEST(SaveTutorialStepMessage, Logged, "player/savetutorial", FREE, OptionalInt("restore_state"));
REQUEST(PlayerSendAppsFlyerDataMessage, Logged, "player/sendappsflyerdata", FREE, Text("appsflyer_id"));
REQUEST(PlayerSetInfoMessage, Logged, "player/setinfo", FREE, Text("info"));
REQUEST(PlayerSendNotificationTokenMessage, Logged, "player/setnotificationtoken", FREE, Text("ntoken"));
REQUEST(PlayerSetPlatformIdMessage, Logged, "player/setplatformid", FREE, Text("facebook_id", UnlessEmpty), Text("fb_tkn", UnlessEmpty), Text("apple_id", UnlessEmpty), Text("google_id", UnlessEmpty), Flag("confirm", UnlessEmpty));
REQUEST(PlayerSetSkinMessage, Logged, "player/setskin", FREE, ULongs("skins_csv", UnlessEmpty));
REQUEST(PlayerShopBuyMessage, Logged, "player/shopbuy", BLOCKING, Long("shop_id"));
REQUEST(PlayerUseDeepLinkMessage, Logged, "player/usedeeplink", FREE, Text("code"));
REQUEST(PlayerUserFriendCodeMessage, Logged, "player/userfriendcode", FREE, Text("code"));
REQUEST(PlayerVoidMessage, Logged, "player/void", FREE);

REQUEST(CheckNameMessage, Unlogged, "checkname", FREE, Text("name"), Found("lang", Device::Language));
REQUEST(CheckForMaintenanceMessage, Unlogged, "checkmaintenance", FREE);
REQUEST(CreatePlayerMessage, Unlogged, "createplayer", BLOCKING, Found("country_code", Device::CountryCode), Found("lang", Device::Language));
REQUEST(GetFilesInfoMessage, Unlogged, "getfilesinfo", FREE, Text("version"), Text("platform"), Int("quality"));
REQUEST(CheckLatestVersion, Unlogged, "getlatestclientversion", FREE);
REQUEST(StartupConfigMessage, Unlogged, "getpreconfig", FREE);
REQUEST(GetStaticDataMessage, Unlogged, "getstaticdata", FREE);
REQUEST(LoginByPlatformIdMessage, Unlogged, "loginbyplatformid", FREE, Text("facebook_id", UnlessEmpty), Text("fb_tkn", UnlessEmpty), Text("apple_id", UnlessEmpty), Text("google_id", UnlessEmpty));
REQUEST(NoopMessage, Unlogged, "nop", FREE);

#undef REQUEST
// clang-format on

}  // namespace game::Requests
