/*
 * Repeatedly starts a separate program that plays the game and buys things, kills it at a random
 * moment while the server inside the test misbehaves in a random way, and then lets one last run
 * finish undisturbed. The folder and the server outlive the processes, so a new run finds what the
 * killed one left behind. At the end the orders file is compared with the offer counts and gems on
 * the server, and the game's transaction journal must be empty. The sequence for a run is
 * SetServerFault(), Start(), a random wait, then Kill().
 */
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <fstream>
#include <random>
#include <thread>

#include "engine/core/Files.h"
#include "server/GameServer.h"
#include "tests/framework/core/TempFolder.h"
#include "tests/server/ResponseStyle.h"

namespace client {
namespace {

using server::At;
using server::GameServer;
using server::Json;

struct Product {
    const char* product;
    const char* offer;
    std::int64_t gems;
};
// The gems can't be read off the product's name: gems_550_promo adds 800. The second field is the
// key under "offers" where the server counts purchases.
constexpr Product PRODUCTS[] = {{"gems_100", "1", 100},
                                {"gems_550_promo", "6", 800},
                                {"gems_1200", "3", 1200},
                                {"gems_3500", "4", 3500},
                                {"season_pass", "10", 50}};

struct Customer {
    const char* program;
    int runs;
};

/// A customer whose game is killed again and again, and a server that sometimes fails.
class InterruptedPurchasesTest : public testing::TestWithParam<Customer> {
protected:
    static constexpr std::int64_t WREN = 1001;

    // Both addresses are the same, so the game reaches this server whichever one it picks.
    InterruptedPurchasesTest() {
        std::filesystem::create_directories(folder.path / "content/settings");
        const std::string addresses =
            R"({"webService": ")" + server.WebSocketUrl() + R"(", "http": ")" + server.HttpUrl() + R"("})";
        std::ofstream(folder.path / "content/settings/game.json")
            << R"({"asset": "GameSettings", "urlProd": )" << addresses << R"(, "urlDev": )" << addresses
            << "}";
    }
    // A failed fatal assertion leaves the test early. Killing here keeps the game from outliving
    // its folder and server, which are destroyed after this body.
    ~InterruptedPurchasesTest() override { Kill(); }

    // A fatal assertion returns from this method alone, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void Start(unsigned seed) {
        std::string program = GetParam().program;
        std::string path = folder.path;
        std::string number = std::to_string(seed);
        char* const arguments[] = {program.data(), path.data(), number.data(), nullptr};
        ASSERT_EQ(posix_spawn(&_buyer, program.c_str(), nullptr, nullptr, arguments, environ), 0);
    }
    void Kill() {
        if (_buyer == 0) return;
        // With WNOHANG, waitpid returns 0 while the child is still running, and its process ID
        // once it has ended.
        EXPECT_EQ(waitpid(_buyer, nullptr, WNOHANG), 0) << "the game has ended too early";
        kill(_buyer, SIGKILL);
        // Waits until the process is really gone, so that two games never work on the folder at
        // once.
        waitpid(_buyer, nullptr, 0);
        _buyer = 0;
    }

    // The caller passes 0 to 9, and 6 to 9 change nothing, so about four runs in ten have a normal
    // server. Forgetting the requests makes CountRequests() start from zero for this run.
    void SetServerFault(unsigned fault) {
        server.RespondNormally();
        server.ForgetRequests();
        const std::string verify = "logged/offer/androidverify";
        switch (fault) {
            case 0:
                return server.OverrideResponse(verify, {.error = "not now"});
            case 1:
                return server.OverrideResponse(verify, {.error = "not today", .times = GameServer::ALWAYS});
            case 2:
                return server.OverrideResponse(verify, {.isSilent = true});
            case 3:
                return server.OverrideResponse(verify, {.isHangingUp = true});
            case 4:
                return server.OverrideResponse(verify, {.delay = std::chrono::milliseconds(30)});
            case 5:
                return server.OverrideResponse("logged/offer/addpending", {.error = "not now"});
            default:
                return;
        }
    }

    long CountRequests(std::string_view what) const {
        return std::ranges::count_if(server.Tasks(),
                                     [&](const std::string& task) { return task.find(what) != task.npos; });
    }
    // Polls the condition, which is checked before the clock, so it is evaluated at least once. A
    // timeout is just returned; the caller decides whether it matters.
    static bool Within(std::chrono::seconds limit, const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + limit;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            std::this_thread::sleep_for(std::chrono::microseconds(500));
        }
        return true;
    }

    /// Returns everything that the customer has paid for.
    Json Orders() const {
        const auto text = engine::ReadFile(folder.path / "services/orders.json");
        return text ? Json::Parse(*text) : Json::List();
    }
    // This is also true without any orders, which is why the test checks their number separately.
    bool IsAllConfirmed() const {
        const Json orders = Orders();
        return std::ranges::all_of(orders.Items(),
                                   [](const Json& order) { return At(order, {"isConfirmed"}) == true; });
    }
    std::string Journal() const {
        const auto text = engine::ReadFile(folder.path / "data/vorlith/transactions.dat");
        return text ? server::Text(At(Json::Parse(*text), {"VorlithPaymentssaved_transaction_data"})) : "";
    }
    std::int64_t ValueOnServer(server::Path path) {
        std::int64_t value = 0;
        server.With(
            [&](server::World& world) { value = server::Number(At(world.FindPlayer(WREN)->own, path)); });
        return value;
    }

    const framework::TempFolder folder;
    GameServer server{{.world = {.seed = 3, .now = 1'800'000'000, .guest = WREN},
                       .responseStyle = tests::ChooseResponseStyle()}};

private:
    // Zero means that no game is running.
    pid_t _buyer = 0;
};

TEST_P(InterruptedPurchasesTest, KilledGameReceivesEachPaidOrderExactlyOnce) {
    // Set PURCHASE_RUNS=300 for a longer test.
    const char* const wanted = std::getenv("PURCHASE_RUNS");
    const int runs = wanted ? std::atoi(wanted) : GetParam().runs;
    const char* const given = std::getenv("PURCHASE_SEED");
    // The seed is printed so that the same random choices can be repeated with PURCHASE_SEED,
    // although the timing still varies.
    const unsigned seed = given ? static_cast<unsigned>(std::atoi(given)) : std::random_device()();
    std::cout << "PURCHASE_SEED=" << seed << std::endl;
    std::mt19937 random(seed);

    const std::int64_t gems = ValueOnServer({"player", "gems"});
    long verifications = 0;
    for (int run = 0; run < runs; ++run) {
        SetServerFault(random() % 10);
        // These seeds are 1 to 1000; 0 is kept for the last run.
        ASSERT_NO_FATAL_FAILURE(Start(1 + random() % 1000));
        // Kill the game somewhere during its first purchases, and sometimes before them.
        const long steps = random() % 12;
        // The result is ignored on purpose: a fault may keep the game from sending that many
        // requests, and it is then killed after the timeout. With 0 steps there is no wait.
        Within(std::chrono::seconds(10), [&] { return CountRequests("logged/offer/") >= steps; });
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 60'000));
        Kill();
        // Must be counted before the next SetServerFault() forgets the requests.
        verifications += CountRequests("androidverify");
    }

    server.RespondNormally();
    ASSERT_NO_FATAL_FAILURE(Start(0));
    EXPECT_TRUE(Within(std::chrono::seconds(30), [&] { return IsAllConfirmed(); }));
    Kill();

    const Json orders = Orders();
    std::int64_t paid = 0;
    for (const auto& [product, offer, amount] : PRODUCTS) {
        const auto bought = std::ranges::count_if(orders.Items(), [&](const Json& order) {
            return server::Text(At(order, {"productId"})).ends_with("." + std::string(product));
        });
        // A lost purchase would make the server's count too low, and one delivered twice too high.
        EXPECT_EQ(ValueOnServer({"offers", offer, "cnt"}), bought) << product;
        // For example, two orders of gems_100 and one of gems_550_promo add 2 * 100 + 800 = 1000.
        paid += bought * amount;
    }
    EXPECT_EQ(ValueOnServer({"player", "gems"}), gems + paid);
    // The pass must be active exactly if it was bought once; a count of 2 would fail as well.
    EXPECT_EQ(ValueOnServer({"player", "spass", "ex"}) > 0, ValueOnServer({"offers", "10", "cnt"}) == 1);
    EXPECT_TRUE(Journal().empty() || Journal() == "[]") << Journal();
    // Keeps the comparisons from passing on too few purchases: 40 runs need at least 11 orders, 15
    // runs at least 4.
    EXPECT_GT(orders.Items().size(), static_cast<std::size_t>(runs) / 4);
    std::cout << runs << " runs, " << orders.Items().size() << " purchases, " << verifications
              << " requests to verify them\n";
}

INSTANTIATE_TEST_SUITE_P(Customers, InterruptedPurchasesTest,
                         testing::Values(Customer{BUYER, 40}, Customer{SHOPPER, 15}));

}  // namespace
}  // namespace client
