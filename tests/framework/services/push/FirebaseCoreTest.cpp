/*
 * Drives the Firebase wrapper against a simulated push service: a test sets the service's status
 * or hands it links, then steps the engine until the answers arrive. The service keeps its data in
 * the test folder, so destroying `push` and building it again over the same folder stands for a
 * restart. The services are created on first use, which lets a test prepare the push service
 * beforehand.
 */
#include "framework/services/push/FirebaseCore.h"

#include <thread>

#include "engine/core/Files.h"
#include "platform/push/HostPush.h"
#include "tests/framework/core/ServicesFixture.h"
#include "tests/program/ExpectedExceptions.h"

namespace framework {
namespace {

class FirebaseCoreTest : public ServicesFixture {
protected:
    // Ends the services while `push` still exists, because members are destroyed only after this
    // body has run.
    ~FirebaseCoreTest() override { locator.reset(); }

    FirebaseCore& Core() {
        // Later calls reuse the same services, even after a test has replaced `push`.
        if (!locator) FirebaseCore::Create(Create());
        return *locator->GetService<FirebaseCore>();
    }
    // Steps the engine until the condition holds, for at most 20 real seconds. On timeout the
    // ASSERT leaves only this function, so the calling test goes on to its own checks.
    void Until(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition()) {
            ASSERT_LT(std::chrono::steady_clock::now(), end);
            engine.Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    /// Returns a handler that stores the strings it receives, and checks that they arrive on the main thread.
    FirebaseCore::TextHandler StoreIn(Lines& texts) {
        return [&texts, main = std::this_thread::get_id()](const std::string& text) {
            EXPECT_EQ(std::this_thread::get_id(), main);
            texts.push_back(text);
        };
    }

    std::optional<platform::HostPush> push{std::in_place, engine, folder.path};
};

TEST_F(FirebaseCoreTest, ActionsRunOnceInitializationSucceeds) {
    tests::ExpectExceptions();
    Lines done;
    Core().ExecuteWhenInitialized([&] { done.push_back("first"); });
    // This exception must not keep the third action from running.
    Core().ExecuteWhenInitialized([&] { throw std::runtime_error("broken"); });
    Core().ExecuteWhenInitialized([&] { done.push_back("second"); });

    push->SetStatus(platform::PushStatus::UnavailableUpdateRequired);
    TakeLines();
    Core().Initialize();
    // Repeats the call while the first attempt may still be running. The failure must be counted
    // exactly once below.
    Core().Initialize();
    Lines log;
    Until([&] {
        std::ranges::copy(TakeLines(), std::back_inserter(log));
        return std::ranges::count(log,
                                  "[ERROR] [FIREBASE] Firebase initialization fails: "
                                  "UnavailableUpdateRequired") == 1;
    });
    EXPECT_FALSE(Core().IsInitialized());
    EXPECT_EQ(done, Lines{});

    // Actions queued before the failed attempt must still be there for this one. Two entries are
    // enough, since the throwing action adds none.
    push->SetStatus(platform::PushStatus::Available);
    Core().Initialize();
    Until([&] { return done.size() == 2; });
    Core().ExecuteWhenInitialized([&] { done.push_back("at once"); });
    EXPECT_EQ(done, (Lines{"first", "second", "at once"}));
}

TEST_F(FirebaseCoreTest, TokenIsKeptAfterRestartUntilRenewed) {
    Lines tokens;
    Core().SetOnTokenReceived(StoreIn(tokens));
    push->SetStatus(platform::PushStatus::UnavailableDisabled);
    Core().EnableTokenRegistration();
    push->SetStatus(platform::PushStatus::Available);
    Core().EnableTokenRegistration();
    Until([&] { return !tokens.empty(); });

    push.reset();
    push.emplace(engine, folder.path);
    Core().SetOnTokenReceived(StoreIn(tokens));
    Core().EnableTokenRegistration();
    Until([&] { return tokens.size() == 2; });
    push->RenewToken();
    Until([&] { return tokens.size() == 3; });
    EXPECT_EQ(tokens[0], tokens[1]);
    EXPECT_NE(tokens[1], tokens[2]);
    EXPECT_EQ(ReadLog().find(tokens[2]), std::string::npos);
}

TEST_F(FirebaseCoreTest, LinksAreKeptUntilAHandlerIsSetEvenAfterRestart) {
    push->ReceiveLink("https://tarnwick.example/gift?a=1");
    push->ReceiveLink("https://tarnwick.example/gift?a=2");
    // Destroying `push` drops its pending work, so wait for it.
    Until([&] {
        // A file that can't be read yet counts as empty, so the wait simply goes on.
        return engine::ReadFile(folder.path / "push_links").value_or("").find("a=2") != std::string::npos;
    });
    push.reset();
    push.emplace(engine, folder.path);

    Lines links;
    Core().SetOnDynamicLinkReceived(StoreIn(links));
    push->ReceiveLink("https://tarnwick.example/gift?a=3");
    // Waiting for three or more lets a link delivered twice show up in the comparison.
    Until([&] { return links.size() >= 3; });
    EXPECT_EQ(links, (Lines{"https://tarnwick.example/gift?a=1", "https://tarnwick.example/gift?a=2",
                            "https://tarnwick.example/gift?a=3"}));
}

}  // namespace
}  // namespace framework
