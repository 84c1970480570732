/*
 * Plays through the game's screens while a chosen request is lost, and checks that the player can
 * carry on and that client and server agree afterwards. A case in CASES prepares a screen and
 * calls Lose(), which makes the server fail for one task, triggers the request and waits until the
 * game has logged in again. The flags isCarriedOut and isBare select the kind of loss and must be
 * set before the case is played, since Lose() and the cases' expectations depend on them. The
 * separate tests at the end cover pauses, refused logins and responses that are held back.
 */
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GuildBattle.h"
#include "client/core/GuildLookup.h"
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Label.h"
#include "framework/services/social/FacebookFactory.h"
#include "framework/services/social/IFacebook.h"
#include "framework/services/store/IStoreClient.h"
#include "framework/ui/TutorialTag.h"
#include "game/model/Gifts.h"
#include "game/model/Guilds.h"
#include "game/model/SeasonPass.h"
#include "game/model/Skins.h"
#include "tests/client/PlayerAtHome.h"

namespace client {
namespace {

using game::model::Player;
using game::model::Root;
using server::Json;

/// Plays as Wren, whose connection is lost at the worst moments.
class ReloadTest : public PlayerAtHome {
public:
    using PlayerAtHome::driver;
    using PlayerAtHome::Happen;
    using PlayerAtHome::IsShown;
    using PlayerAtHome::Sent;
    using PlayerAtHome::server;
    using PlayerAtHome::Settle;
    using PlayerAtHome::ValueOnServer;

    // Leaves Wren logged in on the home screen, so the tests start from a settled state and can
    // count logins from there.
    ReloadTest()
        : PlayerAtHome({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN}) {
        Start();
        EnterHome();
        Settle();
    }

    // Settles after the condition has become true, so that the caller can tap right away. Use
    // Until() directly where a response is being held back.
    void Await(const std::function<bool()>& condition, Where where = Where::current(),
               std::string_view awaited = "this") {
        Until(condition, STEP, where, awaited);
        Settle(where);
    }
    void Await(const std::string& target, Where where = Where::current()) {
        Await([&] { return driver->Sees(target); }, where, target);
    }
    template <class... Config>
    void Open(PanelType panel, Config... config) {
        PanelsManager::Show(panel, config...);
        Await([panel] { return IsShown(panel); });
    }
    void Tap(const std::string& target, Where where = Where::current()) {
        driver->Tap(target, where);
        Settle(where);
    }
    // The popup can be there while the payment cover still lies over it, so the tap has to wait
    // for both.
    void CollectPurchase() {
        Await("RewardsPopup/Content/Collect");
        Await([this] { return driver->FindAll("PaymentBlocker/Cover").empty(); });
        Tap("RewardsPopup/Content/Collect");
    }
    // Takes the first of several matches and throws if there is none. Unlike Tap() it doesn't
    // settle, so Lose() can follow the request while it is under way.
    void TapFirst(const std::string& target) { driver->Tap(*driver->FindAll(target).at(0)); }
    bool Sees(const std::string& target) { return driver->Sees(target); }
    std::size_t Count(const std::string& target) { return driver->FindAll(target).size(); }

    /// Calls `ask`, which sends the request `task`. Then closes the connection instead of responding, and
    /// waits until the game has logged in again. With `isBare`, the server confirms the request without
    /// sending data instead: the screen must then stop waiting, and the data arrives with the next login,
    /// after a pause.
    void Lose(const std::string& task, const std::function<void()>& ask) {
        // The test may have sent the same request before, so Lose() waits for the count to grow
        // past this value instead of for a fixed number.
        const std::size_t sent = Sent("logged/" + task);
        if (isBare) {
            server.OverrideResponse("logged/" + task, {.isBare = true});
            ask();
            Await([&] { return Sent("logged/" + task) > sent; });
            // Gives the screen time to remove its blockers before they are looked for.
            driver->Wait(2);
            for (const char* const busy : {"MessageBlocker/Area", "Loading/Cover", "Waiting/Spinner"})
                EXPECT_FALSE(Sees(busy)) << busy;
            Away([] {});
            return;
        }
        // Must be read before `ask`, or a quick new login would already be included and the wait
        // below would never end.
        const std::size_t logins = Sent("logged/player/init");
        // Hanging up alone loses the request before it has any effect. Being silent as well means
        // that the server carries it out and just the response is lost.
        server.OverrideResponse("logged/" + task, {.isSilent = isCarriedOut, .isHangingUp = true});
        ask();
        // Waiting for the request alone would return while the game is still disconnected; the
        // additional login shows that it has recovered.
        Await([&] { return Sent("logged/" + task) > sent && Sent("logged/player/init") > logins; });
    }
    void Lose(const std::string& task, const std::string& button) {
        Lose(task, [&] { TapFirst(button); });
    }
    /// Taps the button again if the request was lost. If it was carried out, the button must have
    /// disappeared.
    void TapUnlessCarriedOut(const std::string& button) {
        if (isCarriedOut)
            EXPECT_FALSE(Sees(button));
        else
            Tap(button);
    }
    /// Pauses the game, calls `meanwhile`, and waits until the game has logged in again.
    void Away(const std::function<void()>& meanwhile) {
        const std::size_t logins = Sent("logged/player/init");
        driver->GetEngine().NotifyPause(true);
        // Lets the game run one step with the pause in force before `meanwhile` changes anything
        // on the server.
        driver->Step();
        meanwhile();
        driver->GetEngine().NotifyPause(false);
        Await([&] { return Sent("logged/player/init") > logins; });
    }

    std::int64_t Has(const char* key) { return server::Number(ValueOnServer({"player", key})); }
    // Compares the client's own copy of the data with the server's, so a reward that was shown but
    // not granted, or the reverse, is noticed.
    void ExpectCorrectData() {
        EXPECT_EQ(GameServices::Data(&Root::player, &Player::gems), Has("gems"));
        EXPECT_EQ(MyGuildId(), Has("guild"));
        ExpectCorrectTopBar();
    }

    // The account is set before the service is initialized, and the service is created just if it
    // doesn't exist yet.
    void SignInElsewhere() {
        outside->socialNetwork.SetAccount(platform::SocialProfile{
            .userId = "otto", .name = "Otto", .email = {}, .pictureAddress = {}, .friendIds = {}});
        if (!GameServices::GetService<framework::IFacebook>()) framework::FacebookFactory::Create();
        GameServices::GetService<framework::IFacebook>()->Initialize();
        Settle();
    }
    void Enter(const std::string& field, const std::string& text) {
        Tap(field);
        driver->Type(text);
        Settle();
    }
    void Search(const std::string& guild) {
        Enter("Query", guild);
        driver->PressKey(engine::Key::Return);
        Settle();
    }
    // Makes Wren the guild master and opens the master's menu. The client has to know about the
    // promotion before the menu is tapped, hence the wait.
    void Lead() {
        GameServices::LocalData()->seenGuildMasterTips.Set(true);
        Happen("promote", 2);
        Await([] { return FindMyGuildMaster() && FindMyGuildMaster()->id == MyId(); });
        Tap("BottomMenu/Guild");
        Tap("Ways/Lead");
    }
    // Products arrive from the store some time after the start. Until then GetProduct() is empty
    // and nothing could be bought.
    void EnterShop(const std::string& way) {
        Await([] {
            return GameServices::GetService<framework::IStoreClient>()->GetProduct("gems_100").has_value();
        });
        Tap(way);
    }
    /// Returns the button that collects the season pass's free reward at this many points.
    engine::Node& ClaimAt(const std::string& points) {
        // The text must match exactly, as in "425". The button is returned even if it is inactive,
        // because some tests check just that. Look it up again after a reload rather than keeping
        // the reference.
        for (engine::Node* const tier : driver->FindAll("Rows/Tier"))
            if (tier->Find("Milestone/Points")->Get<engine::Label>()->Text() == points)
                return *tier->Find("Normal/Claim");
        throw engine::DriverError("no visible tier at " + points);
    }
    // Finds the item by its tutorial tag, for example "hero_cosmetic_603" for 603, and skips
    // inactive nodes with the same tag. Throws instead of silently tapping nothing.
    void Wear(int item) {
        const std::string tag = "hero_cosmetic_" + std::to_string(item);
        for (auto* const found : driver->Find("Panels/HeroEdit").GetAllInChildren<framework::TutorialTag>())
            if (found->Owner().IsActive() && found->Tag() == tag) return driver->Tap(found->Owner());
        throw engine::DriverError("no visible item " + tag);
    }
    void ExpectNewHomeIn(const std::string& guild) {
        Await([&] { return IsShown(PanelType::Main) && GuildNameOf(MyGuildId()) == guild; });
    }

    /// Whether the server carries out the request, although its response or the data gets lost.
    bool isCarriedOut = false;
    /// Whether the server confirms the request without sending any data, instead of closing the connection.
    bool isBare = false;

protected:
    static constexpr float STEP = 0.05f;
};

// `play` is a plain function pointer, so the lambdas can't capture anything and get the test as
// `t`. They can use just its public members, which is why ReloadTest makes inherited ones public.
struct Case {
    const char* name;
    void (*play)(ReloadTest& t);
};

constexpr const char* APPLY = "Guilds/Guild/Numbers/Ways/In/Closed/Apply";
constexpr const char* GIFT = "Gifts/List/Content/Gift";

// clang-format off
const Case CASES[] = {
    {"DailyReward", [](ReloadTest& t) {
        t.Happen("newday");
        t.Await([] { return !GameServices::Data(&Root::player, &Player::dailyRewardTaken); });
        t.Open(PanelType::DailyRewards);
        t.driver->Wait(2);
        t.Lose("player/collectdailyreward", "Week/Collect");
        t.driver->Wait(2);
        if (!t.isCarriedOut) t.Tap("Week/Collect");
        // The panel has to close by itself, whether the first or the second request collected the
        // reward.
        t.driver->Wait(6);
        EXPECT_FALSE(t.IsShown(PanelType::DailyRewards));
        EXPECT_TRUE(GameServices::Data(&Root::player, &Player::dailyRewardTaken));
    }},
    {"Gift", [](ReloadTest& t) {
        t.Tap("Content/Gifts");
        const std::size_t gifts = t.Count(GIFT);
        t.Lose("player/collectgift", "Gift/Ways/Collect");
        if (!t.isCarriedOut) t.TapFirst("Gift/Ways/Collect");
        t.Settle();
        // One gift fewer in all cases: a carried out request must not need another tap, and a lost
        // one must not have removed the gift for good.
        EXPECT_EQ(t.Count(GIFT), gifts - 1);
        EXPECT_TRUE(t.ValueOnServer({"gifts", "301"}).IsNull());
    }},
    {"Celebration", [](ReloadTest& t) {
        t.Happen("gift", 7);
        t.Await("Content/Go");
        t.driver->Wait(2);
        t.Lose("player/collectgift", "Content/Go");
        t.driver->Wait(2);
        t.TapUnlessCarriedOut("Content/Go");
        // The second request is the repeated tap; after a request that was carried out there must
        // be none.
        EXPECT_EQ(t.Sent("logged/player/collectgift"), t.isCarriedOut ? 1u : 2u);
    }},
    {"BattleReport", [](ReloadTest& t) {
        t.TapFirst("Rewards/Reward");
        t.Await("BattleSummary/Window/Content/Claim");
        t.Lose("player/collectgift", "Content/Claim");
        t.TapUnlessCarriedOut("Content/Claim");
        EXPECT_FALSE(t.IsShown(PanelType::BattleSummary));
    }},
    {"SkirmishEnergy", [](ReloadTest& t) {
        t.Await("Claim/Take");
        t.Lose("battle/claimskirmishenergy", "Claim/Take");
        t.driver->Wait(2);
        t.TapUnlessCarriedOut("Claim/Take");
    }},
    {"PassTier", [](ReloadTest& t) {
        t.Open(PanelType::SeasonPassPanel);
        const std::int64_t gems = t.Has("gems");
        // Tiers share the same button path, so the button is found by its points instead of by
        // name.
        t.Lose("player/collectseasonpass", [&] { t.driver->Tap(t.ClaimAt("425")); });
        EXPECT_EQ(t.ClaimAt("425").IsActive(), !t.isCarriedOut);
        if (!t.isCarriedOut) t.driver->Tap(t.ClaimAt("425"));
        t.Settle();
        // The 15 gems arrive exactly once, from the first request or from the repeated one.
        EXPECT_EQ(t.Has("gems"), gems + 15);
    }},
    {"Roll", [](ReloadTest& t) {
        t.Tap("Fight/Go");
        // Both rolls are fixed to the same dice, so the result doesn't depend on luck.
        t.server.With([](server::World& world) { world.luck.dice.assign(2, {1, 1, 1}); });
        t.Lose("battle/move", "Dice/Roll");
        t.driver->Wait(2);
        // Rolls again whatever happened to the first request, so the server sees two moves in all
        // cases and the shown score has to include those that counted.
        t.Tap("Dice/Roll");
        t.driver->Wait(5);
        EXPECT_EQ(t.Sent("logged/battle/move"), 2u);
        const GuildBattle battle = GuildBattle::Find();
        EXPECT_EQ(t.driver->Text("Score/Own/Score"), std::to_string(battle.Rules().GetLineScore(MyGuildId(), battle.line).team1));
    }},
    {"RolledGift", [](ReloadTest& t) {
        t.Tap("Fight/Go");
        t.server.With([](server::World& world) { world.luck.dice.push_back({7, 7, 7}); });
        t.Tap("Dice/Roll");
        t.Await("Third/Card");
        t.Tap("Third/Card");
        // The message is awaited inside the callback, while it can still be seen. There is no
        // second tap: after a lost request the game itself has to get the gift through, and
        // afterwards the server must have no choice left open.
        t.Lose("battle/sendgift", [&] {
            t.TapFirst("Third/Send");
            if (t.isBare) return;
            t.Await(t.isCarriedOut ? "Connection lost. If your gift went out, it'll still get there."
                                   : "Your gift is on its way.");
        });
        t.server.With([](server::World& world) { EXPECT_TRUE(world.FindPlayer(MyId())->giftChoices.IsNull()); });
    }},
    {"Chest", [](ReloadTest& t) {
        t.EnterShop("BottomMenu/Shop");
        t.driver->Drag("Panels/Shop/List", {0, 300});
        t.Settle();
        t.TapFirst("Chests/Section/Grid/Chest");
        t.Await("Ways/One/Gems");
        // The same message is expected for all three losses. It has to fit both outcomes, since it
        // doesn't claim that the chest was paid for.
        t.Lose("player/openchest", [&] {
            t.TapFirst("Ways/One/Gems");
            t.Await("Connection lost. If you paid for the chest, everything in it is yours.");
            t.driver->SavePicture(testing::TempDir() + "chest_lost.png");
        });
        EXPECT_FALSE(t.IsShown(PanelType::ChestOpeningPanel));
    }},
    {"FreeGems", [](ReloadTest& t) {
        t.EnterShop("Bar/MoreGems");
        const std::int64_t gems = t.Has("gems");
        t.Lose("offer/freeverify", "FreeGems/Button/Price");
        t.TapUnlessCarriedOut("FreeGems/Button/Price");
        // Checks the server's number: 5 gems more, neither 0 nor 10, after either path.
        EXPECT_EQ(t.Has("gems"), gems + 5);
    }},
    {"EnergyOffer", [](ReloadTest& t) {
        t.Tap("Fight/Go");
        // Without energy the roll brings up the offer instead of a move. The client must know
        // about the 0 first.
        t.Happen("setenergy", 0);
        t.Await([] { return GameServices::Data(&Root::player, &Player::energy) == 0; });
        t.Tap("Dice/Roll");
        t.Lose("player/shopbuy", "EnergyOffer/Window/Content/Offer/Price");
        EXPECT_FALSE(t.IsShown(PanelType::EnergyBattleOffer)) << "the energy could be bought twice by mistake";
    }},
    {"Announcement", [](ReloadTest& t) {
        t.EnterShop("Bar/MoreGems");
        const std::int64_t gems = t.Has("gems");
        t.Lose("offer/addpending", "Gems/Grid/Gems/Price");
        // After a closed connection the player has to tap again, even if the server has already
        // noted the purchase. A bare confirmation is enough for the purchase to go on by itself.
        // In all cases just one purchase of 100 gems may arrive.
        if (!t.isBare) t.TapFirst("Gems/Grid/Gems/Price");
        t.CollectPurchase();
        EXPECT_EQ(t.Has("gems"), gems + 100);
    }},
    {"Receipt", [](ReloadTest& t) {
        t.EnterShop("Bar/MoreGems");
        const std::int64_t gems = t.Has("gems");
        t.Lose("offer/androidverify", "Gems/Grid/Gems/Price");
        // The purchase is already made when its verification gets lost, so the game has to repeat
        // the request without another tap.
        t.CollectPurchase();
        EXPECT_EQ(t.Has("gems"), gems + 100);
    }},
    {"Name", [](ReloadTest& t) {
        t.Open(PanelType::ChangePlayerName);
        t.Enter("ChangePlayerName/Window/Content/Name", "Otters");
        t.Lose("player/changename", "Window/Content/Confirm");
        t.TapUnlessCarriedOut("Window/Content/Confirm");
        EXPECT_EQ(server::Text(t.ValueOnServer({"player", "name"})), "Otters");
    }},
    {"Rating", [](ReloadTest& t) {
        t.Open(PanelType::RateUsPopup);
        t.Lose("player/addrate", "Great");
        t.TapUnlessCarriedOut("Great");
        EXPECT_TRUE(GameServices::Data(&Root::player, &Player::gameWasRated));
    }},
    {"LinkInSettings", [](ReloadTest& t) {
        t.SignInElsewhere();
        t.Open(PanelType::AccountManagement);
        t.Lose("player/setplatformid", "Facebook/Connect");
        // The connection must show up without a second tap, also if the request never took effect.
        t.Await("Facebook/Connected");
        EXPECT_FALSE(t.Sees("AccountManagement/Loading/Cover"));
    }},
    {"LinkForFriends", [](ReloadTest& t) {
        t.SignInElsewhere();
        t.Tap("Content/Friends");
        t.Lose("player/setplatformid", "FacebookConnect/Window/Content/Connect");
        t.Await([&t] { return t.IsShown(PanelType::FriendsPanel); });

        // Adds a friend on the server so that the reward can be claimed. This comes after the
        // link, when the friends panel is already open.
        t.server.With([](server::World& world) {
            world.Change(*world.FindPlayer(MyId()), Json::Parse(R"({"player2facebook": {"1002": "friend"}})"));
        });
        t.Await("Claim/Collect");
        t.Lose("player/collectfacebookfriendsreward", "Claim/Collect");
        if (!t.isCarriedOut) t.Tap("Claim/Collect");
        EXPECT_TRUE(t.driver->Text("Ladder/Count").ends_with("(goal: 3)")) << "the next reward should be shown";
    }},
    {"FriendCode", [](ReloadTest& t) {
        t.Open(PanelType::FriendCode);
        t.Enter("Code/Field", "1005");
        t.Lose("player/userfriendcode", [&] {
            t.TapFirst("Ways/Send");
            // Waits for the request in the bare case, so that the check for an alert doesn't come
            // before the server has answered.
            if (t.isBare) t.Await([&] { return t.Sent("logged/player/userfriendcode") > 0; });
            EXPECT_FALSE(t.Sees("Messages/Alert")) << "the server has reported no failure";
        });
        // Sends the code again in all cases. If the first request was carried out, the server's
        // refusal shows that the code was used then; otherwise the second attempt succeeds.
        t.TapFirst("Ways/Send");
        t.Await(t.isCarriedOut ? "error: You have already used this code." : "It's yours!");
    }},
    {"Look", [](ReloadTest& t) {
        t.Open(PanelType::HeroEdit);
        t.Tap("Tabs/Weapon");
        t.Wear(603);
        // Leaving the panel sends the new look. The screen is gone by then, so the player can't
        // repeat a lost request and the game has to do it.
        t.Lose("player/setskin", "HeroEdit/Back");
        const auto look = t.ValueOnServer({"player", "skin"}).Items();
        EXPECT_TRUE(std::ranges::any_of(look, [](const Json& item) { return server::Number(item) == 603; }));
    }},
    {"Message", [](ReloadTest& t) {
        t.Open(PanelType::Hero);
        t.Enter("Hero/Content/Message", " Hoo!");
        // As with the look, nothing is typed again: the server and the screen must both end up
        // with the new text.
        t.Lose("player/setinfo", [&] { t.driver->PressKey(engine::Key::Return); });
        EXPECT_TRUE(server::Text(t.ValueOnServer({"player", "inf"})).ends_with("Hoo!"));
        EXPECT_TRUE(t.driver->Text("Message/View/Text").ends_with("Hoo!"));
    }},
    {"Mount", [](ReloadTest& t) {
        t.Open(PanelType::HeroEdit);
        t.Tap("Tabs/Mount");
        t.Wear(702);
        t.Lose("player/mountskin", "Sheet/Ride");
        t.TapUnlessCarriedOut("Sheet/Ride");
        EXPECT_EQ(GameServices::Data(&Root::player)->mount->Id(), 702u);
    }},
    {"OlderMessages", [](ReloadTest& t) {
        GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
        t.Tap("ChatNotifier");
        t.Tap("First/Way");
        t.Lose("guild/getchat", [&] { t.driver->Drag("First/View/List", {0, -600}); });
        // A loading row that stayed would mean that the list still waits for the lost response.
        EXPECT_EQ(t.Count("List/Content/Loading"), 0u);
    }},
    {"ChatMessage", [](ReloadTest& t) {
        GameServices::LocalData()->seenGuildMasterChatTips.Set(true);
        t.Tap("ChatNotifier");
        t.Enter("Say/Text", "To the harbour!");
        t.Lose("guild/addchat", "Say/Send");
        // The text is kept if the message was lost, so the player can send it again, and cleared
        // if it was delivered, so it isn't sent twice.
        EXPECT_EQ(t.driver->Find<engine::InputField>("Say/Text").Text(), t.isCarriedOut ? "" : "To the harbour!");
    }},
    {"Invitation", [](ReloadTest& t) {
        t.Open(PanelType::HeroPreview, HeroPreviewPanelConfig{1101});
        const auto invite = [&t] {
            t.TapFirst("Buttons/Invite");
            if (t.isBare) t.Await("Your invitation is on its way.");
        };
        t.Lose("player/invitetoguild", invite);
        // The bare case has already seen its message inside `invite`. The others tap again, and
        // inviting once more must succeed even if the first invitation went out.
        if (t.isBare) return;
        t.TapFirst("Buttons/Invite");
        t.Await("Your invitation is on its way.");
    }},
    {"Search", [](ReloadTest& t) {
        t.Tap("BottomMenu/Guilds");
        t.Enter("Query", "foxes");
        // A bare confirmation brings no guilds, so the list is empty at first. After the next
        // login the guild must be there, because the next step taps its button.
        t.Lose("guild/search", [&] {
            t.driver->PressKey(engine::Key::Return);
            if (t.isBare) t.Await("Content/NoGuilds");
        });
        t.Lose("guild/applicationcreate", APPLY);
        t.TapFirst(APPLY);
        t.Await("Your request is with the guild.\nIf they accept, you're in!");
    }},
    {"SuggestionsAndJoin", [](ReloadTest& t) {
        // Being kicked makes the game ask for suggestions by itself, so there is no button to tap.
        // The suggestions must be shown although the first request for them was lost.
        t.Lose("guild/search", [&] { t.Happen("kick"); });
        EXPECT_GT(t.Count("Numbers/Ways"), 0u);
        t.Tap("GuildKicked/Content/Search");
        t.Search("kettle");
        t.Tap("Guilds/Guild/Numbers/Ways/In/Join");
        t.Lose("guild/join", "Answer/Join");
        t.TapUnlessCarriedOut("Answer/Join");
        t.ExpectNewHomeIn("Kettle Brigade");
    }},
    {"ChoiceByBanner", [](ReloadTest& t) {
        // The offered guild isn't fixed here, so success means any guild other than this one.
        const std::int64_t former = MyGuildId();
        t.Lose("guild/search", [] { PanelsManager::Show(PanelType::ChooseGuildPanel); });
        t.Lose("guild/join", "ChooseGuildByBanner/Content/Second");
        t.TapUnlessCarriedOut("ChooseGuildByBanner/Content/Second");
        t.Await([&] { return t.IsShown(PanelType::Main) && MyGuildId() != former; });
    }},
    {"Founding", [](ReloadTest& t) {
        t.Tap("BottomMenu/Guilds");
        t.Tap("GuildSearch/Content/Found/Create");
        t.Tap("Sheet/Next");
        t.Enter("GuildCreate/Content/Name", "Owls of Dawn");
        t.Lose("guild/takeover", "GuildCreate/Content/Next");
        t.TapUnlessCarriedOut("GuildCreate/Content/Next");
        t.ExpectNewHomeIn("Owls of Dawn");
    }},
    {"Banner", [](ReloadTest& t) {
        t.Lead();
        t.Tap("Lead/Changes/Banner");
        t.driver->Tap(t.driver->Find("Sheet/Choices/Content").Child(7));
        t.Lose("guild/setbanner", "Sheet/Next");
        t.server.With([](server::World& world) {
            EXPECT_EQ(server::Number(server::At(world.Common(), {"guilds", "11", "banner"}).Items().at(0)), 7);
        });
    }},
    {"Application", [](ReloadTest& t) {
        t.Lead();
        t.Tap("Lead/Applications");
        const std::size_t open = t.Count("Application/Reject");
        t.Lose("guild/applicationhandle", "Application/Reject");
        // The flag counts as 0 or 1: of three open applications, three remain if the request was
        // lost and two if it was carried out.
        EXPECT_EQ(t.Count("Application/Reject"), open - t.isCarriedOut);
    }},
    {"Members", [](ReloadTest& t) {
        constexpr std::int64_t CHLOE = 1005;
        t.Lead();
        game::GuildActions& actions = GameServices::Gameplay()->guildActions;
        // Calls the actions directly instead of using the screen. Whatever happens to these
        // requests, Wren must stay the master.
        t.Lose("guild/makedeputy", [&] { actions.MakeDeputy(CHLOE); });
        // Without a master the 0 makes the comparison fail instead of crashing the test.
        EXPECT_EQ(FindMyGuildMaster() ? FindMyGuildMaster()->id : 0, MyId());
        t.Lose("guild/removemember", [&] { actions.RemoveGuildMember(CHLOE, {}); });
        EXPECT_EQ(FindGuild(MyGuildId())->members->GetMember(CHLOE) == nullptr, t.isCarriedOut);
    }},
    {"BattlePreview", [](ReloadTest& t) {
        t.Lose("battle/getbattle", "Content/Battle");
        EXPECT_TRUE(t.IsShown(PanelType::BattlePreview));
        t.Tap("BattlePreview/Back");
    }},
};
// clang-format on

enum class Loss { Request, Response, Data };
// Indexed by Loss, so the order must be the same as in the enumeration.
constexpr const char* LOSSES[] = {"RequestLost", "ResponseLost", "DataLost"};

// The parameters are added here and not in ReloadTest, so that the tests below can use ReloadTest
// with TEST_F.
class LostResponseTest : public ReloadTest, public testing::WithParamInterface<std::tuple<Case, Loss>> {};

TEST_P(LostResponseTest, ScreenStaysUsableAndCorrect) {
    // Request sets neither flag, Response sets isCarriedOut, and Data sets both, because a bare
    // confirmation also means that the request was carried out.
    isCarriedOut = std::get<Loss>(GetParam()) != Loss::Request;
    isBare = std::get<Loss>(GetParam()) == Loss::Data;
    std::get<Case>(GetParam()).play(*this);
    EnterHome();
    ExpectCorrectData();
}

INSTANTIATE_TEST_SUITE_P(Requests, LostResponseTest,
                         testing::Combine(testing::ValuesIn(CASES),
                                          testing::Values(Loss::Request, Loss::Response, Loss::Data)),
                         [](const auto& test) {
                             // Gives names such as DailyRewardRequestLost, so a failure shows the
                             // case and the kind of loss.
                             return std::string(std::get<Case>(test.param).name) +
                                    LOSSES[static_cast<int>(std::get<Loss>(test.param))];
                         });

TEST_F(ReloadTest, RestartsInTheNewGuildIfAcceptedDuringAPause) {
    Happen("kick");
    Await("GuildKicked/Content/Search");
    Tap("GuildKicked/Content/Search");
    Search("foxes");
    Tap(APPLY);
    Away([this] { Happen("settle"); });
    ExpectNewHomeIn("Iron Foxes");
}

TEST_F(ReloadTest, RestartsOnceIfTheGuildWasLostDuringAPause) {
    for (const bool isThrownOut : {false, true}) {
        const std::size_t logins = Sent("logged/player/init");
        Away([&] {
            if (isThrownOut) return Happen("kick");
            server.With([](server::World& world) { world.Join(WREN, 0); });
        });
        Await([&] { return IsShown(isThrownOut ? PanelType::GuildKicked : PanelType::ChooseGuildPanelV2); });
        // One login follows the pause and one the restart into the new state. A higher count would
        // mean that the game restarted more than once.
        EXPECT_EQ(Sent("logged/player/init"), logins + 2);
        // Puts Wren back into the first guild, so the second round starts from the same state.
        server.With([](server::World& world) { world.Join(WREN, 11); });
        ExpectNewHomeIn("Night Owls");
    }
}

TEST_F(ReloadTest, RefusedLoginIsRepeatedSoThatPurchasesArrive) {
    const std::size_t logins = Sent("logged/player/init");
    server.OverrideResponse("logged/player/init", {.error = "no"});
    server.HangUp();
    // The first login after the hang-up is refused and the second one succeeds. The purchase below
    // then shows that the session really works.
    Await([&] { return Sent("logged/player/init") == logins + 2; });
    EnterHome();
    const std::int64_t gems = Has("gems");
    EnterShop("Bar/MoreGems");
    TapFirst("Gems/Grid/Gems/Price");
    Await("RewardsPopup/Content/Collect");
    EXPECT_EQ(Has("gems"), gems + 100);
}

TEST_F(ReloadTest, RequestWithoutAConnectionDoesNotBlockTheNext) {
    Open(PanelType::FriendCode);
    Enter("Code/Field", "1005");
    Away([this] { driver->PressKey(engine::Key::Return); });
    // The code was entered while the game was paused, and it must not be sent later either.
    EXPECT_EQ(Sent("logged/player/userfriendcode"), 0u);

    // The Return key sends the code only once, however long the response takes.
    server.OverrideResponse("logged/player/userfriendcode", {.isHeld = true});
    for (int i = 0; i < 2; ++i) {
        driver->Tap("Code/Field");
        driver->PressKey(engine::Key::Return);
    }
    // Uses Until() because the response is still held and the screen can't settle yet.
    Until([this] { return Sent("logged/player/userfriendcode") > 0; });
    server.RespondNormally();
    Settle();
    EXPECT_EQ(Sent("logged/player/userfriendcode"), 1u);
}

TEST_F(ReloadTest, PopupClaimsItsGiftAfterTheGiftsWereReloaded) {
    for (const auto& [layout, button] : {std::pair(7, "Content/Go"), {12, "SeasonRewards/Content/Collect"}}) {
        Happen("gift", layout);
        Await(button);
        driver->Wait(2);
        const std::size_t claims = Sent("logged/player/collectgift");
        // The second gift makes the login bring a changed list of gifts while the popup is open.
        // The popup must still claim its own gift, with exactly one request.
        Away([this] { Happen("gift", 1); });
        Tap(button);
        EXPECT_EQ(Sent("logged/player/collectgift"), claims + 1) << layout;
    }
}

TEST_F(ReloadTest, PendingClaimIsNotRepeatedAfterAnEarlierResponse) {
    const std::string claim = "logged/player/collectseasonpass";
    Open(PanelType::SeasonPassPanel);
    const std::int64_t gems = Has("gems");
    // The first claim is answered normally, and responses are held from the second one on.
    server.OverrideResponse(claim, {.isHeld = true, .from = 2});
    driver->Tap(ClaimAt("330"));
    GameServices::Gameplay()->seasonActions.ClaimSeasonPassRewards(6, 0);
    Until([&] { return Sent(claim) == 2; });
    driver->Wait(0.5f);
    // The response to the first claim must not bring back the button of the second, which is still
    // pending.
    EXPECT_FALSE(ClaimAt("425").IsActive());
    // Repeats the pending claim; the count below stays at 2 because the game must drop it.
    GameServices::Gameplay()->seasonActions.ClaimSeasonPassRewards(6, 0);
    server.RespondNormally();
    Settle();
    EXPECT_EQ(Sent(claim), 2u);
    EXPECT_FALSE(ClaimAt("425").IsActive());
    // At least 15, since the tier at 330 may add gems of its own.
    EXPECT_GE(Has("gems"), gems + 15);
}

}  // namespace
}  // namespace client
