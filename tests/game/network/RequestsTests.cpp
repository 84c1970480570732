/*
 * Checks the text of the client's requests character by character, so the order of the parameters
 * counts too. The functions in `Requests` take a request's own values, while token, language,
 * country and device come from services, which the fixture therefore fills before a test creates a
 * message. `OwnPart` checks and removes what requests have in common, and the tests compare the
 * rest. Further tests cover requests built from console words and values that are added only at
 * times: tutorial progress, launch time and the launch by a notification.
 */
#include <ctime>

#include "framework/core/GameVersion.h"
#include "framework/core/ITutorialStatus.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/services/notifications/INotificationScheduler.h"
#include "game/localdata/LocalDataManager.h"
#include "game/network/AnalyticsParameters.h"
#include "game/network/Requests.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/TestVariable.h"

namespace game {
namespace {

using model::RollSlotType;

struct IndianLocale : framework::ILocale {
    std::string CountryCode() const override { return "IN"; }
    std::string LanguageCode() const override { return "hi"; }
    std::string TimeZoneName() const override { return "IST"; }
};

struct Tutorials : framework::ITutorialStatus {
    // A tutorial counts as active exactly while `progress` is set, so a test switches it on by
    // assigning one field.
    bool IsAnyTutorialActive() const override { return progress.has_value(); }
    std::optional<framework::TutorialProgress> Progress() const override { return progress; }
    std::optional<framework::TutorialProgress> progress;
};

// The id set by a test stands for the notification that launched the app. The scheduling methods
// do nothing.
struct Notifications : framework::INotificationScheduler {
    const std::string& AppStartNotificationId() const override { return id; }
    void Schedule(std::string_view, std::int64_t) override {}
    void CancelScheduledNotification(std::string_view) override {}
    void Reschedule(std::string_view) override {}
    bool HasScheduledNotification(std::string_view) const override { return false; }
    void ForceScheduleDelayedNotifications() override {}
    void RescheduleAll() override {}
    void ScheduleTestNotification(const std::string&, const std::string&, std::int64_t,
                                  std::int32_t) override {}
    void DisablePushNotifications(std::function<void(bool)>) override {}
    std::string id;
};

// This POSIX notation counts hours behind UTC, so `IST-5:30` lies 5 hours 30 minutes ahead of it.
// Requests report that as 5 * 60 + 30 = 330 minutes in `utc_offset`.
const tests::TestVariable ZONE("TZ", "IST-5:30");

class RequestsTests : public framework::ServicesFixture {
protected:
    RequestsTests() {
        services.AddService<LocalDataManager>(&*localData);
        locator->DeviceInfo().SetLocaleProvider(std::make_shared<IndianLocale>());
        localData->token.Set("secret");
        localData->preferredLanguage.Set("hi");
        // Throws away what the setup has logged, so that a test sees only its own lines.
        TakeLines();
    }

    // Storage and local data are constructed from the services, so this member has to stay above
    // them.
    framework::ServiceLocator& services = Create();
    framework::JsonFileLocalDataStorage storage{services, "QX", "storage.dat"};
    platform::FileKeyStore keys{folder.path / "key"};
    std::optional<LocalDataManager> localData{std::in_place, services.Logger(), storage, keys, nullptr};
};

/// Returns the request's text without the values that all requests of its kind have: "req_id", "version",
/// "platform" and, for logged requests, "token". Also checks these values.
std::string OwnPart(const NetworkMessage& message) {
    std::string text = message.ToText();
    // The id is taken from the message itself, so no test depends on its number. The opening brace
    // belongs to this part, which is why the expected texts end with a brace but don't begin with
    // one.
    std::string envelope = "{\"req_id\":" + std::to_string(message.Id()) + ",\"version\":\"" +
                           framework::GameVersion::VersionString() + "\",\"platform\":\"android\",";
    // Requests under `unlogged/` are sent without a token.
    if (message.GetFullMessageName().starts_with("logged/")) envelope += "\"token\":\"secret\",";
    EXPECT_TRUE(text.starts_with(envelope)) << text;
    // `substr` throws if the start lies beyond the end. With this limit, a text that is too short
    // gives an empty string, and the test goes on to report it.
    return text.substr(std::min(envelope.size(), text.size()));
}

// The types in the text can differ from those of the arguments. Flags are written as 1 and 0. An
// id is a number or a string depending on the request: `battle_id` is a string for
// `logged/battle/getbattle`, but a number for `logged/battle/move`. A `RollSlotType` is sent by
// name, and `None` leaves the parameter out. The byte 0xFF, which is not valid in UTF-8, becomes
// `|`.
TEST_F(RequestsTests, RequestsAreWrittenAsTheServerExpects) {
    using namespace Requests;
    const std::string name = services.DeviceInfo().Name();
    const std::string device = R"("device_id":")" + services.DeviceInfo().DeviceId() +
                               R"(","device_model":")" + services.DeviceInfo().Model() + R"(")";
    // Lists are sent as one string with commas, here `1,2`.
    const std::vector<std::int32_t> ints{1, 2};
    // The second value is 2^64 - 1, the largest that fits. It must not come out negative or
    // rounded.
    const std::vector<std::uint64_t> skins{3, 18446744073709551615u};
    const std::vector<std::string> friends{"10", "20"};
    // This is 2^53 + 1, the smallest positive integer that a double can't hold. If the value
    // passed through a double on its way, it would end in 2 instead of 3.
    constexpr std::int64_t BIG = 9007199254740993;

    // What is left out depends on the request. An empty optional is omitted, but a 0 in it is
    // sent, as in `GuildJoinMessage(5, 0)`. `GuildAddChatMessage` and `GuildTranslateChatMessage`
    // omit a second guild id of 0, while `GuildGetChatMessage` sends it as `guild2Id`. Empty
    // platform ids are omitted, but an empty `country` is sent. A false `add_observer` or
    // `confirm` is omitted, whereas a false `is_open` is sent as 0.
    const std::pair<NetworkMessage, std::string> CASES[] = {
        {ChatMessage("hi"), R"("msg":")" + name + R"(: hi","task":"chat"})"},
        {ChatMultiTestMessage("hi"), R"("msg":"hi","task":"chatmultitest"})"},

        {BattleGetBattleMessage(BIG, false),
         R"("battle_id":"9007199254740993","task":"logged/battle/getbattle"})"},
        {BattleGetBattleMessage(7, true),
         R"("battle_id":"7","add_observer":1,"task":"logged/battle/getbattle"})"},
        {BattleGetBattlesInfoMessage(), R"("task":"logged/battle/getbattlesinfo"})"},
        {ClaimSkirmishEnergyMessage(), R"("task":"logged/battle/claimskirmishenergy"})"},
        {DeleteBattleObserverMessage(BIG),
         R"("battle_id":9007199254740993,"task":"logged/battle/delobserver"})"},
        {BattleGetLeagueMessage(), R"("task":"logged/battle/getleague"})"},
        {BattleGetLeagueRankingMessage(), R"("task":"logged/battle/getleagueranking"})"},
        {BattleGetLeagueStatsMessage(), R"("task":"logged/battle/getleaguestats"})"},
        {BattleGetLineMessage(7, 2), R"("battle_id":"7","line_no":"2","task":"logged/battle/getline"})"},
        {BattleMoveMessage(5, 1, 7, RollSlotType::None, false),
         R"("multiplier":5,"line":1,"battle_id":7,"is_auto":0,"task":"logged/battle/move"})"},
        {BattleMoveMessage(5, 1, 7, RollSlotType::Crit, true),
         R"("multiplier":5,"line":1,"battle_id":7,"dev_force_move":"Crit","is_auto":1,"task":"logged/battle/move"})"},
        {BattleSendGiftMessage(3), R"("gift_no":3,"task":"logged/battle/sendgift"})"},
        {TrainingMoveMessage(1, 2, 3),
         R"("multiplier":1,"tutorial_no":2,"step_no":3,"task":"logged/battle/tutorial"})"},

        {GetBossEventPlayersProfileMessage(4), R"("boss_event_id":4,"task":"logged/bossevent/getplayers"})"},
        {BossEventMoveMessage(5, 1, 7, RollSlotType::BigXp, false),
         R"("multiplier":5,"line":1,"battle_id":7,"dev_force_move":"BigXp","is_auto":0,"task":"logged/bossevent/move"})"},

        {GuildAddChatMessage("a\"b\xFF", 0, std::nullopt), R"("msg":"a\"b|","task":"logged/guild/addchat"})"},
        {GuildAddChatMessage("hi", 5, 6),
         R"("msg":"hi","guild2_id":5,"boss_event_id":6,"task":"logged/guild/addchat"})"},
        {GuildShareChatMessage("line", 7, 5, 2, std::nullopt, std::nullopt),
         R"("msg":"","share_info":"line","share_battle_id":7,"share_guild2_id":5,"share_line_no":2,)"
         R"("task":"logged/guild/addchat"})"},
        {GuildShareChatMessage("crit", 7, 5, 2, "Ann", 0),
         R"("msg":"","share_info":"crit","share_battle_id":7,"share_guild2_id":5,"share_line_no":2,)"
         R"("share_name":"Ann","share_shields":0,"task":"logged/guild/addchat"})"},
        {GuildApplicationHandleMessage(8, "accept"),
         R"("application_id":8,"action":"accept","task":"logged/guild/applicationhandle"})"},
        {ApplyToGuildMessage(5), R"("guild_id":5,"task":"logged/guild/applicationcreate"})"},
        {GetApplicationListMessage(), R"("task":"logged/guild/applicationsget"})"},
        {GuildDemoteDeputyMessage(9), R"("member_id":9,"task":"logged/guild/demotedeputy"})"},
        {GuildEditMessage("G", "", "D", true, 4),
         R"("name":"G","country":"","desc":"D","is_open":1,"req_level":4,"task":"logged/guild/edit"})"},
        {GuildGetChatMessage({}, {}, {}), R"("task":"logged/guild/getchat"})"},
        {GuildGetChatMessage(30, 0, 6),
         R"("offset":30,"guild2Id":0,"boss_event_id":6,"task":"logged/guild/getchat"})"},
        {GetGuildHistoryMessage(5), R"("id":5,"task":"logged/guild/gethistory"})"},
        {GuildGetInfoMessage(), R"("task":"logged/guild/getinfo"})"},
        {GuildGetMembersMessage(), R"("task":"logged/guild/getmembers"})"},
        {GuildGetOtherGuildMessage(5), R"("guild_id":5,"task":"logged/guild/getotherguild"})"},
        {GuildGiveOwnerMessage(9), R"("member_id":9,"task":"logged/guild/giveowner"})"},
        {GuildJoinMessage(5, std::nullopt), R"("guild_id":5,"task":"logged/guild/join"})"},
        {GuildJoinMessage(5, 0), R"("guild_id":5,"invitation_id":0,"task":"logged/guild/join"})"},
        {JoinPopupStatusMessage("auto"), R"("type":"auto","task":"logged/guild/joinpopupstatus"})"},
        {GuildLeftListMessage(), R"("task":"logged/guild/leftlist"})"},
        {GuildMakeDeputyMessage(9), R"("member_id":9,"task":"logged/guild/makedeputy"})"},
        {PinChatMessage(18446744073709551615u, false),
         R"("msg_id":"18446744073709551615","pin":0,"task":"logged/guild/pinchat"})"},
        {GuildRemoveMemberMessage(9), R"("member_id":9,"task":"logged/guild/removemember"})"},
        {GuildSearchMessage("", ""),
         R"("query":"","country":"","utc_offset":330,"task":"logged/guild/search"})"},
        {GuildSetBannerMessage(ints), R"("banner_csv":"1,2","task":"logged/guild/setbanner"})"},
        {GuildCreateMessage("G", "", "D", ints, false, 4),
         R"("name":"G","country":"","desc":"D","banner_csv":"1,2","is_open":0,"req_level":4,)"
         R"("task":"logged/guild/takeover"})"},
        {GuildTranslateChatMessage(3, 0, 6),
         R"("msg_id":"3","boss_event_id":6,"task":"logged/guild/translatechat"})"},

        {OfferAddPendingMessage("gems", 4000000000u),
         R"("product_id":"gems","sub_id":4000000000,"task":"logged/offer/addpending"})"},
        {OfferAndroidVerify("r"), R"("transaction_data":"r","task":"logged/offer/androidverify"})"},
        {BuyFreeOfferMessage(3), R"("offer_id":3,"task":"logged/offer/freeverify"})"},
        {OfferGetOffersMessage(), R"("task":"logged/offer/getoffers"})"},
        {OfferIOSVerify("r"), R"("transaction_data":"r","task":"logged/offer/iosverify"})"},

        {RateGameMessage("", "ok", 5),
         R"("email":"","message":"ok","stars":5,"task":"logged/player/addrate"})"},
        {ChangePlayerName("Ann"), R"("name":"Ann","task":"logged/player/changename"})"},
        {CollectDailyRewardsMessage(), R"("task":"logged/player/collectdailyreward"})"},
        {ClaimFacebookFriendsRewardMessage(2),
         R"("no":2,"task":"logged/player/collectfacebookfriendsreward"})"},
        {PlayerCollectGiftMessage(3), R"("gift_id":3,"task":"logged/player/collectgift"})"},
        {ClaimSeasonPassRewardsMessage(3, 0),
         R"("no_normal":3,"no_premium":0,"task":"logged/player/collectseasonpass"})"},
        {PlayerConsoleMessage("help"), R"("param":"help","task":"logged/player/console"})"},
        {PlayerFacebookFriendsMessage(friends),
         R"("facebookid_csv":"10,20","task":"logged/player/fbfriends"})"},
        {PlayerFacebookFriendsMessage({}), R"("facebookid_csv":"","task":"logged/player/fbfriends"})"},
        {PlayerGetGiftsMessage(), R"("task":"logged/player/getgifts"})"},
        {PlayerGetHistoryMessage(2), R"("id":2,"task":"logged/player/gethistory"})"},
        {PlayerGetIndividualSeasonRankingMessage(), R"("task":"logged/player/getindividualseasonranking"})"},
        {PlayerGetProfileMessage(2), R"("id":2,"task":"logged/player/getprofile"})"},
        {PlayerInitMessage(false), R"("utc_offset":330,"country_code":"IN","player_lang":"hi",)" + device +
                                       R"(,"task":"logged/player/init"})"},
        {PlayerInitMessage(true),
         R"("utc_offset":330,"country_code":"IN","applaunch":"normal","player_lang":"hi",)" + device +
             R"(,"task":"logged/player/init"})"},
        {InviteToGuildMessage(2), R"("player_id":"2","task":"logged/player/invitetoguild"})"},
        {GetInvitationListMessage(), R"("task":"logged/player/invitationgetlist"})"},
        {PlayerActivateMountMessage(18446744073709551615u),
         R"("skin_id":18446744073709551615,"task":"logged/player/mountskin"})"},
        {PlayerNetTest(), R"("task":"logged/player/nettest"})"},
        {OpenChestMessage(1, 10, true),
         R"("chest_id":1,"ntimes":10,"for_key":1,"task":"logged/player/openchest"})"},
        {RejectInvitationToGuildMessage(2),
         R"("invitation_id":"2","task":"logged/player/rejectinvitationtoguild"})"},
        {SaveTutorialStepMessage(std::nullopt), R"("task":"logged/player/savetutorial"})"},
        {SaveTutorialStepMessage(0), R"("restore_state":0,"task":"logged/player/savetutorial"})"},
        {PlayerSendAppsFlyerDataMessage("x"),
         R"("appsflyer_id":"x","task":"logged/player/sendappsflyerdata"})"},
        {PlayerSetInfoMessage("x"), R"("info":"x","task":"logged/player/setinfo"})"},
        {PlayerSendNotificationTokenMessage(""),
         R"("ntoken":"","task":"logged/player/setnotificationtoken"})"},
        {PlayerSetPlatformIdMessage("f", "t", "", "", false),
         R"("facebook_id":"f","fb_tkn":"t","task":"logged/player/setplatformid"})"},
        {PlayerSetPlatformIdMessage("", "", "a", "g", true),
         R"("apple_id":"a","google_id":"g","confirm":1,"task":"logged/player/setplatformid"})"},
        {PlayerSetSkinMessage(skins),
         R"("skins_csv":"3,18446744073709551615","task":"logged/player/setskin"})"},
        {PlayerShopBuyMessage(3), R"("shop_id":3,"task":"logged/player/shopbuy"})"},
        {PlayerUseDeepLinkMessage("a;b"), R"("code":"a;b","task":"logged/player/usedeeplink"})"},
        {PlayerUserFriendCodeMessage("c"), R"("code":"c","task":"logged/player/userfriendcode"})"},
        {PlayerVoidMessage(), R"("task":"logged/player/void"})"},

        {CheckNameMessage("Ann"), R"("name":"Ann","lang":"hi","task":"unlogged/checkname"})"},
        {CheckForMaintenanceMessage(), R"("task":"unlogged/checkmaintenance"})"},
        {CreatePlayerMessage(), R"("country_code":"IN","lang":"hi","task":"unlogged/createplayer"})"},
        {CheckLatestVersion(), R"("task":"unlogged/getlatestclientversion"})"},
        {StartupConfigMessage(), R"("task":"unlogged/getpreconfig"})"},
        {GetStaticDataMessage(), R"("task":"unlogged/getstaticdata"})"},
        {LoginByPlatformIdMessage("f", "t", "", "g"),
         R"("facebook_id":"f","fb_tkn":"t","google_id":"g","task":"unlogged/loginbyplatformid"})"},
        {NoopMessage(), R"("task":"unlogged/nop"})"},
    };
    std::set<std::string> tasks;
    for (const auto& [message, expected] : CASES) {
        EXPECT_EQ(OwnPart(message), expected);
        tasks.insert(message.GetFullMessageName());
    }
    // This request carries the version and platform passed to it instead of the client's own, so
    // `OwnPart` would reject it, and the whole text is compared.
    const NetworkMessage files = GetFilesInfoMessage("9.9", "ios", 100);
    EXPECT_EQ(files.ToText(),
              "{\"req_id\":" + std::to_string(files.Id()) +
                  R"(,"version":"9.9","platform":"ios","quality":100,"task":"unlogged/getfilesinfo"})");
    tasks.insert(files.GetFullMessageName());

    std::set<std::string> blocking;
    // Goes through the registered requests, so that a new one without a case above fails the test.
    for (const RequestType* type : RequestType::All()) {
        // The number 1 has to be accepted for numbers, texts, flags and lists alike, so one value
        // per parameter is enough to create a request of whatever type.
        const std::vector<framework::Json> ones(type->Parameters().size(), 1);
        const std::optional<NetworkMessage> message = type->TryCreate(ones);
        ASSERT_TRUE(message) << type->Name();
        EXPECT_TRUE(tasks.contains(message->GetFullMessageName())) << type->Name() << " has no case here";
        if (message->IsBlocking()) blocking.insert(message->GetFullMessageName());
    }
    // The whole set is compared, so a request that starts or stops blocking the game has to be
    // changed here too.
    EXPECT_EQ(blocking,
              (std::set<std::string>{"logged/guild/join", "logged/guild/takeover", "logged/offer/addpending",
                                     "logged/offer/freeverify", "logged/player/changename",
                                     "logged/player/collectgift", "logged/player/openchest",
                                     "logged/player/shopbuy", "unlogged/createplayer"}));
}

// Console words arrive as text and are converted to the parameters' types. Comparing with the same
// request made from typed arguments shows that both ways agree.
TEST_F(RequestsTests, ConsoleWordsCreateTheSameRequestAsTypedArguments) {
    // The name has to be that of a registered request, because the search result is used directly.
    const auto create = [](std::string_view name, std::vector<framework::Json> words) {
        // Kept in a variable because the iterator found below points into it.
        const auto all = RequestType::All();
        const auto type = std::ranges::find(all, name, &RequestType::Name);
        const auto message = (*type)->TryCreate(words);
        return message ? OwnPart(*message) : "refused";
    };
    EXPECT_EQ(create("OpenChestMessage", {"1", "10", "true"}),
              OwnPart(Requests::OpenChestMessage(1, 10, true)));
    // The name of a roll slot type may be written in lower case.
    EXPECT_EQ(create("BattleMoveMessage", {"1", "2", "3", "crit", "false"}),
              OwnPart(Requests::BattleMoveMessage(1, 2, 3, RollSlotType::Crit, false)));
    // The invitation is optional, so its word may be missing. `OpenChestMessage` below is refused
    // with two words, as it needs all three.
    EXPECT_EQ(create("GuildJoinMessage", {"5"}), OwnPart(Requests::GuildJoinMessage(5, std::nullopt)));
    EXPECT_EQ(create("PlayerConsoleMessage", {}), R"("task":"logged/player/console"})");
    EXPECT_EQ(create("OpenChestMessage", {"1", "10"}), "refused");
    EXPECT_EQ(create("OpenChestMessage", {"one", "10", "true"}), "refused");
    EXPECT_EQ(create("PlayerSetSkinMessage", {"1,20"}),
              OwnPart(Requests::PlayerSetSkinMessage(std::array<std::uint64_t, 2>{1, 20})));
    // An empty word means an empty list, not a list with one empty entry.
    EXPECT_EQ(create("PlayerSetSkinMessage", {""}), OwnPart(Requests::PlayerSetSkinMessage({})));
    // One bad entry refuses the whole request. The lists contain a negative number, a word, an
    // empty entry in the middle and at the end, and 2^64, one more than the largest value that
    // fits.
    for (const char* const list : {"-1", "no", "1,,2", "1,", "1,18446744073709551616"})
        EXPECT_EQ(create("PlayerSetSkinMessage", {list}), "refused") << list;
    // Banner values are 32-bit numbers, of which the largest is 2147483647.
    EXPECT_EQ(create("GuildSetBannerMessage", {"99999999999"}), "refused");
    EXPECT_EQ(create("PlayerFacebookFriendsMessage", {"a,b"}),
              OwnPart(Requests::PlayerFacebookFriendsMessage(std::vector<std::string>{"a", "b"})));
}

TEST_F(RequestsTests, MissingTokenIsLeftOutAndLogged) {
    localData->token.Clear();
    // The stored entry has to go as well, so that the token can't be read back from there.
    storage.Delete("PLAYER__token");
    // `OwnPart` can't be used here, because it requires the token.
    const std::string text = Requests::PlayerVoidMessage().ToText();
    EXPECT_EQ(text.find("token"), std::string::npos) << text;
    // The request is written all the same. The warning names it without the `logged/` prefix.
    EXPECT_EQ(TakeLines().back(), "[WARNING] [GAME] empty param token addition in player/void");
}

TEST_F(RequestsTests, TutorialStepIsAddedToTheRequestsThatReportIt) {
    Tutorials tutorials;
    services.AddService<framework::ITutorialStatus>(&tutorials);
    const std::string plain = R"("task":"logged/player/void"})";
    // The service is registered, but no tutorial is active, so nothing is added.
    EXPECT_EQ(OwnPart(Requests::PlayerVoidMessage()), plain);

    // The values are the version, step, number of steps, step name, step to return to and the
    // request that reports them. With the last one empty, as here, logged requests of different
    // names report the progress, while `unlogged/nop` stays plain.
    tutorials.progress = {2, 11, 40, "roll", 9, ""};
    const std::string step =
        R"("tut_ver":2,"step_no":11,"step_all":40,"step_name":"roll","return_to_step":9,)";
    EXPECT_EQ(OwnPart(Requests::PlayerVoidMessage()), step + plain);
    EXPECT_EQ(OwnPart(Requests::NoopMessage()), R"("task":"unlogged/nop"})");
    // The request's own step number 3 replaces the tutorial's 11 and takes its place among the
    // tutorial's parameters. It isn't written a second time among the request's own.
    EXPECT_EQ(OwnPart(Requests::TrainingMoveMessage(1, 2, 3)),
              R"("tut_ver":2,"step_no":3,"step_all":40,"step_name":"roll","return_to_step":9,)"
              R"("multiplier":1,"tutorial_no":2,"task":"logged/battle/tutorial"})");

    // Now `player/savetutorial` reports the progress and `player/void` doesn't. The empty step
    // name and the missing step to return to are left out.
    tutorials.progress = {2, 11, 40, "", std::nullopt, "player/savetutorial"};
    EXPECT_EQ(OwnPart(Requests::PlayerVoidMessage()), plain);
    EXPECT_EQ(OwnPart(Requests::SaveTutorialStepMessage(std::nullopt)),
              R"("tut_ver":2,"step_no":11,"step_all":40,"task":"logged/player/savetutorial"})");
}

TEST_F(RequestsTests, StartDurationIsSentOnceEachTimeItIsSet) {
    AnalyticsParameters parameters;
    // Each call creates a new message, so a missing `launch_time` means that `parameters` no
    // longer holds it.
    const auto next = [&] {
        NetworkMessage message = Requests::NoopMessage();
        parameters.AddToMessage(message);
        return OwnPart(message);
    };
    const std::string plain = R"("task":"unlogged/nop"})";
    EXPECT_EQ(next(), plain);
    // The second round sets the same number again, and it has to be sent again: the assignment
    // counts, not a change of the value.
    for (int i = 0; i < 2; ++i) {
        parameters.startDuration = 1234;
        EXPECT_EQ(next(), R"("launch_time":1234,)" + plain);
        EXPECT_EQ(next(), plain);
    }
}

TEST_F(RequestsTests, LoginReportsThatANotificationLaunchedTheApp) {
    Notifications notifications;
    notifications.id = "energy";
    services.AddService<framework::INotificationScheduler>(&notifications);
    // In the table of requests above, where no notification is set up, the same call writes
    // `normal`, and `PlayerInitMessage(false)` leaves `applaunch` out.
    EXPECT_NE(OwnPart(Requests::PlayerInitMessage(true)).find(R"("applaunch":"notification")"),
              std::string::npos);
}

}  // namespace
}  // namespace game
