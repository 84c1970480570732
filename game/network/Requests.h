/*
 * Defines one constant object per request, and constructing it also adds it to the list that
 * `RequestType::All` returns. A row gives the group, the task, the blocking flag and the
 * parameters, whose types decide which arguments a call takes and in what order. The call writes
 * each argument as JSON, then `Create` runs the row's converter or lookup and adds the result
 * under the parameter's key. The name of the variable doubles as the request's name, so renaming
 * it also affects code that finds requests by name.
 */
#pragma once

#include "game/model/BattleMove.h"
#include "game/network/RequestType.h"

/// All requests that the client can send over its WebSocket connection, grouped by their tasks.
/// `tests/game/network/RequestsTests.cpp` shows each as JSON. Call them like functions:
///
///     Send(Requests::GuildJoinMessage(guildId, invitationId));
namespace game::Requests {

/// Conversions for values that aren't sent as they are.
namespace Written {

// Turns a number into a string of its digits, so 42 is sent as "42".
framework::Json AsText(const framework::Json& value);
/// Leaves out 0, false and empty strings.
framework::Json UnlessEmpty(const framework::Json& value);
framework::Json UnlessNone(const framework::Json& value);
// Joins the two with a colon and a space: "hi" from a device called "Phone" becomes "Phone: hi".
framework::Json AfterDeviceName(const framework::Json& value);

}  // namespace Written

/// Values that requests look up themselves.
namespace Device {

framework::Json Nothing(const framework::Json&);
/// In minutes, such as 330 for UTC+05:30.
framework::Json UtcOffset(const framework::Json&);
// Null if the services aren't initialized or the locale has no country.
framework::Json CountryCode(const framework::Json&);
// The language comes from the player's saved preference, not from the device's locale. Null
// without local data.
framework::Json Language(const framework::Json&);
framework::Json Id(const framework::Json&);
framework::Json Model(const framework::Json&);
/// What launched the app, "normal" or "notification"; null unless `isIncluded`.
framework::Json LaunchSource(const framework::Json& isIncluded);

}  // namespace Device

using enum RequestGroup;
using namespace Written;

// `RequestType` only stores this flag and passes it to each `NetworkMessage` it creates.
inline constexpr bool BLOCKING = true;
inline constexpr bool NON_BLOCKING = false;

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

// The device's name is put in front here, so callers pass only their own text.
REQUEST(ChatMessage, None, "chat", NON_BLOCKING, Text("msg", AfterDeviceName));
REQUEST(ChatMultiTestMessage, None, "chatmultitest", NON_BLOCKING, Text("msg"));

// `BattleGetBattleMessage(42, false)` gives "42" as a string for the battle and null for the
// observer flag. With true the flag is 1.
REQUEST(BattleGetBattleMessage, Logged, "battle/getbattle", NON_BLOCKING, Long("battle_id", AsText), Flag("add_observer", UnlessEmpty));
// A row without parameters is called with empty parentheses.
REQUEST(BattleGetBattlesInfoMessage, Logged, "battle/getbattlesinfo", NON_BLOCKING);
REQUEST(ClaimSkirmishEnergyMessage, Logged, "battle/claimskirmishenergy", NON_BLOCKING);
// This id goes out as a number, unlike the one in `BattleGetBattleMessage`. The choice is made for
// each row, so don't assume one form for the same key.
REQUEST(DeleteBattleObserverMessage, Logged, "battle/delobserver", NON_BLOCKING, Long("battle_id"));
REQUEST(BattleGetLeagueMessage, Logged, "battle/getleague", NON_BLOCKING);
REQUEST(BattleGetLeagueRankingMessage, Logged, "battle/getleagueranking", NON_BLOCKING);
REQUEST(BattleGetLeagueStatsMessage, Logged, "battle/getleaguestats", NON_BLOCKING);
REQUEST(BattleGetLineMessage, Logged, "battle/getline", NON_BLOCKING, Long("battle_id", AsText), Int("line_no", AsText));
// The multiplier comes first, then the line, then the battle. All are integers that convert to one
// another, so swapped arguments still compile. A forced face of None becomes null, but `is_auto`
// has no converter and is sent as 0 when false.
REQUEST(BattleMoveMessage, Logged, "battle/move", NON_BLOCKING, Int("multiplier"), Int("line"), Long("battle_id"), Face("dev_force_move", UnlessNone), Flag("is_auto"));
REQUEST(BattleSendGiftMessage, Logged, "battle/sendgift", NON_BLOCKING, Int("gift_no"));
REQUEST(TrainingMoveMessage, Logged, "battle/tutorial", NON_BLOCKING, Int("multiplier"), Long("tutorial_no"), Int("step_no"));

REQUEST(GetBossEventPlayersProfileMessage, Logged, "bossevent/getplayers", NON_BLOCKING, Long("boss_event_id"));
// Takes the same arguments as `BattleMoveMessage`, so a change to the parameters of one may be
// needed in the other. Only the task differs.
REQUEST(BossEventMoveMessage, Logged, "bossevent/move", NON_BLOCKING, Int("multiplier"), Int("line"), Long("battle_id"), Face("dev_force_move", UnlessNone), Flag("is_auto"));

// For both ids, a missing value and 0 have the same result, null.
REQUEST(GuildAddChatMessage, Logged, "guild/addchat", NON_BLOCKING, Text("msg"), OptionalLong("guild2_id", UnlessEmpty), OptionalLong("boss_event_id", UnlessEmpty));
// Uses the same task as `GuildAddChatMessage` with other parameters. The request fills in `msg`
// itself, so the first of the six arguments is `share_info`. The shared ids have no `UnlessEmpty`,
// so 0 is sent as 0.
REQUEST(GuildShareChatMessage, Logged, "guild/addchat", NON_BLOCKING, Found("msg", Device::Nothing), Text("share_info"), Long("share_battle_id"), Long("share_guild2_id"), Int("share_line_no"), OptionalText("share_name"), OptionalInt("share_shields"));
REQUEST(GuildApplicationHandleMessage, Logged, "guild/applicationhandle", NON_BLOCKING, Long("application_id"), Text("action"));
REQUEST(ApplyToGuildMessage, Logged, "guild/applicationcreate", NON_BLOCKING, Long("guild_id"));
REQUEST(GetApplicationListMessage, Logged, "guild/applicationsget", NON_BLOCKING);
REQUEST(GuildDemoteDeputyMessage, Logged, "guild/demotedeputy", NON_BLOCKING, Long("member_id"));
// Name, country and description are all strings, so the compiler can't notice if they are swapped.
REQUEST(GuildEditMessage, Logged, "guild/edit", NON_BLOCKING, Text("name"), Text("country"), Text("desc"), Flag("is_open"), Int("req_level"));
// Nothing here drops zeros: an offset of 0 is sent, and only a missing value becomes null.
REQUEST(GuildGetChatMessage, Logged, "guild/getchat", NON_BLOCKING, OptionalInt("offset"), OptionalLong("guild2Id"), OptionalLong("boss_event_id"));
REQUEST(GetGuildHistoryMessage, Logged, "guild/gethistory", NON_BLOCKING, Long("id"));
REQUEST(GuildGetInfoMessage, Logged, "guild/getinfo", NON_BLOCKING);
REQUEST(GuildGetMembersMessage, Logged, "guild/getmembers", NON_BLOCKING);
REQUEST(GuildGetOtherGuildMessage, Logged, "guild/getotherguild", NON_BLOCKING, Long("guild_id"));
REQUEST(GuildGiveOwnerMessage, Logged, "guild/giveowner", NON_BLOCKING, Long("member_id"));
// Pass `std::nullopt` as the invitation when the player joins without one. A 0 would be sent as an
// id.
REQUEST(GuildJoinMessage, Logged, "guild/join", BLOCKING, Long("guild_id"), OptionalLong("invitation_id"));
REQUEST(JoinPopupStatusMessage, Logged, "guild/joinpopupstatus", NON_BLOCKING, Text("type"));
REQUEST(GuildLeftListMessage, Logged, "guild/leftlist", NON_BLOCKING);
REQUEST(GuildMakeDeputyMessage, Logged, "guild/makedeputy", NON_BLOCKING, Long("member_id"));
// Digits in a string keep the whole 64-bit id even for a reader that stores JSON numbers as
// doubles. Those are exact only up to 2^53, so 9007199254740993 would turn into 9007199254740992.
REQUEST(PinChatMessage, Logged, "guild/pinchat", NON_BLOCKING, ULong("msg_id", AsText), Flag("pin"));
REQUEST(GuildRemoveMemberMessage, Logged, "guild/removemember", NON_BLOCKING, Long("member_id"));
// Callers pass two strings. The offset is looked up at each call, so it follows a change of time
// zone or daylight saving time.
REQUEST(GuildSearchMessage, Logged, "guild/search", NON_BLOCKING, Text("query"), Text("country"), Found("utc_offset", Device::UtcOffset));
// The numbers 3, 0 and 7 become "3,0,7". An empty list becomes null, but a list with a single 0 is
// the text "0" and is kept.
REQUEST(GuildSetBannerMessage, Logged, "guild/setbanner", NON_BLOCKING, Ints("banner_csv", UnlessEmpty));
// Like `GuildEditMessage`, with the banner inserted between the description and `is_open`.
REQUEST(GuildCreateMessage, Logged, "guild/takeover", BLOCKING, Text("name"), Text("country"), Text("desc"), Ints("banner_csv", UnlessEmpty), Flag("is_open"), Int("req_level"));
REQUEST(GuildTranslateChatMessage, Logged, "guild/translatechat", NON_BLOCKING, ULong("msg_id", AsText), OptionalLong("guild2_id", UnlessEmpty), OptionalLong("boss_event_id", UnlessEmpty));

REQUEST(OfferAddPendingMessage, Logged, "offer/addpending", BLOCKING, Text("product_id"), UInt("sub_id"));
REQUEST(OfferAndroidVerify, Logged, "offer/androidverify", NON_BLOCKING, Text("transaction_data"));
REQUEST(BuyFreeOfferMessage, Logged, "offer/freeverify", BLOCKING, Long("offer_id"));
REQUEST(OfferGetOffersMessage, Logged, "offer/getoffers", NON_BLOCKING);
REQUEST(OfferIOSVerify, Logged, "offer/iosverify", NON_BLOCKING, Text("transaction_data"));

REQUEST(RateGameMessage, Logged, "player/addrate", NON_BLOCKING, Text("email"), Text("message"), Int("stars"));
REQUEST(ChangePlayerName, Logged, "player/changename", BLOCKING, Text("name"));
REQUEST(CollectDailyRewardsMessage, Logged, "player/collectdailyreward", NON_BLOCKING);
REQUEST(ClaimFacebookFriendsRewardMessage, Logged, "player/collectfacebookfriendsreward", NON_BLOCKING, Int("no"));
REQUEST(PlayerCollectGiftMessage, Logged, "player/collectgift", BLOCKING, Long("gift_id"));
REQUEST(ClaimSeasonPassRewardsMessage, Logged, "player/collectseasonpass", NON_BLOCKING, Int("no_normal"), Int("no_premium"));
REQUEST(PlayerConsoleMessage, Logged, "player/console", NON_BLOCKING, Text("param"));
// The ids are joined with commas and not escaped, so none of them may contain a comma.
REQUEST(PlayerFacebookFriendsMessage, Logged, "player/fbfriends", NON_BLOCKING, Texts("facebookid_csv"));
REQUEST(PlayerGetGiftsMessage, Logged, "player/getgifts", NON_BLOCKING);
REQUEST(PlayerGetHistoryMessage, Logged, "player/gethistory", NON_BLOCKING, Long("id"));
REQUEST(PlayerGetIndividualSeasonRankingMessage, Logged, "player/getindividualseasonranking", NON_BLOCKING);
REQUEST(PlayerGetProfileMessage, Logged, "player/getprofile", NON_BLOCKING, Long("id"));
// Callers pass one bool, although six values are sent. The bool only decides whether `applaunch`
// is included: true is replaced by the launch source, false by null. The other five are looked up
// when the message is created, so the services and the local data should be ready by then.
REQUEST(PlayerInitMessage, Logged, "player/init", NON_BLOCKING, Found("utc_offset", Device::UtcOffset), Found("country_code", Device::CountryCode), Flag("applaunch", Device::LaunchSource), Found("player_lang", Device::Language), Found("device_id", Device::Id), Found("device_model", Device::Model));
REQUEST(InviteToGuildMessage, Logged, "player/invitetoguild", NON_BLOCKING, Long("player_id", AsText));
REQUEST(GetInvitationListMessage, Logged, "player/invitationgetlist", NON_BLOCKING);
REQUEST(PlayerActivateMountMessage, Logged, "player/mountskin", NON_BLOCKING, ULong("skin_id"));
REQUEST(PlayerNetTest, Logged, "player/nettest", NON_BLOCKING);
REQUEST(OpenChestMessage, Logged, "player/openchest", BLOCKING, Long("chest_id"), Int("ntimes"), Flag("for_key"));
REQUEST(RejectInvitationToGuildMessage, Logged, "player/rejectinvitationtoguild", NON_BLOCKING, Long("invitation_id", AsText));
// A state of 0 is sent as 0. Leave the argument out with `std::nullopt` to send no state.
REQUEST(SaveTutorialStepMessage, Logged, "player/savetutorial", NON_BLOCKING, OptionalInt("restore_state"));
REQUEST(PlayerSendAppsFlyerDataMessage, Logged, "player/sendappsflyerdata", NON_BLOCKING, Text("appsflyer_id"));
REQUEST(PlayerSetInfoMessage, Logged, "player/setinfo", NON_BLOCKING, Text("info"));
REQUEST(PlayerSendNotificationTokenMessage, Logged, "player/setnotificationtoken", NON_BLOCKING, Text("ntoken"));
// Empty strings and false become null, so a call can set one account and pass "" for the others.
// The four strings must keep this order.
REQUEST(PlayerSetPlatformIdMessage, Logged, "player/setplatformid", NON_BLOCKING, Text("facebook_id", UnlessEmpty), Text("fb_tkn", UnlessEmpty), Text("apple_id", UnlessEmpty), Text("google_id", UnlessEmpty), Flag("confirm", UnlessEmpty));
// The ids are sent as one string, such as "12,40", and an empty list becomes null.
REQUEST(PlayerSetSkinMessage, Logged, "player/setskin", NON_BLOCKING, ULongs("skins_csv", UnlessEmpty));
REQUEST(PlayerShopBuyMessage, Logged, "player/shopbuy", BLOCKING, Long("shop_id"));
REQUEST(PlayerUseDeepLinkMessage, Logged, "player/usedeeplink", NON_BLOCKING, Text("code"));
REQUEST(PlayerUserFriendCodeMessage, Logged, "player/userfriendcode", NON_BLOCKING, Text("code"));
REQUEST(PlayerVoidMessage, Logged, "player/void", NON_BLOCKING);

// The language is added by the request, so the name is the only argument.
REQUEST(CheckNameMessage, Unlogged, "checkname", NON_BLOCKING, Text("name"), Found("lang", Device::Language));
REQUEST(CheckForMaintenanceMessage, Unlogged, "checkmaintenance", NON_BLOCKING);
// Takes no arguments, since both values are looked up. Either may be null, for example the
// language if there is no local data.
REQUEST(CreatePlayerMessage, Unlogged, "createplayer", BLOCKING, Found("country_code", Device::CountryCode), Found("lang", Device::Language));
REQUEST(GetFilesInfoMessage, Unlogged, "getfilesinfo", NON_BLOCKING, Text("version"), Text("platform"), Int("quality"));
REQUEST(CheckLatestVersion, Unlogged, "getlatestclientversion", NON_BLOCKING);
REQUEST(StartupConfigMessage, Unlogged, "getpreconfig", NON_BLOCKING);
REQUEST(GetStaticDataMessage, Unlogged, "getstaticdata", NON_BLOCKING);
// Takes the same four strings in the same order as `PlayerSetPlatformIdMessage`, but belongs to
// the `Unlogged` group and has no `confirm` flag.
REQUEST(LoginByPlatformIdMessage, Unlogged, "loginbyplatformid", NON_BLOCKING, Text("facebook_id", UnlessEmpty), Text("fb_tkn", UnlessEmpty), Text("apple_id", UnlessEmpty), Text("google_id", UnlessEmpty));
REQUEST(NoopMessage, Unlogged, "nop", NON_BLOCKING);

#undef REQUEST
// clang-format on

}  // namespace game::Requests
