/*
 * Runs purchases through the whole game, against a test server and a simulated store. A test
 * brings the client to the home screen, buys an offer, and steers the server's answer to the
 * verification request, which may be refused, held, lost or given without a status. It then
 * compares three things: the cover that blocks the screen, the results that the callback has
 * collected, and the player's gems. Payment statuses reach the client inside that answer or as
 * separate messages, so several tests exist only to vary their order. Paid but unconfirmed
 * purchases outlive a run of the game, and a second start is how tests check that they are
 * delivered.
 */
#include "client/core/GameServices.h"
#include "client/services/StoreInitializer.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "game/actions/Gameplay.h"
#include "game/model/Offers.h"
#include "game/model/Player.h"
#include "game/rules/PlayerOffers.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using framework::IStoreClient;
using framework::PaymentTransactionResult;
using game::model::Player;
using game::model::Root;

// Tests use the game only through these helpers, so the steps that must precede a purchase and the
// two phases of the blocker are written once.
class StoreTest : public GameOnDevice {
protected:
    // Starts the game and returns only when the store knows its products, because a purchase
    // before that ends without a blocker. Tests call it again to simulate the next start, at which
    // open purchases are verified.
    void Play() {
        Start();
        EnterHome();
        Until([] { return Store().GetProduct("gems_100").has_value(); });
    }

    // Looks the service up at each call, so no test keeps a reference to it from one start of the
    // game to the next.
    static IStoreClient& Store() { return *GameServices::GetService<IStoreClient>(); }
    static std::int64_t Gems() { return GameServices::Data(&Root::player, &Player::gems); }

    // Returns before the purchase is complete. The callback adds its result later, so a test has
    // to wait for the blocker or for results before it checks anything.
    void Buy(std::int32_t offer) {
        Store().Buy(GameServices::Gameplay()->PlayerOffers().GetOffer(offer),
                    [this](const auto& status) { results.push_back(status.Result()); });
    }
    bool IsBlocked() { return driver->Sees("PaymentBlocker/Cover"); }
    // Waits for the blocker to appear before waiting for its end. Right after Buy it may not be
    // visible yet, and a single wait for its absence would succeed at once, before the purchase
    // has begun.
    void UntilUnblocked(Where where = Where::current()) {
        Until([this] { return IsBlocked(); }, where, "the blocker");
        Until([this] { return !IsBlocked(); }, where, "the end of the blocker");
    }
    // One entry for each callback, in the order of the calls. Nothing here empties it, so tests
    // that buy in a loop take the entries out with std::exchange or clear it.
    std::vector<PaymentTransactionResult> results;
};

TEST_F(StoreTest, StoreHasAProductForEveryPaidOffer) {
    Play();
    for (const auto& [id, offer] : GameServices::Data(&Root::offers)->Value())
        if (ValueOf(offer->price) > 0) {
            // A paid offer needs a product under its own id. The assertion has to stop the test if
            // there is none, since the product is dereferenced right after it.
            const auto product = Store().GetProduct(ValueOf(offer->productId).value_or(""));
            ASSERT_TRUE(product) << ValueOf(offer->productId).value_or("");
            // Offers keep prices in hundredths: 199 becomes 1.99. Dividing by 100.0 and not by 100
            // keeps the cents.
            EXPECT_EQ(product->simplifiedPrice, framework::ToText(ValueOf(offer->price) / 100.0));
        }
    EXPECT_EQ(Store().GetProduct("gems_100")->formattedPrice, "$1.99");
}

TEST_F(StoreTest, UnavailableStoreIsInitializedAgainAtTheNextLogin) {
    const auto restart = [] { GameServices::Gameplay()->gameActions.Restart(); };
    const auto leave = [this] { LeaveGameBriefly(); };
    // Both ways to log in again are tried: a restart from within the game and a short absence from
    // it. The lambdas have different types, so the list needs std::function.
    for (const std::function<void()>& logInAgain : {std::function<void()>(restart), {leave}}) {
        Start();
        // The store has to become unavailable after Start and before EnterHome, so that this login
        // finds it that way.
        outside->store.SetAvailable(false);
        EnterHome();
        // Gives the initialization time to finish. Without the wait, a missing product could just
        // mean that the store isn't ready yet.
        driver->Wait(0.5f);
        EXPECT_FALSE(Store().GetProduct("gems_100"));
        // A purchase that can't begin must not leave the player behind the blocker.
        Buy(1);
        driver->Wait(0.5f);
        EXPECT_FALSE(IsBlocked());
        outside->store.SetAvailable(true);
        logInAgain();
        // The game isn't started again here, so the products can only come from the new login.
        Until([] { return Store().GetProduct("gems_100").has_value(); });
    }
}

TEST_F(StoreTest, GameIsBlockedUntilThePurchaseIsDelivered) {
    for (const auto& [width, height] : {std::pair(1080, 2340), std::pair(720, 1280)}) {
        screen = {width, height};
        Play();
        const std::int64_t gems = Gems();
        Buy(1);
        // UntilUnblocked would wait past the moment that matters here: the picture and the tap
        // below need the blocker on the screen.
        Until([this] { return IsBlocked(); });
        driver->Wait(0.5f);
        driver->SavePicture(testing::TempDir() + "payment_" + std::to_string(width) + ".png");
        // The driver refuses to tap a button that is covered, so the exception proves that the
        // blocker really keeps touches from the home screen.
        EXPECT_THROW(driver->Tap("Fight/Go"), engine::DriverError);
        Until([this] { return !IsBlocked(); });
        EXPECT_EQ(Gems(), gems + 100);
        // Takes the result out as well as checking it, so that the second screen size starts with
        // an empty list.
        EXPECT_EQ(std::exchange(results, {}), std::vector{PaymentTransactionResult::Ok});
        EXPECT_TRUE(driver->Sees("Payment successful!"));
        // The purchase has to be the last event tracked. Its 199 cents are the $1.99 that the
        // store shows for this product.
        const auto& told = outside->tracking.Events().back();
        EXPECT_EQ(told.name, "business");
        EXPECT_EQ(told.values[1], std::pair(std::string("cents"), std::string("199")));
    }
}

TEST_F(StoreTest, CancelledPurchaseDoesNotCallBack) {
    Play();
    const std::int64_t gems = Gems();
    // The player's own cancellation isn't an error: the blocker goes away, but the callback gets
    // no result at all.
    outside->store.SetFailure(platform::PurchaseFailure::Cancelled);
    Buy(1);
    UntilUnblocked();
    EXPECT_TRUE(results.empty());
    // The next purchase doesn't call the callback of the cancelled one either.
    outside->store.SetFailure({});
    // This purchase has no callback of its own, so an entry in results could come only from the
    // callback of the cancelled one. The 1200 gems below show that the purchase itself went
    // through.
    Store().Buy(GameServices::Gameplay()->PlayerOffers().GetOffer(3), {});
    UntilUnblocked();
    EXPECT_TRUE(results.empty());
    EXPECT_EQ(Gems(), gems + 1200);
}

TEST_F(StoreTest, PurchaseThatTheServerRefusedIsDeliveredAtTheNextStart) {
    const std::string verify = "logged/offer/androidverify";
    // The refusal lasts until RespondNormally, so repeated requests can't deliver either purchase
    // during the first run.
    server.OverrideResponse(verify, {.error = "not now", .times = server::GameServer::ALWAYS});
    Play();
    const std::int64_t gems = Gems();
    for (const std::int32_t offer : {1, 3}) {
        Buy(offer);
        UntilUnblocked();
    }
    EXPECT_EQ(results, std::vector(2, PaymentTransactionResult::Error));
    EXPECT_EQ(Gems(), gems);

    server.RespondNormally();
    // Nothing is bought after this start. The gems come from the two open purchases: 100 for offer
    // 1 and 1200 for offer 3, which makes 1300.
    Play();
    Until([&] { return Gems() == gems + 1300 && !IsBlocked(); });
    // Both purchases have been confirmed, so both offers can be bought again.
    driver->Wait(0.5f);
    results.clear();
    Buy(1);
    UntilUnblocked();
    Buy(3);
    UntilUnblocked();
    EXPECT_EQ(results, std::vector(2, PaymentTransactionResult::Ok));
    // 1300 from the delivery at the start and 1300 from buying both offers again.
    EXPECT_EQ(Gems(), gems + 2600);
}

TEST_F(StoreTest, LostVerificationIsRequestedAgain) {
    Play();
    const std::int64_t gems = Gems();
    // Without a number of times, the override doesn't last: the repeated request gets a normal
    // answer, and the player sees a successful purchase.
    server.OverrideResponse("logged/offer/androidverify", {.isHangingUp = true});
    Buy(1);
    Until([this] { return !results.empty(); });
    EXPECT_EQ(results, std::vector{PaymentTransactionResult::Ok});
    Until([this] { return !IsBlocked(); });
    EXPECT_EQ(Gems(), gems + 100);
}

TEST_F(StoreTest, UndeliveredPurchaseIsExplainedToThePlayerAndLoggedWithItsOrder) {
    const std::string unconfirmed =
        "Your purchase isn't confirmed yet. We'll check again when you next start the game.";
    // Puts the value into the response as raw JSON. "null" gives {"payment_status": null}, and an
    // object has to bring its own braces.
    const auto status = [](const std::string& value) {
        return server::GameServer::ResponseOverride{
            .isBare = true, .more = server::Json::Parse(R"({"payment_status": )" + value + "}")};
    };
    // Each case pairs a response with the text that the player must see. A reason given by the
    // server is shown as it is; where the outcome stays open, the text promises another check at
    // the next start.
    const struct {
        const char* name;
        server::GameServer::ResponseOverride response;
        std::string text;
    } cases[] = {
        {"lost connections", {.isHangingUp = true, .times = server::GameServer::ALWAYS}, unconfirmed},
        {"refused request", {.error = "not now"}, "not now"},
        {"no status", status("null"), unconfirmed},
        {"unknown status", status(R"({"status": "Perhaps"})"), unconfirmed},
        {"the server's own message", status(R"({"status": "Error"})"), "payment error"}};
    // The listener shares ownership of the text. If the test is left early, before the listener is
    // removed, a later message still has a string to be written to.
    const auto log = std::make_shared<std::string>();
    const int listener = engine::log::AddMainThreadListener(
        [log](const engine::log::Message& message) { *log += message.text + "\n"; });
    for (const auto& [name, response, text] : cases) {
        SCOPED_TRACE(name);
        Play();
        // An alert that is still open could be mistaken for the one this case expects.
        Until([this] { return !driver->Sees("Messages/Alert"); });
        // Set after Play, because the start verifies the purchase left open by the previous case,
        // and that request would use up the response meant for this one.
        server.OverrideResponse("logged/offer/androidverify", response);
        Buy(1);
        // Empties the list in the same step that finds a result, which leaves nothing behind for
        // the next case.
        Until([this] { return !std::exchange(results, {}).empty(); }, 0.03f);
        driver->Wait(0.5f);
        EXPECT_EQ(driver->Text("Messages/Alert"), text);
        const server::Json orders =
            server::Json::Parse(*engine::ReadFile(folder.path / "services/orders.json"));
        // The store adds new orders at the end of its file, so the last one belongs to this case.
        // Its id also tells this log message from those of the earlier cases, since the log is
        // never cleared.
        const std::string order = server::Text(server::At(orders.Items().back(), {"id"}));
        EXPECT_NE(log->find("purchase not delivered, order: " + order), std::string::npos);
        server.RespondNormally();
    }
    engine::log::RemoveListener(listener);
}

TEST_F(StoreTest, PurchaseIsNotCalledUnconfirmedIfTheStatusOfAnotherConfirmedIt) {
    const std::string verify = "logged/offer/androidverify";
    Play();
    // Two refusals, one for each purchase, leave both open for the next start.
    server.OverrideResponse(verify, {.error = "not now", .times = 2});
    for (const std::int32_t offer : {1, 3}) {
        Buy(offer);
        UntilUnblocked();
    }
    // The game has to stop before the requests are forgotten. Otherwise a late request of this run
    // could count as one of the two expected after the start.
    Stop();
    server.ForgetRequests();
    // Both requests are answered, but without a status, so both verifications go on waiting for
    // one.
    server.OverrideResponse(verify, {.more = server::Json::Parse(R"({"payment_status": null})"), .times = 2});
    Start();
    EnterHome();
    Until([&] { return Sent(verify) == 2; });
    UntilAnswered();
    server::Json confirmed = server::Json::List();
    for (const server::Json& request : SentRequests(server, verify)) {
        // The receipt is JSON inside a JSON string, so it has to be parsed a second time to reach
        // its order id.
        const server::Json receipt =
            server::Json::Parse(server::Text(server::At(request, {"transaction_data"})));
        confirmed.Add(server::Json::Object({{"trans_id", server::At(receipt, {"orderId"})}}));
    }
    // A single status confirms both purchases. The verification that didn't receive it as its own
    // must still notice that its purchase is settled, or it would end with the alert about an
    // unconfirmed purchase.
    server.SendRaw(R"({"payment_status": {"status": "Ok", "confirmed_transactions": )" + confirmed.Write() +
                   "}}");
    UntilSeen("Payment successful!");
    Until([this] { return !IsBlocked(); }, 0.1f);
    driver->Wait(0.5f);
    EXPECT_FALSE(driver->Sees("Messages/Alert"));
}

// The refused purchase stays open in the store, so the second Buy delivers it instead of charging
// again. The results are Error and then Ok, and the gems grow by 100, not by 200.
TEST_F(StoreTest, BuyingAgainDeliversAPurchaseThatWasAlreadyPaid) {
    Play();
    const std::int64_t gems = Gems();
    server.OverrideResponse("logged/offer/androidverify", {.error = "not now"});
    Buy(1);
    UntilUnblocked();
    Buy(1);
    UntilUnblocked();
    EXPECT_EQ(results, (std::vector{PaymentTransactionResult::Error, PaymentTransactionResult::Ok}));
    EXPECT_EQ(Gems(), gems + 100) << "paid once, delivered once";
}

TEST_F(StoreTest, PurchaseIsDeliveredOnlyToThePlayerWhoPaid) {
    constexpr std::int64_t MIRA = 1002;
    // Reads the gems from the server's world, because the client knows only the player who is
    // logged in, and this test compares two.
    const auto gemsOf = [this](std::int64_t id) {
        std::int64_t gems = 0;
        server.With([&](server::World& world) {
            gems = server::Number(server::At(world.Enter(id).own, {"player", "gems"}));
        });
        return gems;
    };
    Play();
    const std::int64_t gemsOfWren = gemsOf(WREN);
    const std::int64_t gemsOfMira = gemsOf(MIRA);
    server.OverrideResponse("logged/offer/androidverify", {.error = "not now"});
    Buy(1);
    UntilUnblocked();
    // The account changes while Wren's purchase is still open. The next start happens as the other
    // player and has to deliver it to Wren.
    Happen("become", MIRA);
    Until([] { return GameServices::Data(&Root::player, &Player::id) == MIRA; });
    Play();
    Until([&] { return gemsOf(WREN) == gemsOfWren + 100; });
    // Checked only after Wren has received the gems. Before that, an unchanged amount would prove
    // nothing.
    EXPECT_EQ(gemsOf(MIRA), gemsOfMira);
}

TEST_F(StoreTest, UnrelatedPaymentStatusDoesNotEndAVerification) {
    // None of these statuses names the purchase under way: the first confirms another transaction,
    // and the other two carry no ids.
    for (const char* const status : {R"({"status": "Ok", "confirmed_transactions": [{"trans_id": "OLD"}]})",
                                     R"({"status": "Error"})", R"({"status": "FixAll"})"}) {
        Play();
        const std::int64_t gems = Gems();
        server.ForgetRequests();
        // The held response keeps the verification open until RespondNormally, so the status is
        // sure to arrive in the middle of it.
        server.OverrideResponse("logged/offer/androidverify", {.isHeld = true});
        Buy(1);
        Until([this] { return Sent("logged/offer/androidverify") > 0; });
        server.SendRaw(std::string(R"({"payment_status": )") + status + "}");
        // An alert shows that the client has handled the status. A result would mean that the
        // status ended the purchase, and waiting for either lets the checks below report that
        // instead of running out of time.
        Until([this] { return driver->Sees("Messages/Alert") || !results.empty(); });
        EXPECT_TRUE(IsBlocked()) << status;
        server.RespondNormally();
        Until([this] { return !IsBlocked(); });
        EXPECT_EQ(std::exchange(results, {}), std::vector{PaymentTransactionResult::Ok}) << status;
        EXPECT_EQ(Gems(), gems + 100);
    }
}

TEST_F(StoreTest, PaymentStatusMayArriveBeforeOrAfterTheResponse) {
    const std::string verify = "logged/offer/androidverify";
    const server::Json noStatus = server::Json::Parse(R"({"payment_status": null})");
    // Confirms the purchase of the latest request, so it may be called only after that request has
    // arrived. The lowercase "ok" has to work like the "Ok" of the other tests.
    const auto sendStatus = [&] {
        const std::string receipt =
            server::Text(server::At(SentRequests(server, verify).back(), {"transaction_data"}));
        const std::string id = server::Text(server::At(server::Json::Parse(receipt), {"orderId"}));
        server.SendRaw(R"({"payment_status": {"status": "ok", "confirmed_transactions": [{"trans_id": ")" +
                       id + R"("}]}})");
    };
    enum class Arrival { BeforeResponse, AfterResponse, AfterTheTimeout };
    for (const Arrival arrival :
         {Arrival::BeforeResponse, Arrival::AfterResponse, Arrival::AfterTheTimeout}) {
        SCOPED_TRACE(static_cast<int>(arrival));
        Play();
        server.ForgetRequests();
        // The response never carries a status, whatever the arrival, so the one from sendStatus is
        // the only one.
        server.OverrideResponse(verify, {.isHeld = arrival == Arrival::BeforeResponse, .more = noStatus});
        Buy(1);
        Until([&] { return Sent(verify) > 0; });
        if (arrival == Arrival::BeforeResponse) {
            sendStatus();
            Until([this] { return driver->Sees("Payment successful!"); });
            // The status alone doesn't end the purchase: the player already sees the message, but
            // the blocker stays until the response has come too.
            EXPECT_TRUE(IsBlocked());
            server.RespondNormally();
        } else {
            UntilAnswered();
            driver->Wait(1);
            EXPECT_TRUE(IsBlocked());
            EXPECT_TRUE(results.empty());
            // With no status coming, the client gives up by itself and reports an error.
            if (arrival == Arrival::AfterTheTimeout) Until([this] { return !IsBlocked(); }, 0.1f);
            sendStatus();
        }
        Until([this] { return driver->Sees("Payment successful!") && !IsBlocked(); });
        const bool isInTime = arrival != Arrival::AfterTheTimeout;
        // A late status can't change the Error that was already reported, but it still shows the
        // message and confirms the purchase.
        EXPECT_EQ(std::exchange(results, {}),
                  std::vector{isInTime ? PaymentTransactionResult::Ok : PaymentTransactionResult::Error});
        // The store sells the offer again only if this purchase has been confirmed.
        const std::int64_t gems = Gems();
        Buy(1);
        UntilUnblocked();
        EXPECT_EQ(Gems(), gems + 100);
        results.clear();
    }
}

TEST_F(StoreTest, FindsAPurchaseByAnyIdThatTheServerUses) {
    const std::string verify = "logged/offer/androidverify";
    // The first two are fields of the receipt. The third isn't, so no id is found and the status
    // uses a number that the client has never sent.
    for (const char* const name : {"orderId", "purchaseToken", "a number of its own"}) {
        SCOPED_TRACE(name);
        Play();
        // Returns the status that confirms this purchase instead of sending it, so that the test
        // can choose the moment and send it twice.
        const auto buy = [&](const std::string& number) {
            server.ForgetRequests();
            server.OverrideResponse(verify, {.more = server::Json::Parse(R"({"payment_status": null})")});
            Buy(1);
            Until([&] { return Sent(verify) > 0; });
            UntilAnswered();
            const std::string receipt =
                server::Text(server::At(SentRequests(server, verify).back(), {"transaction_data"}));
            const std::string id = server::Text(server::At(server::Json::Parse(receipt), {name}));
            return R"({"payment_status": {"status": "Ok", "confirmed_transactions": [{"trans_id": ")" +
                   (id.empty() ? number : id) + R"(", "prod_id": "gems_100"}]}})";
        };
        const std::int64_t gems = Gems();
        const std::string first = buy("77001");
        server.SendRaw(first);
        UntilUnblocked();
        driver->Wait(0.5f);
        // The store sells the offer again only if this purchase has been confirmed.
        const std::string second = buy("77002");
        // The repeated status names the same product as the purchase under way but an earlier
        // transaction. It may show its message, but must not end the second purchase, so there is
        // still one result.
        server.SendRaw(first);
        Until([this] { return driver->Sees("Payment successful!"); });
        EXPECT_EQ(results.size(), 1u) << "another status for the first purchase";
        server.SendRaw(second);
        UntilUnblocked();
        EXPECT_EQ(std::exchange(results, {}), std::vector(2, PaymentTransactionResult::Ok));
        // Two purchases of 100 gems; the repeated status adds nothing.
        EXPECT_EQ(Gems(), gems + 200);
    }
}

TEST_F(StoreTest, ConfirmsOnlyTheDeliveredOneOfTwoPurchasesOfAProduct) {
    const std::string verify = "logged/offer/androidverify";
    const std::filesystem::path file = folder.path / "services/orders.json";
    const auto answer = [](const char* status) {
        return server::GameServer::ResponseOverride{.more = server::Json::Parse(status)};
    };
    Play();
    server.OverrideResponse(verify, {.error = "not now"});
    Buy(1);
    UntilUnblocked();
    // The game has to be stopped while the test rewrites the store's file.
    Stop();
    server::Json orders = server::Json::Parse(*engine::ReadFile(file));
    // A copy with its own id and token becomes a second open purchase of the same product, so the
    // product id alone can't tell the two apart.
    server::Json later = orders.Items()[0];
    later.Set("id", "HOST-2");
    later.Set("token", "2");
    orders.Add(later);
    // Reads the file again at each call, since the store changes it during the test. Order 0 is
    // the real purchase and order 1 its copy.
    const auto isConfirmed = [&](std::size_t order) {
        return server::At(server::Json::Parse(*engine::ReadFile(file)).Items()[order], {"isConfirmed"});
    };

    Write("services/orders.json", orders.Write());
    // The two overrides answer the two verifications in turn: the first purchase fails, the second
    // is confirmed. The numbers are the server's own and match no receipt, so each status has to
    // be tied to the request it answers.
    server.OverrideResponse(verify,
                            answer(R"({"payment_status": {"status": "Error", "confirmed_transactions": [],
                                    "error_transactions": ["77001"]}})"));
    server.OverrideResponse(verify, answer(R"({"payment_status": {"status": "Ok", "error_transactions": [],
                                    "confirmed_transactions": [{"trans_id": "77002", "prod_id": "gems_100"}]}})"));
    Play();
    UntilAnswered();
    // A fixed wait, because order 0 must stay unconfirmed and there is no event to wait for.
    driver->Wait(2);
    EXPECT_FALSE(IsBlocked());
    EXPECT_EQ(isConfirmed(0), false);
    EXPECT_EQ(isConfirmed(1), true);

    // The payment status has no transaction id, and arrives before the response.
    Stop();
    // The text was read before any confirmation, so writing it back opens both purchases again.
    Write("services/orders.json", orders.Write());
    server.ForgetRequests();
    server.OverrideResponse(verify,
                            {.isHeld = true, .more = server::Json::Parse(R"({"payment_status": null})")});
    Play();
    Until([&] { return Sent(verify) > 0; });
    // With only a product id to go by, the status must settle the purchase being verified and not
    // its twin.
    server.SendRaw(
        R"({"payment_status": {"status": "Ok", "confirmed_transactions": [{"prod_id": "gems_100"}]}})");
    Until([&] { return isConfirmed(0) == true; });
    server.RespondNormally();
    // Has to follow RespondNormally, which ends earlier overrides. The refusal keeps order 1 open,
    // so a confirmation of it could only come from the status above.
    server.OverrideResponse(verify, {.error = "not now"});
    Until([this] { return !IsBlocked(); });
    driver->Wait(2);
    EXPECT_EQ(isConfirmed(1), false);
}

TEST_F(StoreTest, VerificationFailsAfterThreeMissingResponses) {
    isServerSilent = true;
    const std::string verify = "logged/offer/androidverify";
    Play();
    // The connection stays open, but no answer ever comes. The client sends the request three
    // times in all, then reports an error and removes the blocker.
    server.OverrideResponse(verify, {.isSilent = true, .times = server::GameServer::ALWAYS});
    Buy(1);
    Until([this] { return !results.empty(); }, 0.05f);
    EXPECT_EQ(results, std::vector{PaymentTransactionResult::Error});
    Until([this] { return !IsBlocked(); });
    EXPECT_EQ(Sent(verify), 3u);
}

TEST_F(StoreTest, PurchaseDuringAReconnectionIsVerifiedOnce) {
    Play();
    // The slow login keeps the reconnection going for a while, with the purchase in the middle of
    // it.
    server.OverrideResponse("logged/player/init", {.delay = std::chrono::milliseconds(600)});
    Buy(1);
    Until([this] { return IsBlocked(); }, 0.001f);
    server.ForgetRequests();
    server.HangUp();
    Until([this] { return !results.empty(); });
    driver->Wait(0.5f);
    // Both the purchase and the new login have a reason to verify the open order, yet only one
    // request may arrive after the connection was cut.
    EXPECT_EQ(Sent("logged/offer/androidverify"), 1u);
}

TEST_F(StoreTest, GameIsNotBlockedForLongWithoutVerification) {
    Play();
    // With no request there is no answer to end the wait, so the blocker has to go away by itself,
    // and the callback stays silent.
    Store().SetSendVerificationRequest(false);
    Buy(1);
    UntilUnblocked();
    EXPECT_TRUE(results.empty());
}

/// On these screens, a button is the only way to continue, or the screen explains why there is none.
TEST_F(StoreTest, BlockerDoesNotCoverUpdateAndMaintenanceScreens) {
    const std::string version = "versionrequired";
    // Leaves a paid but undelivered purchase, which the next start will try to verify.
    const auto payWithoutDelivery = [this] {
        server.OverrideResponse("logged/offer/androidverify", {.error = "not now"});
        Buy(1);
        UntilUnblocked();
    };
    // Returns as soon as the blocker is up, so that the next step hits a purchase still in
    // progress.
    const auto waitForDialog = [this] {
        Buy(1);
        Until([this] { return IsBlocked(); }, 0.001f);
    };
    // The steps lead to a screen that replaces the game, and wayOut is the part of it that the
    // player must be able to see. The steps refer to the lambdas and the name above, so they may
    // run only within this test.
    const struct {
        const char* name;
        std::function<void()> steps;
        const char* wayOut;
    } cases[] = {
        {"a purchase under way",
         [&] {
             waitForDialog();
             Happen(version);
         },
         "Content/Update"},
        {"a purchase of the last run",
         [&] {
             payWithoutDelivery();
             // The login itself now demands an update, just when the old purchase is due for
             // verification. Only Start follows, because the home screen is never reached.
             server.OverrideResponse("logged/player/init",
                                     {.more = server::Json::Parse(R"({"version_required": "9.0.0"})")});
             Start();
         },
         "Content/Update"},
        {"a request that the player waits for",
         [&] {
             // The answer takes 400 ms and the update is demanded after about 100 ms, so the
             // request is still waiting for it.
             server.OverrideResponse("logged/offer/addpending", {.delay = std::chrono::milliseconds(400)});
             Buy(1);
             driver->Wait(0.1f);
             Happen(version);
         },
         "Content/Update"},
        {"a purchase while the server closes",
         [&] {
             waitForDialog();
             // Refusing new connections has to come before the hang-up, or the client could
             // reconnect at once and never see the maintenance screen.
             server.RefuseUpgrades(502);
             server.HangUp();
         },
         "ServerMaintenance/Notice"},
    };
    for (const auto& [name, steps, wayOut] : cases) {
        SCOPED_TRACE(name);
        // Both settings have to be undone, since a case may have changed either and Play needs a
        // working server.
        server.RespondNormally();
        server.RefuseUpgrades(0);
        Play();
        steps();
        Until([this, wayOut] { return driver->Sees(wayOut); });
        // Wait longer than the store and the server take.
        for (int i = 0; i < 30; ++i) driver->Wait(1);
        EXPECT_FALSE(IsBlocked());
        EXPECT_FALSE(IsTouchBlocked());
        // The maintenance screen has only a notice, so there is nothing to tap. On the update
        // screen, the tap would throw if anything still covered the button.
        if (std::string_view(wayOut).ends_with("Update")) {
            EXPECT_NO_THROW(driver->Tap(wayOut));
        }
    }
}

TEST_F(StoreTest, FixAllStatusConfirmsStuckPurchases) {
    Play();
    server.OverrideResponse(
        "logged/offer/androidverify",
        {.more = server::Json::Parse(
             R"({"payment_status": {"status": "FIXALL", "confirmed_transactions": []}})")});
    Buy(1);
    UntilUnblocked();
    EXPECT_EQ(results, std::vector{PaymentTransactionResult::FixAll});
    driver->Wait(0.5f);
    // Order ids start with "HOST-", so a match would mean that the journal still holds a purchase.
    EXPECT_EQ(engine::ReadFile(folder.path / "data/vorlith/transactions.dat")->find("HOST-"),
              std::string::npos)
        << "no purchase stays open in the journal";
    Buy(1);
    UntilUnblocked();
    EXPECT_EQ(results.back(), PaymentTransactionResult::Ok);
}

}  // namespace
}  // namespace client
