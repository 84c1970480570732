/*
 * Checks that logged warnings and errors become reports at the server, that a failed report
 * survives a restart, and that reports can go to another service instead. An entry passes from the
 * logger to a record on disk and from there to the server. The tests therefore look at both ends:
 * Reports reads what has arrived, HasRecords whether something is still waiting on disk.
 */
#include "framework/core/ServiceLocator.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using engine::Json;

class GameErrorReportsTest : public GameOnDevice {
protected:
    // An interval of one second keeps the waits for a report short.
    GameErrorReportsTest() {
        Write("settings/errors.json", R"({"asset": "ErrorLoggerSettings", "sendErrorIntervalSeconds": 1})");
    }

    std::vector<Json> Reports() const {
        std::vector<Json> reports;
        for (const Json& request : SentRequests(server, "POST /unity/logerror/"))
            reports.push_back(*request.Find("form"));
        return reports;
    }
    bool HasRecords() const {
        // If the folder doesn't exist, the error code keeps the iterator from throwing and it
        // equals the end, so a missing folder counts as no records.
        std::error_code missing;
        return std::filesystem::directory_iterator(folder.path / "data/vorlith/error_logs", missing) !=
               std::filesystem::directory_iterator();
    }
};

TEST_F(GameErrorReportsTest, ManyErrorsAtOnceGiveOneReportAndNormalPlayNone) {
    Start();
    // Many devices don't have push messages, which isn't an error.
    outside->push.SetStatus(platform::PushStatus::UnavailableDisabled);
    EnterHome();
    std::vector<std::thread> threads;
    // Eight threads log 20 warnings each, 160 in all, which must end in a single report.
    for (int thread = 0; thread < 8; ++thread) {
        threads.emplace_back([thread] {
            for (int i = 0; i < 20; ++i)
                framework::Services::Log()->Warning("lost " + std::to_string(i * thread));
        });
    }
    for (std::thread& thread : threads) thread.join();
    // An arrived report isn't enough: as long as a record is on disk, a second report could follow
    // and the count below would prove nothing.
    Until([this] { return !Reports().empty() && !HasRecords(); });

    ASSERT_EQ(Reports().size(), 1u);
    const Json report = Reports()[0];
    const auto field = [&](std::string_view name) { return *report.Find(name)->AsText(); };
    const std::string token = GameServices::LocalData()->token.Get().value();
    // Any of the threads may be first, so only the beginning of the message is certain.
    EXPECT_TRUE(field("message").starts_with("lost ")) << field("message");
    EXPECT_EQ(field("player_id"), std::to_string(WREN));
    EXPECT_EQ(field("severity"), "3");
    EXPECT_EQ(field("token"), token);
    EXPECT_NE(field("logs"), "");
    // The token has its own field but must not appear in the attached log.
    EXPECT_EQ(field("logs").find(token), std::string::npos);
}

TEST_F(GameErrorReportsTest, FailedReportIsSentAgainAfterARestart) {
    Start();
    driver->Step();
    server.FailHttp("/unity/logerror/", {.status = 503});
    framework::Services::Log()->Error("lost");
    // The server notes the request even though it answers with 503, so this only shows that
    // sending was tried.
    Until([this] { return !Reports().empty(); });
    Stop();
    EXPECT_TRUE(HasRecords());

    server.RespondNormally();
    // The failed attempt is forgotten, so the one report counted below is the repeated one.
    server.ForgetRequests();
    Start();
    Until([this] { return !HasRecords(); });
    ASSERT_EQ(Reports().size(), 1u);
    EXPECT_EQ(*Reports()[0].Find("message")->AsText(), "lost");
}

TEST_F(GameErrorReportsTest, ReportsCanBeSentToTheCrashReportingService) {
    const std::string address = server.HttpUrl() + "crashes/";
    Write("settings/errors.json",
          R"({"asset": "ErrorLoggerSettings", "useSentry": true, "sentry": {"dsn": ")" + address + "\"}}");
    server.FailHttp("/crashes/", {.status = 503});
    Start();
    driver->Step();
    framework::Services::Log()->Warning("lost 1");
    framework::Services::Log()->Warning("lost 2");
    Stop();

    server.RespondNormally();
    // FailHttp also sets a successful status; here it makes the service accept the events.
    server.FailHttp("/crashes/", {.status = 200});
    server.ForgetRequests();
    Start();
    std::vector<Json> events;
    Until([&] {
        // The server's list holds what has arrived so far, so each check builds the events anew
        // instead of adding them twice.
        events.clear();
        for (const Json& request : SentRequests(server, "POST /crashes/"))
            events.push_back(Json::Parse(*request.Find("form")->Find("event")->AsText()));
        return events.size() == 2;
    });
    EXPECT_EQ(*events[0].Find("message")->AsText(), "lost 1");
    EXPECT_EQ(*events[0].Find("level")->AsText(), "warning");
    // The second event is the end of the first run. The two warnings gave only one event, with the
    // first message.
    EXPECT_EQ(*events[1].Find("status")->AsText(), "exited");
    EXPECT_TRUE(Reports().empty());
}

}  // namespace
}  // namespace client
