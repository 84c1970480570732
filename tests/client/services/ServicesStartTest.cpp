/*
 * Follows the start of the outside services: their order, their spread over the frames, and what
 * happens if they are silent or deliver links and ids early. The order is taken from the game's
 * own log, which Steps turns into pairs of frame and text. What reaches the server is read from
 * its requests, by task and field. Several tests call Start repeatedly, because the rules concern
 * what is kept from one run to the next. Where a count matters, earlier requests are forgotten
 * first.
 */
#include "client/core/PanelsManager.h"
#include "engine/core/Files.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/AppsFlyerService.h"
#include "game/actions/Gameplay.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

using Lines = std::vector<std::string>;

/// How the outside services start while the game is starting.
class ServicesStartTest : public GameOnDevice {
protected:
    static constexpr const char* LINK = "https://tarnwick.example/gift?code=spring";

    void WaitForHome() {
        Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main) != nullptr; });
    }
    /// What was logged during the start, with the number of frames since the first entry.
    static std::vector<std::pair<int, std::string>> Steps() {
        std::vector<std::pair<int, std::string>> steps;
        auto& logger = framework::Services::Core()->Logger();
        // The log is flushed first, since the latest entries may not be in the file yet.
        EXPECT_TRUE(logger.Files().Flush(std::chrono::minutes(1)));
        std::istringstream lines(logger.Files().ReadCurrent().value_or(""));
        int first = 0;
        for (std::string line; std::getline(lines, line);) {
            const std::string tag = "] [INIT] ";
            const auto end = line.find(tag);
            if (end == std::string::npos) continue;
            // The frame is in the brackets just before the tag. In "[12] [INIT] started", the tag
            // is found at the bracket after 12, the search backwards finds the one before it, and
            // 12 is read. If this is the first entry, one from frame 15 is returned with 3.
            const int frame = std::stoi(line.substr(line.rfind('[', end) + 1));
            if (steps.empty()) first = frame;
            steps.emplace_back(frame - first, line.substr(end + tag.size()));
        }
        return steps;
    }
    std::vector<std::string> Sent(const std::string& task, const char* field) const {
        std::vector<std::string> values;
        for (const server::Json& request : SentRequests(server, task))
            values.push_back(*request.Find(field)->AsText());
        return values;
    }
};

TEST_F(ServicesStartTest, OneServiceStartsInEachFrame) {
    Start();
    WaitForHome();
    const auto steps = Steps();
    ASSERT_GE(steps.size(), 2u);
    EXPECT_EQ(steps.front().second, "started");
    EXPECT_EQ(steps.back().second, "finished");
    // The first word stands for the service, so "firebase create" and "firebase init" may share a
    // frame. A text without a space is taken whole.
    const auto service = [](const std::string& step) { return step.substr(0, step.find(' ')); };
    for (std::size_t i = 1; i < steps.size(); ++i) {
        const auto& [frame, step] = steps[i];
        const auto& [frameBefore, stepBefore] = steps[i - 1];
        // A service may log several lines in its frame.
        EXPECT_TRUE(frame > frameBefore || (frame == frameBefore && service(step) == service(stepBefore)))
            << step << " begins in the frame of " << stepBefore;
    }
    // Each service must be created before it is used.
    auto next = steps.begin();
    for (const char* const step :
         {"vorlith analytics create", "apps flyer create", "store setup", "firebase create", "firebase init",
          "notifications init", "facebook create", "facebook init"}) {
        // The search goes on from the last match, so a step that comes too early isn't found.
        // Other entries may lie between the steps.
        next = std::ranges::find(next, steps.end(), step, &std::pair<int, std::string>::second);
        ASSERT_NE(next, steps.end()) << step << " is missing or comes too early";
    }
    EXPECT_TRUE(std::ranges::none_of(outside->tracking.Events(), [](const auto& e) {
        return e.name == "start";
    })) << "nothing is tracked without a key";
    EXPECT_EQ(outside->tracking.InstallationId(), "");

    // A restart of the game doesn't restart the services.
    GameServices::Gameplay()->gameActions.Restart();
    // The old home panel must be gone first, or WaitForHome would return before the restart has
    // begun.
    Until([] { return !PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
    WaitForHome();
    // The log is read again from its beginning, so a service that started twice would show up as
    // additional steps.
    EXPECT_EQ(Steps(), steps);
}

TEST_F(ServicesStartTest, GameStartsEvenIfServicesDoNotRespond) {
    Start();
    // Neither service ever answers here. The test passes if the home screen is reached all the
    // same.
    outside->push.SetSilent(true);
    outside->tracking.SetBehaviour(platform::HostTracking::Behaviour::IsSilent);
    WaitForHome();
}

TEST_F(ServicesStartTest, DeepLinkReceivedBeforeTheLoginIsSentAfterIt) {
    Start();
    outside->push.ReceiveLink(LINK);
    // The link is already known to the game but there is no login yet, so nothing may have been
    // sent.
    EXPECT_EQ(Sent("logged/player/usedeeplink", "code"), Lines{});
    Until([this] { return driver->Sees("RewardsPopup"); });
    EXPECT_EQ(Sent("logged/player/usedeeplink", "code"), Lines{LINK});

    // A link that arrives while the app is paused waits until the player is back.
    const std::string second = std::string(LINK) + "2";
    driver->GetEngine().NotifyPause(true);
    driver->Step(2);
    outside->push.ReceiveLink(second);
    driver->Step(20);
    EXPECT_EQ(Sent("logged/player/usedeeplink", "code"), Lines{LINK});
    driver->GetEngine().NotifyPause(false);
    // The whole list is compared: the second link must arrive once, after the first, and the first
    // must not be repeated.
    Until([&] { return Sent("logged/player/usedeeplink", "code") == Lines{LINK, second}; });
}

TEST_F(ServicesStartTest, SendsTheInstallationIdUntilTheServerKnowsIt) {
    const std::string task = "logged/player/sendappsflyerdata";
    Write("Vorlith/AppsFlyerSettings.json",
          R"({"asset": "AppsFlyerSettings", "key": "k-1", "prodAndroidAppId": "a", "devAndroidAppId": "a"})");
    // The server refuses the id, which the game shows as an alert. The wait below leaves time for
    // a second attempt, which must not come.
    server.OverrideResponse(task, {.error = "not now"});
    Start();
    Until([&] { return driver->Sees("Alert"); });
    driver->Wait(6);
    const std::string id = outside->tracking.InstallationId();
    EXPECT_EQ(Sent(task, "appsflyer_id"), Lines{id})
        << "not sent again, because each refusal alerts the player";

    server.ForgetRequests();
    // This time the connection breaks without an answer. The game can't know whether the id has
    // arrived, so it has to send it again.
    server.OverrideResponse(task, {.isHangingUp = true});
    Start();
    Until([&] { return Sent(task, "appsflyer_id").size() == 2; });
    EXPECT_EQ(Sent(task, "appsflyer_id"), (Lines{id, id})) << "the first request was lost";
    auto& attribution = *GameServices::GetService<framework::AppsFlyerService>();
    EXPECT_TRUE(attribution.deferredDeepLink.HasChanged());
    outside->tracking.OpenWithLink(LINK);
    driver->Step(2);
    EXPECT_EQ(attribution.directDeepLink.DeepLinkData(), LINK);

    server.ForgetRequests();
    Start();
    WaitForHome();
    // The wait is as long as after the refusal, to give an unwanted request time to appear.
    driver->Wait(6);
    EXPECT_EQ(outside->tracking.InstallationId(), id);
    EXPECT_EQ(Sent(task, "appsflyer_id"), Lines{}) << "the server knows the id";
}

TEST_F(ServicesStartTest, SendsTheDurationOfTheStartOnlyOnce) {
    std::string scene = engine::ReadFile("content/scenes/main.json").value();
    const std::string manager = R"("GamePerformanceManager": {)";
    // The option is inserted right after the opening brace and without a comma, so the scene stays
    // valid JSON only while the manager has no other settings there.
    scene.insert(scene.find(manager) + manager.size(), R"("_useAndroidPerformanceTuner": true)");
    Write("scenes/main.json", scene);
    Start();
    WaitForHome();
    driver->Wait(1);
    // The duration travels with a request, so one is sent in case the start itself leaves none to
    // carry it.
    GameServices::Gameplay()->serverActions.VoidMessage();
    const auto count = [this] {
        return std::ranges::count_if(server.Requests(),
                                     [](const auto& request) { return request.Find("launch_time"); });
    };
    Until([&] { return count() == 1; });
    GameServices::Gameplay()->gameActions.Restart();
    Until([] { return !PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
    WaitForHome();
    driver->Wait(1);
    PanelsManager::Show(PanelType::Battle);
    // The count is checked again only after the restart and a change to the battle, when further
    // requests had their chance to repeat the duration.
    Until([this] { return outside->tuner.Measurements().size() >= 5; });
    EXPECT_EQ(count(), 1);

    using State = platform::LoadingMetadata::State;
    // Just annotation and state are compared, in the order of measurement, because the durations
    // differ from run to run.
    std::vector<std::pair<platform::LoadingAnnotation, State>> measured;
    for (const auto& one : outside->tuner.Measurements())
        measured.emplace_back(one.annotation, one.metadata.state);
    // Each annotation consists of scene, panel and stage.
    const decltype(measured) expected{{{1, 2, 2}, State::Unspecified},
                                      {{1, 2, 1}, State::FirstRun},
                                      {{1, 2, 1}, State::HotStart},
                                      {{1, 3, 4}, State::Unspecified},
                                      {{1, 3, 1}, State::ColdStart}};
    // The second and third entries have the same annotation and differ only in their state, which
    // separates the first run from the restart.
    EXPECT_TRUE(measured == expected) << measured.size();
}

}  // namespace
}  // namespace client
