/*
 * Runs a small game whose threads raise events and log until the app quits, then checks that
 * nothing got lost on the way down. The root component sets up the services and counts the events
 * it receives, while each thread counts those it raised. Both counts and the log file are compared
 * after the engine has been destroyed.
 */
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/core/VorlithInitializer.h"
#include "tests/framework/core/TempFolder.h"

namespace framework {
namespace {

// Carries the index of the raising thread and a number that counts up from 0 within that thread.
struct Report : IEventData {
    Report(int t, int n) : thread(t), number(n) {}
    int thread;
    int number;
};

constexpr int THREADS = 4;

/// A game's root component, which listens to events as soon as the services exist.
class Game : public VorlithInitializer, public IEventListener<Report> {
public:
    explicit Game(std::vector<int>& delivered) : _delivered(delivered) {}
    std::string GameVersion() const override { return "1.2.3.4"; }

private:
    void Initialize() override {
        // The base call comes first because the line after it needs the services.
        VorlithInitializer::Initialize();
        Services::Core()->EventsHub().Subscribe<Report>(this);
    }
    void OnEvent(const Report& report) override {
        // Events from the same thread arrive in the order in which they were raised.
        int& next = _delivered[static_cast<std::size_t>(report.thread)];
        EXPECT_EQ(report.number, next);
        ++next;
    }

    std::vector<int>& _delivered;
};

/// Precedes the root component in the scene, but already needs the services.
class EarlyComponent : public engine::Component {
    void Awake() override { EXPECT_TRUE(Services::Initialized()); }
};

TEST(Quitting, LosesNoEventsOrLogLinesFromThreads) {
    // These are declared outside the engine's block, since the component and the threads refer to
    // them and the checks read them once the engine is gone.
    std::vector<int> delivered(THREADS, 0);
    std::vector<int> raised(THREADS, 0);
    std::string logPath;
    const TempFolder folder;
    {
        engine::Engine engine({.dataFolder = folder.path});
        engine.SetTargetFrameRate(0);
        // The tree is completed before it joins the running scene, so the early component comes
        // ahead of the root when they wake up.
        auto scene = std::make_unique<engine::Node>("scene");
        scene->Add<EarlyComponent>();
        scene->AddChild("root").Add<Game>(delivered);
        engine.GetScene().Add(std::move(scene));

        ServiceLocator& services = *Services::Core();
        // Fetched now, because the services no longer exist when the file is read.
        logPath = services.FileStorage().GetAbsolutePath(services.Logger().Files().CurrentLogPath());
        for (int thread = 0; thread < THREADS; ++thread) {
            services.BackgroundWorker().TryExecuteOnBackgroundThread(
                [&, thread](IDispatcher& dispatcher, IThreadRun&) {
                    int& count = raised[static_cast<std::size_t>(thread)];
                    // The empty function serves as a question: the call fails once the main thread
                    // takes no more work, and that ends the loop. Each success allows one event.
                    // Only this thread changes its count while it runs.
                    while (dispatcher.TryExecuteOnMainThread([] {}))
                        services.EventsHub().Rise(std::make_shared<Report>(thread, count++));
                },
                "reporter");
        }
        services.BackgroundWorker().TryExecuteOnBackgroundThread(
            [&](IDispatcher&, IThreadRun& run) {
                while (run.Wait()) continue;
                // Logged only after Wait has returned false, so this line comes very late and must
                // still end up as the last one in the file.
                services.Logger().Info("last words");
            },
            "writer");
        while (std::count(delivered.begin(), delivered.end(), 0) > 0) engine.Step();
        // Reached only after an event from each thread has arrived, so all of them are at work
        // when the app quits.
        engine.Quit();
        engine.Run();
    }
    const std::string log = engine::ReadFile(logPath).value_or("");
    EXPECT_NE(log.find("] Vorlith initialized, game version 1.2.3.4\n"), std::string::npos) << log;
    EXPECT_TRUE(log.ends_with("] last words\n")) << log;
    EXPECT_FALSE(Services::Initialized());
    // A thread that raised 100 events may have 99 delivered, but not 98.
    for (std::size_t i = 0; i < THREADS; ++i) {
        // The app may quit between a thread's check and its event.
        EXPECT_LE(raised[i] - delivered[i], 1);
    }
}

}  // namespace
}  // namespace framework
